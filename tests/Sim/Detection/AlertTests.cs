/*
 * Checks what detection announces: signals to the local player about enemies and torpedoes, and
 * the count of missiles that endanger a pawn. Each test puts ships and projectiles around the own
 * ship at x = 0, runs the match for a while and reads the collected signals or the components. The
 * last test uses the port, where the rules of sight do not apply.
 */
using Vantor.Entities;
using Zeph.Signals;

namespace Zeph.Tests.Detection;

public sealed class AlertTests
{
    [Fact]
    public void Enemies_and_the_torpedoes_that_the_player_has_to_evade_are_announced_once_for_each_time_they_are_found()
    {
        using var sea = new Lookout();
        // Listening starts before anything is spawned, so an announcement made during spawning
        // would be counted as well.
        var ships = sea.Battle.Listen<DetectPawnSignal>();
        var torpedoes = sea.Battle.Listen<DetectTorpedoProjectileSignal>();
        sea.World.Add<LocalPlayerControlTag>(sea.Own);
        var ally = sea.Ship(player: 2, x: -200);
        var enemy = sea.Ship(player: 1, x: 100);
        // Three of these must stay silent. This torpedo is 180 m from its target, though only 20 m
        // from the ally, and projectiles are seen from 100 m. The next one aims at the ally, and
        // the last is a rocket.
        sea.Projectile<TorpedoProjectileTag>(player: 1, x: -180, target: sea.Own);
        sea.Projectile<TorpedoProjectileTag>(player: 1, x: 50, target: ally);
        var torpedo = sea.Projectile<TorpedoProjectileTag>(player: 1, x: 50, z: 40, target: sea.Own);
        sea.Projectile<RocketProjectileTag>(player: 1, x: 50, z: 20, target: sea.Own);
        sea.Run(3);
        Assert.Equal([new DetectPawnSignal(sea.Battle.IdOf(enemy))], ships);
        Assert.Equal([new DetectTorpedoProjectileSignal(sea.Battle.IdOf(torpedo))], torpedoes);

        // One second out of sight is shorter than the memory of 2 s, so the return is no news.
        // After 3 s the enemy has been forgotten and is announced again.
        foreach (var (secondsAway, announcements) in ((float, int)[])[(1, 1), (Lookout.Memory + 1, 2)])
        {
            sea.Move(enemy, 450);
            sea.Run(secondsAway);
            sea.Move(enemy, 100);
            sea.Run(1);
            Assert.Equal(announcements, ships.Count);
        }
    }

    [Fact]
    public void Only_seen_enemy_missiles_that_fly_at_a_pawn_and_can_reach_it_alarm_it_and_its_squadron()
    {
        using var sea = new Lookout();
        var (world, own) = (sea.World, sea.Own);
        var (wingman, remote) = (sea.Ship(player: 2, x: -400), sea.Ship(player: 4, x: -450));
        world.Add<LocalTag>(wingman);
        world.Remove<LocalTag>(remote);
        // A leftover count on a pawn that is not local, which must be cleared and not kept.
        world.Get<ProjectileDangerAlertData>(remote).MissileDangers = 7;
        world.Get<ProjectileDangerAlertData>(wingman).LastDamageTimestamp = 123;
        sea.Projectile<RocketProjectileTag>(player: 1, x: 50, z: 0, target: own);
        sea.Projectile<RocketProjectileTag>(player: 1, x: 50, z: 20, target: own);
        sea.Projectile<RocketProjectileTag>(player: 1, x: 150, target: own);
        sea.Projectile<RocketProjectileTag>(player: 1, x: 50, z: -20, target: wingman);
        sea.Projectile<RocketProjectileTag>(player: 0, x: 20, z: 30, target: own);
        sea.Projectile<UnguidedTorpedoProjectileTag>(player: 1, x: -50, target: own);
        sea.Run(0.5f);
        Entity[] pawns = [own, wingman, remote];
        // Only the first two rockets count. The others are out of sight at 150 m, aimed at the
        // distant wingman, friendly, or an unguided torpedo.
        Assert.Equal([2, 0, 0], pawns.Select(Dangers));

        var members = world.AddBuffer<SquadronParticipantElement>(world.Create(new SquadronTag()));
        members.AddRange([.. pawns.Select(pawn => new SquadronParticipantElement { Entity = pawn })]);
        sea.Run(0.5f);
        // The squadron passes the own ship's 2 dangers to the local wingman, while the remote
        // member stays at 0.
        Assert.Equal([2, 2, 0], pawns.Select(Dangers));
        // Updating the count must leave the other fields of the component alone.
        Assert.Equal(123, world.Get<ProjectileDangerAlertData>(wingman).LastDamageTimestamp);

        // Under water the rockets can no longer reach the ship, so the squadron has nothing to
        // share either.
        world.Get<TransformData>(own).Position.Y = -5;
        sea.Run(0.5f);
        Assert.Equal([0, 0, 0], pawns.Select(Dangers));

        int Dangers(Entity pawn) => world.Get<ProjectileDangerAlertData>(pawn).MissileDangers;
    }

    [Fact]
    public void In_the_port_every_ship_is_shown_without_outline_and_looks_with_the_camera()
    {
        using var port = new Lookout('M');
        port.World.Singleton<CameraInfo>().Forward = Vector3.UnitX;
        // Three times the greatest detection range of 300 m away, yet shown after a single step.
        var far = port.Ship(player: 1, x: 900);
        port.Battle.Step();

        Assert.True(port.Shows(far));
        Assert.False(port.World.IsEnabled<OutlineTag>(far));
        Assert.Equal(Vector3.UnitX, port.World.Get<SightData>(port.Own).Forward);
    }
}
