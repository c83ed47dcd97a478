namespace Zeph.Weapons.Aiming;

/// <summary>Raises and lowers the barrels of own turrets. Barrels that stand at their limit count as aimed.</summary>
public sealed class ElevationSystem : EntitySystem
{
    /// <summary>With more degrees than this still to turn, the barrels go to their travelling height.</summary>
    const float SlewingAngle = 80;

    const float TravelElevation = 5;
    const float AimedTolerance = 0.5f;

    static readonly Query _Turrets = Query.All<ElevationData, TargetWeaponDirectionData, ShootPivotElement, AimData>()
        .And<RotationBufferData, WorldMatrix, OwnerData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each(_Turrets))
        {
            if (World.Buffer<ShootPivotElement>(turret).IsEmpty)
                continue;

            ref var elevation = ref World.Get<ElevationData>(turret);
            float goal = -Maths.Clamp(WantedElevation(turret), elevation.MinAngle, elevation.MaxAngle);
            World.Elevate(ref elevation, Maths.MoveTowards(elevation.CurrentAngle, goal, elevation.ElevationSpeed * DeltaTime));
            World.Get<RotationBufferData>(turret).X = elevation.CurrentAngle;
            if (elevation.CheckAimed && MathF.Abs(goal - elevation.CurrentAngle) >= AimedTolerance)
                World.Get<AimData>(turret).Aimed = false;
        }
    }

    /// <summary>Degrees above the deck, which rolls with the ship.</summary>
    float WantedElevation(Entity turret)
    {
        if (World.TryGet(turret, out RotationData traverse)
            && MathF.Abs(Maths.DeltaAngle(traverse.CurrentRotationAngle, traverse.AimRotationAngle)) > SlewingAngle)
            return TravelElevation;

        var direction = World.Get<TargetWeaponDirectionData>(turret).Direction.Normalized();
        float sine = Vector3.Dot(direction, World.Get<WorldMatrix>(turret).Up.Normalized());
        return MathF.Asin(Maths.Clamp(sine, -1, 1)) * Maths.ToDegrees;
    }
}
