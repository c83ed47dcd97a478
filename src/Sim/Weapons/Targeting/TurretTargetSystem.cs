namespace Zeph.Weapons.Targeting;

/// <summary>
/// Turrets take their group's target, and its point as far as they reach. A volley that is still under way when another weapon is selected
/// ends where it began, since the sight now serves that weapon.
/// </summary>
public sealed class TurretTargetSystem : EntitySystem
{
    /// <summary>Metres by which a jet of flame is aimed high, so that it does not die in the water.</summary>
    const float FlameLift = 0.5f;

    static readonly Query _Turrets = Query.All<TurretTag, WeaponRangeData, OwnerData, TargetData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each(_Turrets))
        {
            if (EndsVolley(turret))
                continue;

            var group = World.OwnerOf(turret);
            var aim = World.Get<TargetData>(group);
            if (aim.HasPosition)
                aim.TargetPosition = PointFor(turret, World.PositionOf(group), aim.TargetPosition);
            World.Get<TargetData>(turret) = aim;
        }
    }

    bool EndsVolley(Entity turret) => World.Has<WeaponVolleyTag>(turret) && !World.IsEnabled<SelectedWeaponTag>(turret)
        && World.Get<ShootingStatusData>(turret).Fire;

    Vector3 PointFor(Entity turret, Vector3 origin, Vector3 wanted)
    {
        var point = origin + (wanted - origin).ClampLength(World.Get<WeaponRangeData>(turret).MaxRange);
        if (point.Y < 0 && World.Has<MortarTag>(turret))
            return point.WithY(0);
        return World.Has<FlamethrowerTag>(turret) ? point + Vectors.Up * FlameLift : point;
    }
}
