namespace Zeph.Weapons.Aiming;

/// <summary>An automatic turret holds its fire until it bears on its point, even if its joints do not require that.</summary>
public sealed class CheckAutoTurretAimSystem : EntitySystem
{
    /// <summary>Degrees by which the barrels may differ from the angle that the other players receive.</summary>
    const float PublishedTolerance = 0.0025f;

    static readonly Query _Automatic = Query.All<AutoAimWeaponTag, AimData, OwnerData, LocalTag>();
    static readonly Query _Turning = _Automatic.And<RotationData, TargetData, WorldMatrix>();
    static readonly Query _Elevating = _Automatic.And<ElevationData, RotationBufferData>();

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each(_Turning))
        {
            var aim = World.Get<TargetData>(turret);
            float distance = Vector3.Distance(World.PositionOf(turret), aim.TargetPosition);
            World.Get<AimData>(turret).Aimed &= aim.HasPosition && World.Get<RotationData>(turret).IsOnBearing(distance);
        }

        foreach (var turret in World.Each(_Elevating))
        {
            float unpublished = World.Get<RotationBufferData>(turret).X - World.Get<ElevationData>(turret).CurrentAngle;
            World.Get<AimData>(turret).Aimed &= MathF.Abs(unpublished) < PublishedTolerance;
        }
    }
}
