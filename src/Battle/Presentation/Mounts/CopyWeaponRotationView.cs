/*
 * Copies the world rotations of a weapon's yaw and elevation entities to the two root transforms
 * in each update. A missing group, component or root leaves the affected transform as it was.
 */
using Zeph.Weapons;

namespace Zeph.Presentation.Mounts;

/// <summary>Turns a vehicle's own turret like the first weapon of one of its groups.</summary>
public sealed class CopyWeaponRotationView : ViewPart
{
    public int _TargetGroup;

    public (Transform? Rotation, Transform? Elevation) Roots { get; set; }

    public override void UpdateView(World world, Entity entity)
    {
        if (world.GroupOf(entity, _TargetGroup) is not { IsNull: false } group)
            return;

        var weapon = world.FirstWeaponOf(group);
        // Yaw goes first: turning a parent after its child would carry the child's world rotation
        // along.
        if (world.TryGet(weapon, out RotationData yaw) && world.TryGet(yaw.RotationRoot, out WorldMatrix turned))
            Roots.Rotation.IfAlive()?.Rotation = turned.Rotation;
        if (world.TryGet(weapon, out ElevationData pitch) && world.TryGet(pitch.ElevationRoot, out WorldMatrix raised))
            Roots.Elevation.IfAlive()?.Rotation = raised.Rotation;
    }
}
