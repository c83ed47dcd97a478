/*
 * Stores the angle from which TurretDispersionBufferUpdateSystem measures a turn; if it ran after
 * the turret had moved, that turn would add no heat.
 */
namespace Zeph.Weapons.Aiming;

/// <summary>Records each turret's angle before it turns.</summary>
public sealed class TurretDispersionInputSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var turret in World.Each<RotationDispersionData, RotationData>())
            World.Get<RotationDispersionData>(turret).PreviousRotationAngle = World.Get<RotationData>(turret).CurrentRotationAngle;
    }
}
