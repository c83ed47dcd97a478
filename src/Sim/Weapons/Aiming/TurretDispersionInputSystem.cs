namespace Zeph.Weapons.Aiming;

/// <summary>Notes where each own turret stands before it turns.</summary>
public sealed class TurretDispersionInputSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var turret in World.Each<RotationDispersionData, RotationData, LocalTag>())
            World.Get<RotationDispersionData>(turret).PreviousRotationAngle = World.Get<RotationData>(turret).CurrentRotationAngle;
    }
}
