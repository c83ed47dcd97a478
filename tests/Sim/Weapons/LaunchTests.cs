/*
 * Tests what the launchers put into a shot and when they refuse to fire: spread torpedoes, guided
 * rockets and torpedoes, a heavy rocket, a mine, bombs and drones. Apart from the pure check of
 * the fan angles, each test builds its own GunDeck, sets the sight, trigger or components, and
 * lets simulated time pass. It then reads the shots the deck collected, whose weapon-specific part
 * is unpacked by Attached. The trigger stays as it was last set, so a test that holds it down goes
 * on asking for shots in later runs.
 */
using MessagePack;
using Quill.Protocol.Messages;
using Quill.Serialization;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Signals;
using Zeph.Weapons.Launching;

namespace Zeph.Tests.Weapons;

public sealed class LaunchTests
{
    /// <summary>
    /// The tubes of all launchers in a sector are numbered in turn, so two launchers of two tubes
    /// fill -30, -10, 10 and 30. The first launcher has tubes 0 and 2 (-30 and 10), the second 1
    /// and 3 (-10 and 30). Two tubes alone do not use the whole 60 degrees but stand 20 apart, and
    /// a single one goes straight ahead.
    /// </summary>
    [Theory]
    [InlineData(3, 1, 0, new float[] { -30, 0, 30 })]
    [InlineData(2, 1, 0, new float[] { -10, 10 })]
    [InlineData(1, 1, 0, new float[] { 0 })]
    [InlineData(2, 2, 0, new float[] { -30, 10 })]
    [InlineData(2, 2, 1, new float[] { -10, 30 })]
    public void The_tubes_of_a_sector_share_its_spread_in_turn(int size, int launchers, int index, float[] expected)
    {
        // The tube is found from how much of the magazine is left, so counting CurrentMagasin down
        // from full gives the angles in firing order.
        var sector = new SectorRestrictionData { WeaponInSector = launchers, IndexInSector = index };
        var angles = Enumerable.Range(0, size).Select(fired => new WeaponMagasinData { MagasinSize = size, CurrentMagasin = size - fired })
            .Select(magazine => UnguidedTorpedoLauncherShootSystem.FanAngle(60, magazine, sector));

        Assert.Equal(expected, angles.Select(angle => MathF.Round(angle)));
    }

    /// <summary>
    /// Straight ahead the launcher is blocked, so the trigger alone yields nothing. The two salvos
    /// then go out on opposite sides, the first with the main width and the second, after the
    /// switch, with the additional one.
    /// </summary>
    [Fact]
    public void A_spread_leaves_only_by_the_side_looked_at_keeps_its_middle_and_has_the_chosen_width()
    {
        using var deck = new GunDeck();
        deck.Select<UnguidedTorpedoLauncherTag>();
        var fan = deck.World.Get<ShootSectorData>(deck.Weapon);
        deck.Trigger = true;
        deck.Run(1);
        Assert.Equal(WeaponStatus.Blocked, deck.Status);
        Assert.Empty(deck.Shots);

        Salvo(80);
        deck.World.ChangeSectorAngleWeaponGroup(deck.Group);
        Salvo(-100);

        // An outer torpedo leaves half the width from the middle one. The headings are compared in
        // firing order, three to a salvo.
        var (wide, narrow) = (fan.MainRange / 2, fan.AdditionalRange / 2);
        var headings = deck.Shots.Select(shot => ((Vector3)Attached<UnguidedTorpedoShootAttachedData>(shot).Direction).Heading());
        Assert.Equal([80 - wide, 80, 80 + wide, -100 - narrow, -100, -100 + narrow], headings.Select(angle => MathF.Round(angle, 1)));

        // Fires one salvo at a bearing. The three seconds before the trigger give the launcher
        // time to turn and load, and the count taken beforehand tells a new shot from those of an
        // earlier salvo.
        void Salvo(float bearing)
        {
            deck.Trigger = false;
            deck.LookAt(GunDeck.At(bearing, 100));
            deck.Run(3);
            int before = deck.Shots.Count;
            deck.Trigger = true;
            deck.RunUntil(() => deck.Shots.Count > before);
            deck.Trigger = false;
            // The sight swings back to the bow after the first torpedo, while the rest are still
            // to leave. They must keep to the middle chosen at the start, or the expected headings
            // would not come out.
            deck.LookAt(GunDeck.At(0, 100));
            deck.Run(2);
        }
    }

    /// <summary>
    /// Both kinds of shot must carry the network id of the enemy. The trigger is never released, so
    /// after her death only the lack of a living target can hold the next torpedo back.
    /// </summary>
    [Fact]
    public void Rockets_and_torpedoes_name_their_target_and_none_is_wasted_on_its_wreck()
    {
        using var deck = new GunDeck("kessivar");
        var enemy = deck.Sight(GunDeck.At(0, 100));
        deck.Select<RocketLauncherTag>();
        deck.Trigger = true;
        deck.RunUntil(() => deck.Shots.Count == 1);
        deck.Select<TorpedoLauncherTag>();
        deck.RunUntil(() => deck.Shots.Count == 2);

        Assert.Equal(deck.Battle.IdOf(enemy), Attached<RocketShootAttachedData>(deck.Shots[0]).TargetId);
        Assert.Equal(deck.Battle.IdOf(enemy), Attached<TorpedoShootAttachedData>(deck.Shots[1]).TargetId);

        deck.World.Add<DeadTag>(enemy);
        deck.Run(4);
        Assert.Equal(2, deck.Shots.Count);
        // One torpedo is still in the magazine, which rules out an empty launcher as the reason
        // for the silence.
        Assert.Equal(1, deck.World.Get<WeaponMagasinData>(deck.Weapon).CurrentMagasin);
    }

    /// <summary>
    /// With the trigger held, the first second gives no launch because the place in the sight is
    /// out of range. Moving the sight is enough to release one rocket.
    /// </summary>
    [Fact]
    public void A_heavy_rocket_waits_for_a_place_in_range_and_is_felt()
    {
        using var deck = new GunDeck("drakmoor");
        var shakes = deck.Battle.Listen<ImpactFeedbackSignal>();
        var launches = deck.Battle.Listen<LocalPlayerRocketLaunchSignal>();
        deck.Select<HeavyRocketData>();
        deck.Trigger = true;
        deck.Run(1);
        Assert.Equal(WeaponStatus.OutOfRangeBlock, deck.Status);

        deck.LookAt(new Vector3(200, 0, 50));
        deck.Run(1);
        Vector3 place = Attached<HeavyRocketShootAttachedData>(Assert.Single(deck.Shots)).TargetPosition;
        // The rocket is sent to a point two below the one looked at, with a tenth of tolerance.
        Assert.InRange(Vector3.Distance(new Vector3(200, -2, 50), place), 0, 0.1f);
        Assert.Equal((1, 1), (shakes.Count, launches.Count));
    }

    /// <summary>
    /// The trigger is held throughout and has no effect; the Fire flag of the ability is what lays
    /// the mine. Fifteen seconds later there is still exactly one, at height zero.
    /// </summary>
    [Fact]
    public void A_mine_is_laid_on_the_water_when_its_ability_asks_and_not_by_the_trigger()
    {
        using var deck = new GunDeck(refit: "weapon_mine_s_urchel");
        deck.Trigger = true;
        deck.Run(1);
        Assert.Empty(deck.Shots);

        deck.World.Get<AbilityWeaponData>(deck.Weapon).Fire = true;
        deck.Run(15);
        Assert.Equal(0, Assert.Single(deck.Shots).Position.y);
    }

    /// <summary>
    /// The weapon's Speed is a factor here and not a speed: the bomb's velocity is the carrier's
    /// velocity times that number.
    /// </summary>
    [Fact]
    public void A_bomb_leaves_along_its_carrier_s_way_with_a_multiple_of_its_speed()
    {
        using var deck = new GunDeck(refit: "weapon_pawn_bomb_hulkar");
        deck.Sight(Vector3.Zero);
        deck.World.Get<BodyVelocity>(deck.Ship) = new BodyVelocity(new Vector3(5, 0, 0));
        deck.Trigger = true;
        deck.Battle.Step();

        // Read after the step, so that it is compared with the velocity the carrier has once the
        // bomb is out.
        var expected = deck.World.Get<BodyVelocity>(deck.Ship).Linear * deck.World.Get<SpeedData>(deck.Weapon).Speed;
        var shot = deck.Shots[0];
        // A shot holds no velocity vector, so it is put together from the direction of its
        // rotation and the speed in its attached data.
        var velocity = Rotations.Euler(shot.Rotation).Forward() * Attached<AirbombShootAttachedData>(shot).Speed;
        Assert.InRange(Vector3.Distance(expected, velocity), 0, 0.01f);
    }

    /// <summary>
    /// The enemy's middle lies 12 or 20 to the side of where the bomb will land. At 12 her end
    /// still covers that point and the bomb falls; at 20 she is clear of it.
    /// </summary>
    [Theory, InlineData(12, true), InlineData(20, false)]
    public void Bombs_fall_if_only_the_end_of_an_enemy_lies_below(float toHerMiddle, bool doFall)
    {
        const float Height = 20;
        using var deck = new GunDeck(refit: "weapon_pawn_bomb_hulkar");
        var (world, bomber, course) = (deck.World, deck.Ship, new Vector3(0, 0, 5));
        world.Place(bomber, new TransformData(Height * Vectors.Up));
        world.Get<BodyVelocity>(bomber) = new BodyVelocity(course);
        // Without gravity the bomber stays at its height, on which the computed landing point
        // depends.
        world.Get<BodyData>(bomber) = world.Get<BodyData>(bomber) with { GravityFactor = 0 };
        // A fall from height h takes the square root of 2h/g, during which the bomb travels on
        // with its horizontal velocity.
        var landing = course * world.Get<SpeedData>(deck.Weapon).Speed * MathF.Sqrt(2 * Height / BodySpace.EarthGravity);
        deck.Sight(landing with { X = toHerMiddle });
        deck.Battle.Step();

        deck.Trigger = true;
        deck.Battle.Step();
        Assert.Equal(doFall, deck.Shots.Count > 0);
    }

    /// <summary>
    /// Both conditions are needed: the player's ship leads the squadron, and the target has a
    /// network id that can be put into the message.
    /// </summary>
    [Theory]
    [InlineData(true, true, true)]
    [InlineData(false, true, false)]
    [InlineData(true, false, false)]
    public void Only_a_leader_with_a_target_sends_the_last_of_its_drones(bool leads, bool targetHasId, bool isSent)
    {
        const uint LastDrone = 77, Enemy = 99;
        using var deck = new GunDeck(refit: "weapon_pawn_kamikaze_stingel");
        var (world, heard) = (deck.World, deck.Battle.Listen<LaunchKamikazeMessageData>());
        // The squadron is an entity of its own that lists its members and owns the player's ship.
        // The middle member has no id, and the one at the end is the drone expected in the
        // message.
        var squadron = world.Create();
        foreach (var member in (Entity[])[deck.Ship, world.Create(), world.Create(new GameEntityId { Id = LastDrone })])
            world.AddBuffer<SquadronParticipantElement>(squadron).Add(new SquadronParticipantElement { Entity = member });
        world.Get<OwnerData>(deck.Ship).Entity = squadron;
        var enemy = deck.Sight(GunDeck.At(0, 100), FocusLayerType.Abovewater, FocusTargetType.Ship);
        if (leads)
            world.Add<SquadronLeaderTag>(deck.Ship);
        if (targetHasId)
            world.Add(enemy, new GameEntityId { Id = Enemy });
        deck.RunUntil(() => deck.Status == WeaponStatus.Ready);
        // Three participants give two rounds, whether or not the ship leads.
        Assert.Equal(2, world.Get<AmmunitionData>(deck.Weapon).AmmunitionCount);

        deck.Trigger = true;
        // Waits for the shot itself in all three cases, so that a missing message means it was
        // withheld and not that the weapon had yet to fire.
        deck.RunUntil(() => world.IsEnabled<IsShootingTag>(deck.Weapon));

        var sent = deck.Battle.Sent.OfType<LaunchKamikazeMessage>().Select(message => message.Data).ToList();
        Assert.Equal(isSent, sent.Count > 0);
        // What goes to the server is also published locally, with the same data and in the same
        // order.
        Assert.Equal(sent, heard);
        // Holds for an empty list as well, which is why the count is checked first.
        Assert.All(sent, launch => Assert.Equal((LastDrone, Enemy), (launch.KamikazeId, launch.TargetId)));
    }

    /// <summary>
    /// T must be the type that the weapon in question packs, since the bytes are read by the layout
    /// of T.
    /// </summary>
    static T Attached<T>(ShootData shot) => MessagePackSerializer.Deserialize<T>(shot.AttachedData, MessagePackFormat.Options);
}
