/*
 * Checks which target and which point in space the weapons choose, and how locks, ranges and
 * sectors limit that choice. Most tests use the default deck, which is built anew for each case,
 * and others make one with a different ship. The pattern is to place entities with Mark, Rocket or
 * Sight, turn the sight, let a step or some seconds pass and read the result. Bearings are in
 * degrees from the bow, with positive ones to the right.
 */
using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Tests.Weapons;

public sealed class TargetingTests : IDisposable
{
    /// <summary>
    /// Height from which the player looks. The expected distances on the water follow from it.
    /// </summary>
    const float EyeHeight = 8;

    readonly GunDeck _Deck = new();

    World World => _Deck.World;

    public void Dispose() => _Deck.Dispose();

    /// <summary>
    /// Without zoom the window reaches about 20 degrees to the side and 9 up, to a range of 500.
    /// With zoom it depends on distance: between 16 and 17 degrees at 50, but only between 6 and 7
    /// at 300.
    /// </summary>
    [Theory]
    [InlineData(19, 0, 499, false, true)]
    [InlineData(0, 0, 501, false, false)]
    [InlineData(21, 0, 100, false, false)]
    [InlineData(180, 0, 100, false, false)]
    [InlineData(0, 8.5f, 100, false, true)]
    [InlineData(0, 9.5f, 100, false, false)]
    [InlineData(16, 0, 50, true, true)]
    [InlineData(17, 0, 50, true, false)]
    [InlineData(6, 0, 300, true, true)]
    [InlineData(7, 0, 300, true, false)] // outside the telescope's picture
    [InlineData(0, 4, 300, true, false)] // above it
    public void The_sight_takes_what_lies_in_its_window(float bearing, float elevation, float distance, bool isZoomed, bool isTaken)
    {
        World.Singleton<CameraInfo>() = new CameraInfo { Zoom = isZoomed, ZoomFOVRange = new Vector2(25, 7) };
        // Pitch is negative upwards, hence the sign. The mark is placed from the eye and the sight
        // is level with it, so bearing and elevation are exactly the angles off the sight.
        var mark = Mark(Vectors.Up * EyeHeight + Rotations.Euler(-elevation, bearing, 0).Forward() * distance);
        _Deck.LookAt(new Vector3(0, EyeHeight, 100));
        _Deck.Battle.Step();

        Assert.Equal(isTaken ? mark : Entity.Null, _Deck.Target);
    }

    /// <summary>
    /// The camera is a single one for the world, so its zoom may count only for the ship the player
    /// controls. Once she has lost that tag, a mark at 18 degrees is taken in spite of the zoom.
    /// </summary>
    [Fact]
    public void The_player_s_zoom_narrows_nobody_else_s_sight()
    {
        World.Singleton<CameraInfo>() = new CameraInfo { Zoom = true, ZoomFOVRange = new Vector2(20, 40) };
        World.Remove<LocalPlayerControlTag>(_Deck.Ship);
        var mark = Mark(GunDeck.At(18, 100));
        _Deck.Run(0.2f);

        Assert.Equal(mark, _Deck.Target);
    }

    /// <summary>
    /// The mark dead ahead is nearer and better centred, and would win if the wingman chose for
    /// itself.
    /// </summary>
    [Fact]
    public void A_wingman_keeps_the_target_that_its_leader_has_given_it()
    {
        Mark(GunDeck.At(0, 100));
        var shared = Mark(GunDeck.At(15, 300));
        World.Add<SquadronMemberTag>(_Deck.Ship);
        World.Get<TargetData>(_Deck.Ship).Target = shared;
        _Deck.Battle.Step();

        Assert.Equal(shared, _Deck.Target);
    }

    /// <summary>
    /// All the decoys lie in the middle of the sight and nearer than the enemy, so each one not
    /// passed over would be taken in her place. The last is destroyed before the step and must
    /// leave nothing behind to be aimed at.
    /// </summary>
    [Fact]
    public void The_sight_passes_over_friends_projectiles_and_what_the_weapon_cannot_reach()
    {
        var ahead = GunDeck.At(0, 100);
        _Deck.Sight(ahead, team: 0);
        _Deck.Sight(ahead, FocusLayerType.Underwater, FocusTargetType.Ship);
        World.Add<ProjectileTimings>(Mark(ahead));
        World.Add<FocusDisableTag>(Mark(ahead));
        World.Destroy(Mark(ahead));
        var enemy = Mark(GunDeck.At(15, 300));
        _Deck.Battle.Step();

        Assert.Equal(enemy, _Deck.Target);
    }

    /// <summary>
    /// The marks stand at -5 and 5 degrees. At 0.5 the right one is only one degree closer to the
    /// sight (4.5 against 5.5), so the left is kept; at 2 it is four degrees closer and takes over.
    /// At -0.5 the same small margin keeps the right one.
    /// </summary>
    [Fact]
    public void The_sight_keeps_its_target_until_another_is_clearly_better()
    {
        var (left, right) = (Mark(GunDeck.At(-5, 100)), Mark(GunDeck.At(5, 100)));
        // The order of the bearings matters, since each choice depends on the target held before.
        Assert.Equal([left, left, right, right], new[] { -1, 0.5f, 2, -0.5f }.Select(bearing =>
        {
            _Deck.LookAt(GunDeck.At(bearing, 100));
            _Deck.Battle.Step();
            return _Deck.Target;
        }));
    }

    /// <summary>
    /// Away from the ship the aim is where the line from the eye, 8 up, meets the water. Through a
    /// point at -4 and 100 away that is 100 * 8 / 12, about 67; at -2 it is 80, and at 4 it is 200.
    /// Only a clear shortfall in line with the ship counts as falling short, not the same distance
    /// far beside her.
    /// </summary>
    [Theory]
    [InlineData(0, 0.5f, 98, 99.5f)] // on the hull
    [InlineData(20, 0.5f, 97, 102)] // leading it
    [InlineData(0, 12, 99, 101)] // over its mast
    [InlineData(0, -2, 79, 81)] // a little short of it, on the water
    [InlineData(0, -4, 66, 68, true)] // clearly short of it
    [InlineData(34, -4, 66, 68)] // far beside it, on the water before
    [InlineData(34, 4, 199, 201)] // and beyond
    public void A_sight_near_a_ship_uses_that_ship_s_distance(
        float beside, float height, float nearest, float farthest, bool fallsShort = false)
    {
        _Deck.Sight(GunDeck.At(0, 100));
        _Deck.LookAt(new Vector3(beside, height, 100));
        _Deck.Run(0.2f);

        Assert.InRange(World.Get<TargetData>(_Deck.Ship).TargetPosition.Z, nearest, farthest);
        Assert.Equal(fallsShort, World.WouldFallShort(_Deck.Group));
    }

    /// <summary>
    /// The farther ship is held as target before the nearer one appears, and the sight then rests
    /// on the nearer. Shells aimed at her stop well before the target, yet no warning may be given.
    /// </summary>
    [Fact]
    public void Shells_for_a_nearer_ship_do_not_fall_short_of_the_target_behind_her()
    {
        var target = _Deck.Sight(GunDeck.At(0, 200));
        _Deck.Run(0.2f);
        _Deck.Sight(GunDeck.At(0, 100));
        _Deck.LookAt(new Vector3(0, 2, 100));
        _Deck.Run(0.2f);

        Assert.Equal(target, _Deck.Target);
        Assert.False(World.WouldFallShort(_Deck.Group));
    }

    /// <summary>
    /// The same sight that falls short for the guns gives no warning for a mortar.
    /// </summary>
    [Fact]
    public void A_mortar_may_be_aimed_at_where_another_enemy_will_be_before_the_target()
    {
        using var deck = new GunDeck("skimmard");
        deck.Select<MortarTag>();
        var target = deck.Sight(GunDeck.At(0, 100));
        deck.LookAt(new Vector3(0, -4, 100));
        deck.Run(0.2f);

        Assert.Equal(target, deck.Target);
        Assert.False(deck.World.WouldFallShort(deck.Group));
    }

    /// <summary>
    /// A line into the sky never meets the water, so the aim is put at the weapon's greatest range,
    /// near height zero.
    /// </summary>
    [Fact]
    public void A_gun_pointed_at_the_sky_aims_at_the_water_as_far_as_it_reaches()
    {
        _Deck.LookAt(new Vector3(0, 50, 100));
        _Deck.Battle.Step();

        var point = World.Get<TargetData>(_Deck.Weapon).TargetPosition;
        Assert.Equal(World.Get<WeaponRangeData>(_Deck.Weapon).MaxRange, point.Z, tolerance: 0.1f);
        Assert.Equal(0, point.Y, tolerance: 0.3f);
    }

    /// <summary>
    /// Goes through one lock in sequence: half won, completed, faded for a second, won back, and
    /// started again on another target. Each part relies on the state left by the one before.
    /// </summary>
    [Fact]
    public void A_rocket_lock_is_won_in_its_time_fades_without_a_target_and_restarts_for_another()
    {
        _Deck.Select<RocketLauncherTag>();
        float whole = World.Get<WeaponTargetLockData>(_Deck.Group).TargetLockTimeout;
        Assert.Equal(WeaponStatus.NoTarget, _Deck.Status);

        Mark(GunDeck.At(0, 100));
        Mark(GunDeck.At(90, 100));
        _Deck.Run(whole / 2);
        var shown = World.Get<WeaponGroupStatusData>(_Deck.Group);
        Assert.Equal(WeaponStatus.Capturing, shown.Status);
        Assert.Equal(0.5f, shown.CurrentValueNormalized, tolerance: 0.02f);
        Assert.Equal(whole / 2, SecondsToLock(), tolerance: 0.1f);

        // Nothing lies at -90 degrees. The lock shrinks as fast as it grew, so a second without a
        // target costs a second to regain, and the status stays at capturing meanwhile.
        _Deck.LookAt(GunDeck.At(-90, 100));
        _Deck.Run(1);
        Assert.Equal(WeaponStatus.Capturing, _Deck.Status);
        _Deck.LookAt(GunDeck.At(0, 100));
        Assert.Equal(1, SecondsToLock(), tolerance: 0.1f);

        _Deck.LookAt(GunDeck.At(90, 100));
        // The first lock still stands at this moment, so a step has to pass for the new target to
        // reset it before the wait begins.
        _Deck.Battle.Step();
        Assert.Equal(whole, SecondsToLock(), tolerance: 0.1f);
    }

    /// <summary>
    /// Unlike the rockets' lock, this one does not fade: half a second after the sight has left the
    /// target, the status is back to no target and the held trigger fires nothing.
    /// </summary>
    [Fact]
    public void A_torpedo_lock_is_gone_with_its_target()
    {
        using var deck = new GunDeck("kessivar");
        deck.Select<TorpedoLauncherTag>();
        deck.Sight(GunDeck.At(0, 100));
        deck.RunUntil(() => deck.Status == WeaponStatus.Ready);

        deck.LookAt(GunDeck.At(90, 100));
        deck.Trigger = true;
        deck.Run(0.5f);
        Assert.Equal(WeaponStatus.NoTarget, deck.Status);
        Assert.Empty(deck.Shots);
    }

    /// <summary>
    /// The limits lie at 50 and 400. Five seconds are enough to finish a lock, so the status does
    /// not depend on a capture still under way.
    /// </summary>
    [Theory]
    [InlineData(49, WeaponStatus.OutOfRangeBlock)]
    [InlineData(51, WeaponStatus.Ready)]
    [InlineData(399, WeaponStatus.Ready)]
    [InlineData(401, WeaponStatus.OutOfRangeBlock)]
    public void Only_a_target_in_range_can_be_locked(float distance, WeaponStatus expected)
    {
        _Deck.Select<RocketLauncherTag>();
        Mark(GunDeck.At(0, distance));
        _Deck.Run(5);

        Assert.Equal(expected, _Deck.Status);
    }

    /// <summary>
    /// The rocket at 40 is closer but flies to a point ahead and not to the ship, so the one at 60
    /// is expected. Another at 30 appears only after the gun has chosen, and must not draw it away.
    /// </summary>
    [Fact]
    public void Point_defence_leads_the_nearest_rocket_that_it_can_reach_and_stays_on_it()
    {
        var group = _Deck.GroupWith<AutoAimWeaponTag>();
        Rocket(from: GunDeck.At(0, 120), to: Vector3.Zero);
        Rocket(from: GunDeck.At(0, 40), to: GunDeck.At(0, 45));
        Rocket(from: GunDeck.At(90, 80), to: Vector3.Zero);
        var nearest = Rocket(from: GunDeck.At(90, 60), to: Vector3.Zero);
        // It moves across the line of fire, so the lead shows in Z alone: the shell needs 60 /
        // speed seconds, in which the rocket covers 45 times as much.
        World.Add(nearest, new VelocityData { Velocity = new Vector3(0, 0, 45) });
        _Deck.Battle.Step();
        Rocket(from: GunDeck.At(90, 30), to: Vector3.Zero);
        _Deck.Battle.Step();

        var gun = World.FirstWeaponOf(group);
        var aim = World.Get<TargetData>(gun);
        Assert.Equal(nearest, aim.Target);
        Assert.Equal(45 * 60 / World.ProjectileSpeedOf(gun), aim.TargetPosition.Z, tolerance: 0.1f);
        // The trigger is not touched; the gun opens fire by itself within two seconds.
        _Deck.RunUntil(() => _Deck.Shots.Count > 0, longest: 2);
    }

    /// <summary>
    /// The aircraft that is expected is the farthest of the three, so it can win only because the
    /// other two are refused.
    /// </summary>
    [Fact]
    public void Flak_ignores_aircraft_behind_a_hill_or_outside_its_arc()
    {
        using var deck = new GunDeck("caldreth");
        var flak = deck.Battle.GroupsOf(deck.Ship).First(group => deck.World.Has<AutoAimWeaponTag>(group)
            && deck.World.Get<FocusingData>(group).FocusingTargetType.HasFlag(FocusTargetType.Aviation));
        var hill = deck.World.Create(new TransformData(GunDeck.At(-90, 30)));
        // A sphere in the ground category, halfway to the first aircraft, blocks the view of it.
        deck.World.Add(hill, new BodyCollider(ColliderShape.Sphere(15), new CollisionFilter(PhysicsCategoryConfig.Ground)));
        Aircraft(bearing: -90, distance: 60);
        Aircraft(bearing: 90, distance: 70);
        var exposed = Aircraft(bearing: -45, distance: 80);
        deck.Run(0.1f);

        Assert.Equal(exposed, deck.World.Get<TargetData>(flak).Target);

        Entity Aircraft(float bearing, float distance) =>
            deck.Sight(GunDeck.At(bearing, distance).WithY(20), FocusLayerType.Air, FocusTargetType.Aviation);
    }

    /// <summary>
    /// The choice is made by the place at the time of arrival. A ship at 200 and 30 degrees is 100
    /// to the side; at 5.5 she needs about 18 seconds to reach the middle, so she is taken although
    /// she is outside the sight now.
    /// </summary>
    [Theory]
    [InlineData(200, 0, 0, true)]
    [InlineData(320, 0, 2, false)] // out of range by the time that the torpedoes arrive
    [InlineData(200, 30, -5.5f, true)] // crossing into the sight
    [InlineData(200, 30, 0, false)]
    public void A_torpedo_spread_takes_its_target_by_where_that_will_be(float distance, float offBearing, float speed, bool isTaken)
    {
        _Deck.Select<UnguidedTorpedoLauncherTag>();
        var ship = Mark(GunDeck.At(offBearing, distance));
        // Ahead of the bow the speed leads away from the player, otherwise sideways, where a
        // negative one leads towards the sight.
        World.Add(ship, new BodyVelocity(speed * (offBearing == 0 ? Vectors.Forward : Vectors.Right)));
        _Deck.Battle.Step();

        Assert.Equal(isTaken ? ship : Entity.Null, _Deck.Target);
    }

    /// <summary>
    /// The expected number is the point's place in the zone's buffer, with -1 for none. Point 0
    /// belongs to squadron 7 and is passed over even when looked at directly, so point 1 at -8
    /// degrees is taken.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(20, 2)]
    [InlineData(55, 2)] // outside the window, inside the cone
    [InlineData(90, -1)]
    public void A_landing_takes_the_free_point_under_the_sight(float bearing, int expected)
    {
        using var deck = new GunDeck("skimmard");
        var zone = deck.World.Create();
        foreach (var (place, squadron) in ((float, uint)[])[(0, 7), (-8, 0), (25, 0)])
        {
            var point = deck.World.Create(new LandingPointData { SquadronId = squadron });
            deck.World.Place(point, new TransformData(GunDeck.At(place, 100)));
            deck.World.AddBuffer<LandingPointElement>(zone).Add(new LandingPointElement { Entity = point });
        }

        deck.Select<LandingLauncher>();
        deck.World.Get<ActiveLandingZoneData>(deck.Group) = new ActiveLandingZoneData { ActiveZoneEntity = zone };
        deck.LookAt(GunDeck.At(bearing, 100));
        deck.Battle.Step();

        Assert.Equal(expected < 0 ? Entity.Null : deck.World.Buffer<LandingPointElement>(zone)[expected].Entity, deck.Target);
        Assert.Equal(expected < 0 ? WeaponStatus.OutOfRangeBlock : WeaponStatus.Ready, deck.Status);
    }

    /// <summary>
    /// The first sector lies over the stern, from 150 through 180 to -150, so 170 and -170 are both
    /// in it and 140 is in none.
    /// </summary>
    [Theory]
    [InlineData(170, 0)]
    [InlineData(-170, 0)]
    [InlineData(140, -1)]
    [InlineData(-90, 1)]
    public void The_sector_crosshair_follows_the_sight_at_its_own_speed_into_a_sector(float bearing, int expected)
    {
        var sectors = World.Buffer<SectorData>(_Deck.Ship);
        sectors[0] = new SectorData { StartAngle = 150, FinishAngle = -150 };
        _Deck.LookAt(GunDeck.At(bearing, 100));
        _Deck.Run(0.5f);
        // After half a second the crosshair has turned 45 degrees, that is 90 a second, towards
        // the side looked at.
        Assert.Equal(MathF.CopySign(45, bearing), Heading(), tolerance: 0.1f);

        _Deck.Run(2);
        // Looking at the ship's own position gives no direction, so the crosshair must stay where
        // it was.
        _Deck.LookAt(Vector3.Zero);
        _Deck.Run(1);
        Assert.Equal(bearing, Heading(), tolerance: 0.1f);
        Assert.Equal(expected, World.Get<CurrentActiveSectorData>(_Deck.Ship).ActiveSectorId);

        float Heading() => World.Get<SectorCrosshairData>(_Deck.Ship).Direction.Heading();
    }

    /// <summary>
    /// Lets time run until the weapon is locked and gives the seconds that took, so the lock is
    /// complete when it returns.
    /// </summary>
    float SecondsToLock() => _Deck.RunUntil(() => World.IsEnabled<WeaponTargetLockTag>(_Deck.Weapon));

    Entity Mark(Vector3 position) => _Deck.Sight(position, FocusLayerType.Abovewater, FocusTargetType.Ship);

    /// <summary>
    /// Point defence judges a rocket by the place it flies to, so that is given apart from its
    /// position. It has no velocity of its own unless the test adds one.
    /// </summary>
    Entity Rocket(Vector3 from, Vector3 to)
    {
        var rocket = _Deck.Sight(from, FocusLayerType.Air, FocusTargetType.Projectile);
        World.Add<RocketProjectileTag>(rocket);
        World.Add(rocket, new SpeedData { Speed = 45 });
        World.Add(rocket, new ProjectileTrajectoryTargetData { Position = to });
        return rocket;
    }
}
