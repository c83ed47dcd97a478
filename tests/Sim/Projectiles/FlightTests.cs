/*
 * Fires single weapons in a simulated battle and checks how their projectiles move between launch
 * and end. A test builds a FiringRange, prepares targets, clock or velocities, fires through
 * FireAt, FireFrom or the Gunner, and then lets time pass with Run or Finish. Whatever is meant to
 * influence a shot has to be set before it is fired. The flight is read from the projectile's
 * components while it lasts, often in the eachFrame callback, and the outcome from Hits, Reports
 * and Battle.Sent once Finish returns.
 */
using Quill.Protocol.Messages;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Net.Pawns;
using Zeph.Projectiles.Flight;
using Zeph.Signals;

namespace Zeph.Tests.Projectiles;

public sealed class FlightTests
{
    /// <summary>
    /// Fifty metres above the water, so a level shot from here stays clear of it for the tenths of
    /// a second that its tests run.
    /// </summary>
    static readonly Vector3 _High = new(0, 50, 0);

    /// <summary>
    /// The last number is the frame length in milliseconds, varied because the outcome must not
    /// depend on how far a projectile moves in one step. The autocannon shell flies at 150 m/s, so
    /// at 50 ms it covers 7.5 m between frames.
    /// </summary>
    [Theory]
    [InlineData("cannon_m_tolvar", 200, 16)]
    [InlineData("cannon_l_karthol", 300, 100)]
    [InlineData("autocannon_s_pikrel", 100, 50)]
    [InlineData("mortar_m_haukel", 65, 16)]
    [InlineData("mortar_m_haukel", 150, 50)]
    [InlineData("mortar_m_haukel", 255, 50)]
    [InlineData("missile_m_harpoon", 300, 16)]
    [InlineData("missile_m_velkar", 60, 50)]
    [InlineData("missile_l_colvane", 300, 33)]
    [InlineData("torpedo_m_eelis", 120, 50)]
    [InlineData("utorpedo_m_skelt", 120, 16)]
    [InlineData("utorpedo_m_skelt", 340, 33)]
    [InlineData("utorpedo_m_pikran", 422, 33)]
    public void Each_kind_reaches_its_target_and_is_reported_once_with_its_damage(string weapon, float range, int frame)
    {
        using var firing = new FiringRange(weapon);
        var enemy = firing.Target(range);
        uint id = firing.FireAt(enemy);
        firing.Finish(frame);

        // Assert.Single fails on two entries as well as on none, which is what checks the "once"
        // in the test's name.
        var report = Assert.Single(firing.Reports);
        var dealt = Assert.Single(report.HitDamages);
        Assert.Equal((id, firing.Battle.IdOf(enemy)), (report.ProjectileId, dealt.VictimId));
        // The damage may stray by 2%: a nominal 100 passes from 98 to 102.
        Assert.Equal(firing.Damage, dealt.DamageAmount, firing.Damage * 0.02f);
        // Targets start with 1000 health. The floor at zero covers a weapon that deals more than
        // that: 1400 dealt must leave 0, not -400.
        Assert.Equal(MathF.Max(1000 - dealt.DamageAmount, 0), firing.Battle.Health(enemy).RawHealth, 0.01f);
        Assert.Single(firing.Hits);
        Assert.Single(firing.Battle.Sent.OfType<ShootMessage>());
    }

    [Theory, InlineData(0), InlineData(130), InlineData(900)]
    public void A_shot_that_arrives_late_catches_up_even_as_the_clock_wraps(int lag)
    {
        using var firing = new FiringRange("autocannon_s_pikrel");
        firing.Battle.Now = int.MaxValue - 50;
        // The clock now stands 40 ms short of the largest int, so the run of 0.1 s carries it over
        // into negative numbers while the shot's timestamp stays positive.
        firing.Battle.Now = int.MaxValue - 40;
        int shotAt = firing.Battle.Now - lag;
        firing.FireFrom(_High, Vectors.Forward, change: shot => shot.ShootTimestamp = shotAt);
        firing.Run(0.1f);

        // The age has to be a difference that survives the wrap, since a plain comparison would
        // place the shot in the future. With a lag of 130 and a run of 100 ms the age is 230, and
        // the shell must be 150 * 230 / 1000 = 34.5 m north.
        int age = Maths.TicksBetween(shotAt, firing.Battle.Now);
        Assert.Equal(age, firing.World.Get<ExistenceTime>(firing.Projectile).ExistenceTimeTicks);
        Assert.Equal(150 * age / 1000f, firing.PositionOf(firing.Projectile).Z, 0.01f);
    }

    [Fact]
    public void A_pause_of_an_hour_costs_a_projectile_no_more_than_a_few_hundred_steps()
    {
        using var firing = new FiringRange("mine_s_urchel");
        firing.FireFrom(new Vector3(50, 0, 50), Vectors.Forward);
        firing.Run(0.1f);
        // The clock leaps by about two hours in all while the world takes a single step. Replaying
        // that in frames of 33 ms would need over 200,000 steps.
        firing.Battle.Now += 3_600_000 - 33;
        firing.Battle.Now += 3_600_000;
        firing.World.Step(0.033f);

        // The age proves the limit: about ten seconds are replayed, some 300 frames of 33 ms, on
        // top of the 0.1 s run before the leap.
        Assert.InRange(firing.World.Get<ExistenceTime>(firing.Projectile).ExistenceTimeTicks, 10_000, 10_200);
        // The replayed time must also have moved the mine, which has sunk to the depth of 5 m
        // where it rests.
        Assert.Equal(-5, firing.PositionOf(firing.Projectile).Y, 0.2f);
    }

    [Fact]
    public void A_thrown_rocket_waits_unseen_above_its_cell_until_its_motor_lights()
    {
        using var firing = new FiringRange("missile_m_velkar");
        var signals = firing.Battle.Listen<SpawnRocketProjectileSignal>();
        firing.FireFrom(new Vector3(0, 2, 0), Vectors.Up, firing.Target(200));
        firing.Run(0.3f);

        // Fired from a height of 2, the rocket hangs at 8, straight above its start, although its
        // target lies 200 m north.
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 8, 0), firing.PositionOf(firing.Projectile)), 0.01f);
        Assert.False(firing.World.IsEnabled<ProjectileLaunchedTag>(firing.Projectile));
        // The signal carries what is left of the half second after 0.066 s, so 0.434. The checks
        // at 0.3 s and 0.6 s then enclose the moment of ignition.
        Assert.Equal(0.5f - 0.066f, Assert.Single(signals).Delay, 0.002f);
        firing.Run(0.3f);
        Assert.True(firing.World.IsEnabled<ProjectileLaunchedTag>(firing.Projectile));
    }

    [Theory, InlineData("missile_m_harpoon"), InlineData("torpedo_m_eelis")]
    public void What_has_no_target_holds_its_course_and_does_not_make_for_the_middle_of_the_map(string weapon)
    {
        using var firing = new FiringRange(weapon);
        // The start lies far from the origin on both axes, so a missing target that was taken for
        // the point zero would show as a turn towards it.
        firing.FireFrom(new Vector3(300, 2, 300), Vectors.Right);
        var last = Vector3.Zero;
        // The last position is noted during the flight because it is needed after the projectile
        // has ended.
        firing.Finish(eachFrame: () => last = firing.PositionOf(firing.Projectile));

        // Flying east from 300, it must gain more than 40 m while its northing stays within 12 m
        // of the start.
        Assert.True(last.X > 340, $"It ended at {last}.");
        Assert.Equal(300, last.Z, 12f);
    }

    [Theory, InlineData("torpedo_m_eelis"), InlineData("utorpedo_m_skelt")]
    public void A_torpedo_from_the_deck_stays_just_under_the_surface(string weapon)
    {
        using var firing = new FiringRange(weapon);
        var enemy = firing.Target(north: 150, east: 40);
        var shot = firing.Gunner.Aim(firing.Weapon, firing.PositionOf(enemy), enemy);
        // Aim has already filled in the target, so overwriting place and rotation changes only how
        // the torpedo starts: 1.5 m above the water and turned 90 degrees from north, which forces
        // it to drop in and then turn.
        shot.Position = new Vector3(2, 1.5f, 0);
        shot.Rotation = new Vector3(0, 90, 0);
        firing.Gunner.Fire(shot);
        // These four seconds go unchecked, because the torpedo starts above the band that the next
        // line demands of each frame.
        firing.Run(4);

        firing.Finish(eachFrame: () => Assert.InRange(firing.PositionOf(firing.Projectile).Y, -1.5f, 0.02f));
        Assert.Single(firing.Reports);
    }

    [Theory]
    [InlineData("alcyrane", 1, 0)]
    [InlineData("alcyrane", 1, 1)]
    [InlineData("noctaline", -4.8f, 1)]
    public void A_torpedo_that_comes_below_a_drawn_up_end_of_its_target_still_strikes_the_hull(string name, float height, float railShare)
    {
        using var firing = new FiringRange("torpedo_m_eelis");
        var enemy = firing.Battle.Spawn(name, player: 1);
        // Only a ship that can dive has this component, so the surface ships skip the step.
        if (firing.World.Has<ShipDiveData>(enemy))
            firing.World.Get<ShipDiveData>(enemy).IsUnderWater = true;
        // The first call puts the target in place before the shot is made; the later ones, once a
        // frame, keep it there.
        Hold();
        // The torpedo starts 60 m to the east and one metre below the target's height, heading
        // west. The last column of the rows goes into OffsetFraction and so selects the part of
        // the target it makes for.
        firing.FireFrom(new Vector3(60, height - 1, 100), -Vectors.Right, enemy, shot => shot.AttachedData =
            Gunner.Encode(new TorpedoShootAttachedData { TargetId = firing.Battle.IdOf(enemy), OffsetFraction = railShare }));

        Assert.InRange(firing.Finish(eachFrame: Hold), 5, 9);
        Assert.Equal(enemy, Assert.Single(firing.Hits).Target);

        // Here no speed lifts a wing ship, and nothing keeps a submarine down.
        void Hold()
        {
            firing.World.Place(enemy, new TransformData(new Vector3(0, height, 100)));
            firing.World.Get<BodyVelocity>(enemy) = default;
        }
    }

    [Fact]
    public void A_rocket_bursts_where_its_target_died()
    {
        using var firing = new FiringRange("missile_m_harpoon");
        var enemy = firing.Target(200);
        firing.FireAt(enemy);
        firing.Run(2);
        // The target vanishes in mid-flight, so the rocket can only reach the spot from what it
        // knew before.
        firing.World.Destroy(enemy);
        firing.Finish();

        Assert.InRange(Vector3.Distance(Assert.Single(firing.Hits).HitPosition, new Vector3(0, 0, 200)), 0, 5);
    }

    [Theory, InlineData(33), InlineData(100)]
    public void A_heavy_rocket_tells_its_ship_when_it_will_arrive(int frame)
    {
        using var firing = new FiringRange("missile_l_colvane");
        firing.FireFrom(new Vector3(0, 2, 0), Vectors.Up, change: shot =>
            shot.AttachedData = Gunner.Encode(new HeavyRocketShootAttachedData { TargetPosition = new Vector3(100, 0, 300) }));
        // The rocket has to be under way before its ship's buffer lists it, and the next line
        // reads that buffer.
        firing.Run(0.3f, frame);
        var rocket = Assert.Single(firing.World.Buffer<LaunchedHeavyRocketElement>(firing.Ship)).Value;
        // The promise is kept from this moment, while the other variable follows the countdown in
        // each frame. A promise of 8 s must match a flight of 7.5 to 8.5 s, and the countdown must
        // end near zero.
        float promised = SecondsLeft(), left = promised;

        Assert.Equal(promised, firing.Finish(frame, () => left = SecondsLeft()), 0.5f);
        Assert.Equal(0, left, 0.5f);
        Assert.InRange(Vector3.Distance(Assert.Single(firing.Hits).HitPosition, new Vector3(100, 4, 300)), 0, 3);

        float SecondsLeft() => firing.World.Get<ProjectileTrajectoryTargetData>(rocket).FlyTime;
    }

    [Theory, InlineData(150, 8, 0), InlineData(300, 0, -6), InlineData(400, 4, 4), InlineData(480, -6, 0)]
    public void A_heavy_rocket_meets_the_ship_that_it_was_told_to_lead(float north, float speedEast, float speedNorth)
    {
        using var firing = new FiringRange("missile_l_colvane");
        var (enemy, velocity) = (firing.Target(north), new Vector3(speedEast, 0, speedNorth));
        firing.World.Get<BodyVelocity>(enemy).Linear = velocity;
        // The lead is computed from the velocity set just above, so these two steps can't change
        // places.
        var lead = firing.World.GetPrediction(enemy, firing.Weapon);

        firing.Gunner.Fire(firing.Weapon, lead);
        float seconds = firing.Finish();

        Assert.Equal(seconds, firing.World.RocketSecondsTo(lead, firing.Weapon), 0.5f);
        // The lead must be where the ship will be when the rocket lands. In the row with 400 m and
        // a speed of 4 both ways, a flight of 10 s would ask for 40 m east and 440 m north.
        Assert.InRange(Vector2.Distance(lead.XZ(), new Vector2(0, north) + velocity.XZ() * seconds), 0, 3);
    }

    [Theory, InlineData(250, 0, -5), InlineData(250, 5, 0), InlineData(180, 0, 5), InlineData(200, 3, 3)]
    public void A_straight_torpedo_meets_the_ship_that_it_was_told_to_lead(float north, float speedEast, float speedNorth)
    {
        using var firing = new FiringRange("utorpedo_m_dravel");
        var enemy = firing.Target(north, heading: 0);
        var velocity = new Vector3(speedEast, 0, speedNorth);
        firing.World.Get<BodyVelocity>(enemy).Linear = velocity;
        var lead = Assert.NotNull(firing.World.GetTorpedoPrediction(enemy, firing.Weapon));

        firing.Gunner.Fire(firing.Weapon, lead);
        float closest = float.PositiveInfinity;
        int start = firing.Battle.Now;
        // The lead is known by now, so the ship can go. Without a hull in its way the torpedo runs
        // on, and the closest approach to the computed track can be measured.
        firing.World.Destroy(enemy);
        firing.Finish(eachFrame: () =>
        {
            // Ticks are milliseconds. At 250 m north and -5 m/s, after 12,000 of them the ship
            // would be at 250 - 60 = 190.
            var place = new Vector3(0, 0, north) + velocity * Maths.TicksBetween(start, firing.Battle.Now) / 1000;
            closest = MathF.Min(closest, Vector2.Distance(place.XZ(), firing.PositionOf(firing.Projectile).XZ()));
        });

        Assert.InRange(closest, 0, 3);
    }

    [Fact]
    public void A_bomb_lands_where_it_was_predicted_and_sinks_straight_down()
    {
        using var firing = new FiringRange("pawn_bomb_hulkar");
        firing.FireFrom(new Vector3(50, 20, 0), Vectors.Forward);
        firing.Run(0.06f);
        var fall = firing.World.Get<AirbombInitialData>(firing.Projectile);
        // Free fall from 20 m takes the square root of 2 * 20 / 9.81, which is 2.02 s.
        Assert.Equal(2.02f, fall.InitialFlyTime, 0.01f);

        // Two seconds beyond the fall leave the bomb sinking. Its place is then compared with the
        // predicted point lowered to -4.2, so sideways drift under water would fail the test.
        firing.Run(fall.InitialFlyTime + 2);
        Assert.InRange(Vector3.Distance(fall.PredictedTargetPosition.WithY(-4.2f), firing.PositionOf(firing.Projectile)), 0, 0.8f);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_rocket_at_the_player_threatens_no_more_once_it_is_shot_down_or_has_run_out(bool isShotDown)
    {
        using var firing = new FiringRange();
        var launcher = firing.Gunner.WeaponsOf(firing.Target(380, weapon: "missile_m_harpoon"), "harpoon")[0];
        var threats = firing.Battle.Get<PredictedDamageToLocalSystem>();
        uint id = firing.Gunner.Fire(launcher, new Vector3(0, 100, 0), firing.Ship);
        firing.Run(1);
        // The threat must exist before it can be seen to end; otherwise the zero below would prove
        // nothing.
        Assert.Equal(300, threats.GetPredictedDamageAmount());

        // The rocket ends either through a report that its health is zero or by running out of
        // lifetime, and both must withdraw the predicted damage.
        if (isShotDown)
            firing.Battle.Report(id, health: 0);
        else
            firing.World.Get<LifeTimeData>(firing.Projectile).LifeTime = 0.1f;
        firing.Finish();
        Assert.Equal(0, threats.GetPredictedDamageAmount());
        Assert.Empty(firing.Hits);
    }

    [Theory]
    [InlineData("missile_m_harpoon", "garbage")]
    [InlineData("missile_m_harpoon", "nil")]
    [InlineData("missile_m_harpoon", "too long")]
    [InlineData("missile_l_colvane", "far point")]
    [InlineData("torpedo_m_eelis", "none")]
    [InlineData("utorpedo_m_skelt", "no direction")]
    [InlineData("pawn_bomb_hulkar", "no speed")]
    [InlineData("cannon_m_tolvar", "no place")]
    [InlineData("cannon_m_tolvar", "no angle")]
    [InlineData("cannon_m_tolvar", "long ago")]
    public void An_absurd_shot_costs_that_one_projectile_and_one_line(string weapon, string fault)
    {
        using var firing = new FiringRange(weapon);
        firing.FireFrom(_High, Vectors.Forward, change: shot => Spoil(shot, fault));
        // The sound shot comes second, so it shows that the spoilt one before it does not stop the
        // handling of later shots.
        uint sound = firing.FireFrom(_High, Vectors.Forward);
        firing.Run(0.3f);

        Assert.Equal(sound, firing.Battle.IdOf(Assert.Single(firing.World.Each<ProjectileTag>().ToList())));
        Assert.Single(firing.Battle.Log.Warnings);
    }

    [Fact]
    public void A_twin_flies_half_a_second_ahead_unseen_and_adds_no_second_report()
    {
        using var firing = new FiringRange();
        // The switch has to be set before the shot, as the twin is made when the projectile
        // spawns.
        firing.World.Systems.Get<ProjectileSpawnSystem>().VirtualTwins = true;
        firing.FireAt(firing.Target(200));
        firing.Run(0.5f);

        var pair = firing.World.Get<ProjectilePairData>(firing.Projectile);
        // A lead of 39.5 m over half a second corresponds to 79 m/s.
        Assert.Equal(39.5f, firing.PositionOf(pair.VirtualProjectile).Z - firing.PositionOf(pair.RealProjectile).Z, 0.5f);
        firing.Finish();
        Assert.Single(firing.Reports);
    }

    /// <summary>
    /// Changes the shot in place, after the gunner has filled it in and before it is fired.
    /// </summary>
    static void Spoil(ShootData shot, string fault)
    {
        // A fault without an arm of its own falls through to null. For "none" that is the whole
        // fault; "no place", "no angle" and "long ago" lose their attached data too and are then
        // spoilt further below.
        shot.AttachedData = fault switch
        {
            "garbage" => [0xDC, 0xFF, 0xFF, 1],
            "nil" => [0xC0],
            "too long" => [.. shot.AttachedData!, .. new byte[600]],
            "far point" => Gunner.Encode(new HeavyRocketShootAttachedData { TargetPosition = new Vector3(1e30f, 0, 0) }),
            "no direction" => Gunner.Encode(new UnguidedTorpedoShootAttachedData()),
            "no speed" => Gunner.Encode(new AirbombShootAttachedData { Speed = float.NaN }),
            _ => null,
        };
        if (fault == "no place")
            shot.Position.x = float.NaN;
        if (fault == "no angle")
            shot.Rotation.y = float.PositiveInfinity;
        // Two billion milliseconds are about 23 days, and still less than the largest int of
        // 2,147,483,647, so the difference to the present fits without wrapping.
        if (fault == "long ago")
            shot.ShootTimestamp -= 2_000_000_000;
    }
}
