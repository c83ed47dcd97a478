using Vantor.Entities;

namespace Zeph.Tests.Core;

/// <summary>The few rules that live on components.</summary>
public sealed class ComponentRuleTests
{
    [Fact]
    public void A_timer_waits_to_be_started_and_stops_at_zero()
    {
        var timer = new TimerData(5);
        Assert.True(timer.Completed);

        timer.StartTimer();
        timer.Update(1);
        Assert.Equal((false, 0.8f), (timer.Completed, timer.NormalizeTimer));

        timer.Update(10);
        Assert.Equal((true, 0), (timer.Completed, timer.CurrentTime));

        timer.StartTimer(float.NaN);
        Assert.Equal((true, 0), (timer.Completed, timer.NormalizeTimer));
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(10, 1, 2)]
    [InlineData(512, 9, 512)]
    public void A_category_travels_as_its_lowest_bit(uint mask, byte sent, uint received) =>
        Assert.Equal((sent, received), (PhysicsCategoryConfig.Comperpess(mask), PhysicsCategoryConfig.DeComperpess(sent)));

    [Theory]
    [InlineData(2, 1, false)]
    [InlineData(0.5f, 0, true)]
    [InlineData(0, 3, true)]
    [InlineData(0, -1, false)]
    public void A_lock_changes_only_when_its_countdown_crosses_zero(float before, float after, bool changed)
    {
        var countdown = new WeaponTargetLockData { TargetLockTimeout = 3, TargetLockTime = before };
        countdown.ResetLockChanged();
        countdown.TargetLockTime = after;
        countdown.TargetLockTime = after;

        Assert.Equal((changed, after <= 0), (countdown.LockChanged, countdown.TargetLock));
    }

    [Fact]
    public void Projectile_numbers_wrap_without_reaching_zero()
    {
        var muzzle = new LastAllocatedId { Id = 2046 };

        Assert.Equal([2047u, 1u], [muzzle.AllocateId(), muzzle.AllocateId()]);
    }

    [Theory]
    [InlineData(-50, 0, 3, 3)]
    [InlineData(-50, 0, 30, 5)]
    [InlineData(-5, -100, 3, 0)]
    public void A_line_of_sight_meets_the_rail_within_its_length_unless_it_runs_along_it(
        float eyeX, float eyeZ, float lookedAtZ, float expectedZ)
    {
        var (rail, eye) = (new AimRailData { Length = 10 }, new Vector3(eyeX, 0, eyeZ));
        var direction = (new Vector3(0, 0, lookedAtZ) - eye).Normalized();

        Assert.Equal(expectedZ, rail.Raycast(new Vector3(0, 0, 5), new Vector3(0, 0, -5), Vectors.Forward, eye, direction).Z, 1e-3);
    }

    [Theory]
    [InlineData(-1, 0, 0)]
    [InlineData(0.5f, 0.5f, 0.75f)]
    [InlineData(float.NaN, 1, 0)]
    public void A_curve_is_held_between_its_ends(float t, float x, float y) =>
        Assert.Equal(new Vector2(x, y), new CubicCurveData(new(0, 1), new(1, 1)).CubicCurve(t));

    [Fact]
    public void Only_the_living_weapons_of_a_group_are_asked_to_reload()
    {
        using var world = new World();
        Entity group = world.Create(), living = world.Create(new WorldMatrix()), dead = world.Create(new WorldMatrix());
        world.AddBuffer<SocketItemElementData>(group).AddRange(new() { Entity = dead }, new() { Entity = living });
        world.Destroy(dead);

        world.RechargeWeaponGroup(group);
        world.RechargeWeaponGroup(living);

        Assert.Equal(living, world.Singleton<WeaponRechargeData>().Entity);
    }
}
