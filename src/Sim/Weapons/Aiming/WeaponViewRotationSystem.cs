/*
 * Reads the rotations from the transforms of the joints, not from the stored angles, so it must
 * run after the joints have moved to show this frame's pose.
 */
namespace Zeph.Weapons.Aiming;

/// <summary>Copies the angles of each weapon's joints to where its view looks for them.</summary>
public sealed class WeaponViewRotationSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each<WeaponViewRotationData, RotationData>())
            World.Get<WeaponViewRotationData>(weapon).Rotation = RotationOf(World.Get<RotationData>(weapon).RotationRoot);
        // A separate pass, so that a weapon with only one of the two joints is still served.
        foreach (var weapon in World.Each<WeaponViewRotationData, ElevationData>())
            World.Get<WeaponViewRotationData>(weapon).Elevation = RotationOf(World.Get<ElevationData>(weapon).ElevationRoot);
    }

    /// <summary>
    /// A joint without a transform gives the identity, which leaves that part of the view unturned.
    /// </summary>
    Quaternion RotationOf(Entity joint) => World.TryGet(joint, out TransformData pose) ? pose.Rotation : Quaternion.Identity;
}
