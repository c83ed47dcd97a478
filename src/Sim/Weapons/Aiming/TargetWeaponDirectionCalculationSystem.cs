using Zeph.Projectiles.Ballistic;

namespace Zeph.Weapons.Aiming;

/// <summary>Works out where barrels must point: along the flat arc of a shell or the high one of a mortar, or straight at the point for all else.</summary>
public sealed class TargetWeaponDirectionCalculationSystem : EntitySystem
{
    /// <summary>Metres within which the muzzle would chase a point round itself, so that the arc starts at the gun's foot.</summary>
    const float TooNearToMuzzle = 2;

    /// <summary>Metres above a point out of reach at which a gun aims.</summary>
    const float OutOfReachLift = 100;

    static readonly Query _Weapons = Query.All<TargetWeaponDirectionData, TargetData, ShootPivotElement, OwnerData>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Weapons))
        {
            if (!World.IsDue(World.CarrierOf(weapon)))
                continue;

            var aim = World.Get<TargetData>(weapon);
            if (!aim.HasPosition || World.Buffer<ShootPivotElement>(weapon) is not [var firstMuzzle, ..])
                continue;

            var muzzle = World.PositionOf(firstMuzzle.Entity);
            var direction = World.Has<BallisticTag>(weapon)
                ? AlongArc(weapon, muzzle, aim.TargetPosition)
                : (aim.TargetPosition - muzzle).Normalized();
            if (direction.IsFinite() && direction != Vector3.Zero)
                World.Get<TargetWeaponDirectionData>(weapon).Direction = direction;
        }
    }

    Vector3 AlongArc(Entity gun, Vector3 muzzle, Vector3 point)
    {
        var origin = Vector3.Distance(muzzle, point) > TooNearToMuzzle ? muzzle : World.PositionOf(gun);
        var shell = World.Get<FiredProjectileData>(gun).ProjectileEntity;
        float gravity = -World.Bodies.Gravity.Y * (World.TryGet(shell, out CannonGravityFactor share) ? share.Value : 1);
        float speed = World.ProjectileSpeedOf(gun);
        if (World.Has<MortarTag>(gun))
            return Lob.DirectionOf(point - origin, speed, gravity);
        return BallisticTrajectory.solve_ballistic_arc(origin, speed, point, gravity, out var flat, out _) > 0
            ? flat
            : (point + Vectors.Up * OutOfReachLift - origin).Normalized();
    }
}
