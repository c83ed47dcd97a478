/*
 * Checks how turrets turn, elevate, scatter their shots and report that they are aimed, mostly by
 * running the weapon systems on a GunDeck. A test points the sight or adds a target, lets
 * simulated time pass, and then reads the components of the guns. _Fore and _Aft are the two
 * turrets of the group selected at the start, and they differ in which bearings they can reach.
 * Scatter and the aiming tolerance are also checked directly, without stepping the world.
 */
using Vantor.Entities;
using Zeph.Weapons.Aiming;

namespace Zeph.Tests.Weapons;

public sealed class AimingTests : IDisposable
{
    readonly GunDeck _Deck = new();
    readonly Entity _Fore, _Aft;

    public AimingTests()
    {
        // The order in the group's buffer decides which turret is which, and the arc test depends
        // on it: the first cannot reach a bearing of 170 and the second can.
        var guns = _Deck.WeaponsOf(_Deck.Group);
        _Fore = guns[0];
        _Aft = guns[1];
    }

    World World => _Deck.World;

    public void Dispose() => _Deck.Dispose();

    [Fact]
    public void Shots_scatter_evenly_over_an_ellipse_as_wide_as_the_turret_s_heat()
    {
        var spread = new TurretDispersionData { MinHorizontalDispersion = 0.01f, MaxHorizontalDispersion = 0.03f, Buffer = 0.55f };
        var dice = new SeededRandom(1);
        // Both angles lie well away from 0, so a small deviation cannot wrap round and the plain
        // subtraction below holds.
        var aim = new Vector3(10, 90, 0);
        Vector3 widest = default;
        for (int shot = 0; shot < 1000; shot++)
        {
            var off = TurretDispersion.GetRandomizedRotation(Rotations.Euler(aim), spread, ref dice).ToEuler() - aim;
            widest = Vector3.Max(widest, Vector3.Abs(off) * Maths.ToRadians);
        }

        // The half-width must come to about 0.02 radians, midway between 0.01 and 0.03, and the
        // height to half of that. Interpolating by the whole buffer of 0.55 would give 0.021 and
        // fail. The lower bounds demand that some of the 1000 shots land near the edge.
        Assert.InRange(widest.Y, 0.019f, 0.0201f);
        Assert.InRange(widest.X, 0.0095f, 0.01005f);
    }

    [Theory]
    [InlineData(90, 200)]
    [InlineData(-60, 250)]
    [InlineData(130, 40)]
    public void Shells_of_both_turrets_come_down_where_the_sight_meets_the_water(float bearing, float distance)
    {
        var point = GunDeck.At(bearing, distance);
        _Deck.LookAt(point);
        _Deck.Run(10);
        // Clears the scatter once the turrets have settled, as turning adds to it. The shots then
        // show the aim alone.
        foreach (var gun in (Entity[])[_Fore, _Aft])
            World.Get<TurretDispersionData>(gun) = default;

        _Deck.Trigger = true;
        _Deck.RunUntil(() => _Deck.Shots.Count == 2);

        float gravity = -World.Bodies.Gravity.Y;
        Assert.All(_Deck.Shots, shot =>
        {
            Vector3 muzzle = shot.Position;
            var velocity = Rotations.Euler(shot.Rotation).Forward() * World.ProjectileSpeedOf(_Fore);
            // The positive root of height + velocity.Y * t - gravity * t² / 2 = 0, the moment the
            // shell reaches the water. For a level shot it shrinks to sqrt(2 * height / gravity).
            // Gravity does not alter X and Z, so the straight line below is enough for them.
            float seconds = (velocity.Y + MathF.Sqrt(velocity.Y * velocity.Y + 2 * gravity * muzzle.Y)) / gravity;
            Assert.InRange(Vector2.Distance((muzzle + velocity * seconds).XZ(), point.XZ()), 0, 0.5f);
        });
    }

    [Fact]
    public void A_turret_stops_at_the_end_of_its_arc_and_goes_back_over_its_front()
    {
        _Deck.LookAt(GunDeck.At(170, 200));
        _Deck.Run(10);
        Assert.Equal(145, Angle(_Fore));
        Assert.Equal((false, true), (IsAimed(_Fore), IsAimed(_Aft)));
        Assert.False(World.Get<RotationData>(_Fore).IsMoved);

        // From 145 the short way to -140 is 75 degrees over the back, which the arc forbids. The
        // angle must therefore fall through 0, a turn of about 285 degrees.
        _Deck.LookAt(GunDeck.At(-140, 200));
        _Deck.Run(2);
        Assert.Equal(145 - 2 * World.Get<RotationData>(_Fore).RotationSpeed, Angle(_Fore), tolerance: 0.1f);
        Assert.Equal(-5, World.Get<ElevationData>(_Fore).CurrentAngle, tolerance: 0.01f);
        _Deck.RunUntil(() => IsAimed(_Fore));
        // The bearing is measured from the ship's origin and not from the turret, so the final
        // angle may differ somewhat from -140.
        Assert.InRange(Angle(_Fore), -145, -138);
    }

    [Fact]
    public void A_turret_without_limits_goes_the_short_way_across_its_back()
    {
        World.Get<RotationData>(_Fore).RotationRange = 360;
        _Deck.LookAt(GunDeck.At(170, 200));
        _Deck.Run(10);

        _Deck.LookAt(GunDeck.At(-170, 200));
        // The gun may still count as aimed at the previous point, and RunUntil checks its
        // condition before it steps. Without this pause it could return 0 at once.
        _Deck.Run(0.1f);
        // The way across the back is 20 degrees, the way over the front 340, and the time limit
        // tells them apart.
        Assert.InRange(_Deck.RunUntil(() => IsAimed(_Fore)), 0.3f, 0.8f);
        Assert.Equal(-170, Angle(_Fore), tolerance: 1);
    }

    [Fact]
    public void Turning_and_firing_widen_the_spread_and_rest_narrows_it()
    {
        _Deck.LookAt(GunDeck.At(90, 200));
        _Deck.Run(2);
        Assert.InRange(Spread(), 0.03f, 1);
        _Deck.Run(10);
        Assert.Equal(0, Spread());

        _Deck.Trigger = true;
        _Deck.RunUntil(() => _Deck.Shots.Count > 0);
        _Deck.Battle.Step();
        // Read one step after the shot. The spread may lie 0.03 to 0.07 below the increment.
        Assert.Equal(World.Get<ShootDispersionData>(_Fore).ShootDispersionBufferIncrement - 0.05f, Spread(), tolerance: 0.02f);

        float Spread() => World.Get<WeaponGroupData>(_Deck.Group).TurretDispersion;
    }

    [Fact]
    public void An_automatic_gun_that_loses_its_target_stays_as_it_is()
    {
        World.Place(_Deck.Ship, new TransformData(new Vector3(-300, 0, 0)));
        var gun = World.FirstWeaponOf(_Deck.GroupWith<AutoAimWeaponTag>());
        var prey = _Deck.Sight(new Vector3(-350, 20, -20), FocusLayerType.Air, FocusTargetType.Projectile);
        // Short enough to catch the gun in mid-turn. It must then stop at exactly this angle,
        // neither finishing the turn nor swinging back.
        _Deck.Run(0.3f);
        float angle = Angle(gun);
        Assert.True(World.Get<RotationData>(gun).IsMoved);

        World.Destroy(prey);
        _Deck.Run(2);
        Assert.Equal(angle, Angle(gun));
        Assert.False(World.Get<RotationData>(gun).IsMoved);
        Assert.False(IsAimed(gun));
    }

    [Fact]
    public void A_sight_or_a_shell_that_gives_no_direction_spoils_no_angle()
    {
        _Deck.LookAt(GunDeck.At(90, 200));
        _Deck.Run(5);
        // NaN survives further arithmetic, so if it got into a stored angle it would still be
        // there when the checks at the end run.
        World.Get<SightData>(_Deck.Ship).Forward = new Vector3(float.NaN);
        _Deck.Run(0.2f);
        // The eye is straight above the origin, so this look points vertically down and has no
        // bearing. It also replaces the NaN sight.
        _Deck.LookAt(Vector3.Zero);
        World.Get<SpeedData>(World.Get<FiredProjectileData>(_Fore).ProjectileEntity).Speed = 0;
        _Deck.Run(0.2f);

        Assert.True(World.Get<RotationBufferData>(_Fore).XYZ.IsFinite());
        Assert.True(World.Get<SectorCrosshairData>(_Deck.Ship).Direction.IsFinite());
    }

    [Fact]
    public void A_remote_turret_follows_the_received_angles_the_short_way()
    {
        var gun = _Deck.Battle.ItemsOf(_Deck.Sight(GunDeck.At(0, 100)))[0];
        World.Get<RotationData>(gun).CurrentRotationAngle = 170;
        World.Get<RotationBufferData>(gun) = new RotationBufferData { X = -10, Y = -170 };

        _Deck.Run(0.5f);
        // From 170 to -170 the short way is up to 190. The stored angle runs on past 180 without
        // wrapping, so compare headings rather than raw values.
        Assert.Equal(185, Angle(gun), tolerance: 0.1f);
        _Deck.Run(1);
        var shown = World.Get<WeaponViewRotationData>(gun);
        Assert.Equal(-170, shown.Rotation.Forward().Heading(), tolerance: 0.01f);
        // A negative X raises the barrel: -10 gives a forward Y of sin(10°), about 0.17.
        Assert.Equal(MathF.Sin(10 * Maths.ToRadians), shown.Elevation.Forward().Y, tolerance: 0.001f);
    }

    /// <summary>
    /// The sideways miss is distance * sin(error): 0.87 m for 0.05° at 1000 m, 1.05 m for 0.06°,
    /// and again 0.87 m for 5° at 10 m. The current angle stays 0, so AimRotationAngle is the error
    /// itself.
    /// </summary>
    [Theory]
    [InlineData(1000, 0.05f, true)]
    [InlineData(1000, 0.06f, false)]
    [InlineData(10, 5, true)]
    public void Aimed_means_less_than_a_metre_beside_the_point_at_any_distance(float distance, float error, bool isAimed) =>
        Assert.Equal(isAimed, new RotationData { AimRotationAngle = error }.IsOnBearing(distance));

    float Angle(Entity gun) => World.Get<RotationData>(gun).CurrentRotationAngle;

    bool IsAimed(Entity gun) => World.Get<AimData>(gun).Aimed;
}
