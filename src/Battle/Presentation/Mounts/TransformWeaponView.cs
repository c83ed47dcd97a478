/*
 * Places a weapon in one of two ways. Without a living bone, the entity's transform data is
 * applied, tilted with the carrier's wounds view if there is one. With a bone, that data is
 * ignored and the bone's pose is copied in the late update instead. The bone is looked up at
 * initialization, or again once the owning pawn signals that its bones are registered.
 */
using System.Diagnostics.CodeAnalysis;
using Quill.EcsView;
using Quill.Signals;
using Quill.Toolbox;
using Zeph.Core;
using Zeph.EcsView;
using Zeph.Lifecycle;
using Zeph.Presentation.Ships;

namespace Zeph.Presentation.Mounts;

/// <summary>Keeps a weapon where its entity is, or on a bone of its pawn's model when it names one.</summary>
public sealed class TransformWeaponView : TransformView
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ECSViewService _EcsViewService = null!;
    [Dependency] readonly VantorEventProvider? _VantorEventProvider;

    string? _BoneId;
    uint _OwnerPawnGameId;
    Entity _OwnerPawnEntity;
    Transform? _BoneTransform;
    WoundsView? _Ship;

    public override void InitializeView(World world, Entity entity)
    {
        ContainerHolder.Container.Inject(this);
        base.InitializeView(world, entity);
        _Ship = _EcsViewService.GetEntityView(world.CarrierOf(entity))?.Object.Get<WoundsView>();
        _BoneId = world.TryGet(entity, out BoneOnViewData onBone) ? onBone.BoneId : null;
        if (string.IsNullOrEmpty(_BoneId) || !world.TryGet(entity, out OwnerData owner))
            return;

        // A built-in model belongs to the pawn itself, an equipped weapon to one of its groups.
        _OwnerPawnEntity = world.Has<View>(owner.Entity) ? owner.Entity : world.CarrierOf(entity);
        // Kept to recognise the pawn's signal, which carries a game id and not an entity.
        _OwnerPawnGameId = world.TryGet(_OwnerPawnEntity, out GameEntityId id) ? id.Id : 0;
        if (TryGetBone(out var bone))
            SetBone(bone);
        else
            _SignalBus.Subscribe<RegisterBonesSignal>(OnRegisterBones, this);
    }

    public override void UpdateWithData(TransformViewData data)
    {
        // A bone that has been destroyed counts as none, so the weapon falls back to its entity's
        // position.
        if (!_BoneTransform.IsAlive())
            base.UpdateWithData(_Ship?.WithTilt(data) ?? data);
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _SignalBus.UnSubscribeFromAll(this);
        _VantorEventProvider?.OnLateUpdate -= UpdateForBoneTransform;
        _BoneTransform = null;
        _Ship = null;
    }

    bool TryGetBone([NotNullWhen(true)] out Transform? bone)
    {
        var bones = _EcsViewService.GetEntityView(_OwnerPawnEntity)?.Object.Find<BonesView>(Scope.Descendants, inactiveToo: true);
        bone = bones?.Bones.GetValueOrDefault(_BoneId!);
        return bone is not null;
    }

    void SetBone(Transform bone)
    {
        _BoneTransform = bone;
        // Removing the handler before adding it keeps a single subscription, however often a bone
        // is set.
        _VantorEventProvider?.OnLateUpdate -= UpdateForBoneTransform;
        _VantorEventProvider?.OnLateUpdate += UpdateForBoneTransform;
    }

    void OnRegisterBones(RegisterBonesSignal signal)
    {
        if (signal.GameId != _OwnerPawnGameId)
            return;
        // The first signal from the pawn ends the wait, even if its model lacks the bone; the
        // weapon then stays with its entity.
        _SignalBus.UnSubscribe<RegisterBonesSignal>(this);
        if (TryGetBone(out var bone))
            SetBone(bone);
    }

    void UpdateForBoneTransform()
    {
        // Runs from the late update, so that the pose is taken after the bone has moved in the
        // frame's ordinary updates.
        if (_BoneTransform.IsAlive())
            Transform.SetPose(_BoneTransform.Position, _BoneTransform.Rotation);
    }
}
