/*
 * Fires the weapons of the catalogue in a simulated match and checks the damage that the room
 * counts. Four lists sort the weapons by what they aim at and by whether they have a projectile,
 * and each theory runs once for every id in its list. A theory builds a ProvingGround of its own
 * and disposes of it at the end. Against ships and helicopters, FireAndCount empties a magazine
 * through FireMagazine, lets the projectiles finish and the room report, and only then compares.
 * The tests against rockets and for kamikaze charges press no key.
 */
using Quill.Protocol.Messages;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Gunnery;

/// <summary>
/// xunit does not run an abstract class, so the inherited theories run through the sealed classes,
/// once at each frame rate.
/// </summary>
public sealed class EveryWeaponAt60FramesTests() : EveryWeaponTests(framesASecond: 60);

public sealed class EveryWeaponAt20FramesTests() : EveryWeaponTests(framesASecond: 20);

/// <summary>
/// Every weapon of the catalogue, from the key to the damage that the room counts and back. A new item is tested without being listed.
/// </summary>
public abstract class EveryWeaponTests(int framesASecond)
{
    /// <summary>Longer than the room takes between two snapshots.</summary>
    const double SnapshotSeconds = 1.2;

    /// <summary>A torpedo spread leaves at once, wherever its crosshair is on its way to the sight.</summary>
    const double FanSwingSeconds = 1.2;

    /// <summary>
    /// Weapons without a projectile are left to Others, because FireAndCount matches hits to shots
    /// by projectile id.
    /// </summary>
    public static TheoryData<string> AgainstShips => Weapons(weapon => IsFor(weapon, FocusTargetType.Ship) && Fires(weapon));

    public static TheoryData<string> AgainstAircraft => Weapons(weapon => IsFor(weapon, FocusTargetType.Aviation));

    public static TheoryData<string> AgainstRockets => Weapons(weapon => IsFor(weapon, FocusTargetType.Projectile));

    /// <summary>Kamikaze charges, which fly as drones and not as projectiles.</summary>
    public static TheoryData<string> Others => Weapons(weapon => !Fires(weapon));

    [Theory, MemberData(nameof(AgainstShips))]
    public void It_hits_a_ship_and_the_room_counts_its_damage_once(string id)
    {
        var weapon = Item(id);
        using var ground = new ProvingGround(weapon, DistanceFor(weapon), framesASecond);
        if (weapon.Mechanism.Type == WeaponKind.Airbomb)
            LiftOverEnemy(ground);

        FireAndCount(ground, weapon);
    }

    [Theory, MemberData(nameof(AgainstAircraft))]
    public void It_hits_a_crossing_helicopter_and_the_room_counts_its_damage_once(string id)
    {
        var weapon = Item(id);
        using var ground = new ProvingGround(weapon, DistanceFor(weapon), framesASecond);
        // This makes the helicopter the ground's target, so it has to come before FireAndCount,
        // which reads the target's id and health first.
        ground.FlyHelicopter(height: 20, speed: 8);

        FireAndCount(ground, weapon);
    }

    [Theory, MemberData(nameof(AgainstRockets))]
    public void It_shoots_down_a_rocket_that_flies_at_its_ship(string id)
    {
        using var ground = new ProvingGround(Item(id), ProvingGround.Visibility, framesASecond);
        float health = ground.Battle.HealthOf(0);
        var hits = ground.Battle.Collect<DamageSignal>();
        var rocket = ground.LaunchRocket();
        // The id is read while the rocket lives, for the damage signals are compared with it after
        // the rocket is gone.
        uint rocketId = ground.IdOf(rocket);

        ground.Battle.RunUntil(() => !ground.World.IsLiving(rocket), limitSeconds: 15);
        ground.Battle.Wait(SnapshotSeconds);

        // A rocket that strikes the ship is gone as well, so only the unchanged health shows that
        // it was shot down in time.
        Assert.Equal(health, ground.Battle.HealthOf(0));
        Assert.NotEmpty(hits);
        Assert.All(hits, hit => Assert.Equal(rocketId, hit.TargetId));
    }

    [Theory, MemberData(nameof(Others))]
    public void A_kamikaze_charge_locks_on_to_a_ship(string id)
    {
        using var ground = new ProvingGround(Item(id), DistanceFor(Item(id)), framesASecond);

        ground.Battle.RunUntil(() => ground.World.IsEnabled<WeaponTargetLockTag>(ground.Weapon), limitSeconds: 5);

        Assert.Equal(ground.Enemy, ground.World.Get<TargetData>(ground.Weapon).Target);
    }

    static void FireAndCount(ProvingGround ground, WeaponItem weapon)
    {
        var battle = ground.Battle;
        var world = ground.World;
        // The id outlives the entity: once the target is dead the room can still be asked by id,
        // and HealthOf answers 0 if it knows no such state.
        uint target = ground.IdOf(ground.Target);
        float health = ground.HealthOf(target);
        var shots = battle.Collect<ShootData>();
        var struck = battle.Collect<DamageSignal>();

        FireMagazine(ground);
        battle.RunUntil(() => !world.Any<ProjectileTag>(), limitSeconds: 60);
        battle.Wait(SnapshotSeconds);

        var real = shots.Where(shot => !shot.IsFakeShot).Select(shot => shot.ProjectileId).ToList();
        // Projectiles are counted and not signals. With real shots 5, 6 and 7 and signals from 5,
        // 5 and 7, there are two hits.
        int hits = real.Count(projectile => struck.Exists(hit => hit.SourceId == projectile && hit.TargetId == target));
        float lost = health - ground.HealthOf(target);
        Assert.True(hits > 0, $"None of {real.Count} shots hit.");
        // A mortar shell that falls beside the ship does a part of its damage.
        float full = hits * weapon.Stats.ProjectileDamage;
        float least = weapon.Mechanism.Type == WeaponKind.Mortar ? 0.6f * full : full;
        // The target cannot lose more than it had: with 500 health and hits worth 600, a loss
        // between 499.5 and 500.5 passes.
        Assert.InRange(lost, MathF.Min(least, health) - 0.5f, MathF.Min(full, health) + 0.5f);
        if (lost < health)
            Assert.Equal(health - lost, world.Get<HealthData>(ground.Target).HealthApproved, tolerance: 0.5f);
    }

    /// <summary>
    /// Fires one magazine, or until the target is dead. A weapon that only an ability fires is triggered by a request instead of the key.
    /// </summary>
    static void FireMagazine(ProvingGround ground)
    {
        var world = ground.World;
        var weapon = ground.Weapon;
        world.Get<AmmunitionData>(weapon) = default;
        ground.Battle.Wait(world.Has<ShootSectorData>(weapon) ? FanSwingSeconds : 0.2);
        ground.FireKey.Press();
        ground.Battle.RunUntil(() =>
        {
            // The request is set again at each check of the condition, so the ability weapon goes
            // on firing until the loop ends.
            if (world.Has<AbilityWeaponData>(weapon))
                world.Get<AbilityWeaponData>(weapon).Fire = true;
            return world.Get<WeaponMagasinData>(weapon).CurrentMagasin == 0 || !world.IsLiving(ground.Target);
        }, limitSeconds: 25);
        ground.FireKey.Release();
    }

    /// <summary>Holds the ship where a bomber would fly, with the weapon in its middle.</summary>
    static void LiftOverEnemy(ProvingGround ground)
    {
        var world = ground.World;
        var ship = ground.Battle.OwnShip;
        // Without gravity the ship stays 20 above the enemy while the bombs are dropped.
        world.Get<BodyData>(ship) = world.Get<BodyData>(ship) with { GravityFactor = 0 };
        world.Get<TransformData>(ship).Position = world.PositionOf(ground.Enemy) + Vectors.Up * 20;
        world.Get<TransformData>(ground.Weapon).Position = Vector3.Zero;
    }

    /// <summary>
    /// Most weapons fire from the middle of their range, but no farther than the ships see: 20 to
    /// 100 gives 60, while 100 to 500 gives 300 and is cut to 170.
    /// </summary>
    static float DistanceFor(WeaponItem weapon) => weapon.Mechanism.Type switch
    {
        WeaponKind.NavalMine => 14,
        WeaponKind.UnguidedTorpedoLauncher => 2 * weapon.Stats.MinRange,
        _ => MathF.Min((weapon.Stats.MinRange + weapon.Stats.MaxRange) / 2, ProvingGround.Visibility),
    };

    /// <summary>
    /// The target types are flags, so one weapon can be in several lists.
    /// </summary>
    static bool IsFor(WeaponItem weapon, FocusTargetType kind) => weapon.Stats.FocusTargetType.HasFlag(kind);

    static bool Fires(WeaponItem weapon) => weapon.Mechanism.Projectile is not null;

    static WeaponItem Item(string id) => (WeaponItem)ItemCatalogue.Shipped.Find(id)!;

    static TheoryData<string> Weapons(Func<WeaponItem, bool> fits) =>
        [.. ItemCatalogue.Shipped.All<WeaponItem>().Where(fits).Select(weapon => weapon.Id)];
}
