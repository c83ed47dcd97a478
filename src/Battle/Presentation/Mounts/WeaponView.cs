using Quill.EcsView;
using Zeph.Core;
using Zeph.Weapons;

namespace Zeph.Presentation.Mounts;

/// <summary>Turns and raises a weapon's model to match the joints of its entity.</summary>
public sealed class WeaponView : ViewPart
{
    public Transform? RotationRoot, ElevationRoot;

    [Dependency] readonly ECSViewService _ECSViewService = null!;

    bool _UpdateRotationRoot, _UpdateElevationRoot;

    public void RegisterWeaponRoots(Transform? rotationRoot, Transform? elevationRoot)
    {
        RotationRoot = rotationRoot;
        ElevationRoot = elevationRoot;
        if (!Owner.IsNull)
            UpdateStatus();
    }

    /// <summary>Attaches the view to its slot on the view of its owner.</summary>
    [UnusedByGame]
    public void Init(World world, Entity entity)
    {
        var owner = _ECSViewService.GetEntityView(world.Get<OwnerData>(entity).Entity);
        var slots = owner?.Object.Get<WeaponSlotsContainer>()?.Slots;
        if (slots?.ElementAtOrDefault(world.Get<WeaponPositionSlotData>(entity).SlotId) is not { } slot)
            return;
        Object.SetParent(slot.Object);
        Transform.LocalPosition = Vector3.Zero;
    }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        UpdateStatus();
    }

    public override void UpdateView(World world, Entity entity)
    {
        // A weapon created in this frame has no pose yet, and its model keeps its rest pose.
        world.TryGet(entity, out WeaponViewRotationData joints);
        if (_UpdateRotationRoot && joints.Rotation != default)
            RotationRoot!.LocalRotation = joints.Rotation;
        if (_UpdateElevationRoot && joints.Elevation != default)
            ElevationRoot!.LocalRotation = joints.Elevation;
    }

    void UpdateStatus()
    {
        _UpdateRotationRoot = RotationRoot.IsAlive() && World.TryGet(Owner, out RotationData yaw) && !yaw.RotationRoot.IsNull;
        _UpdateElevationRoot = ElevationRoot.IsAlive() && World.TryGet(Owner, out ElevationData pitch) && !pitch.ElevationRoot.IsNull;
    }
}
