/*
 * Translates the selected weapon group into a slot number for the model's animator, or NoSlot when
 * the group is unavailable or has no slot. Each update finds the group's entity if needed, checks
 * its availability, and writes the parameter only on a change. ControlSurfaces reads that
 * parameter and opens the hatches for any value but NoSlot.
 */
using Vantor.Animation;
using Zeph.Contexts;
using Zeph.Weapons;

namespace Zeph.Presentation.Animators;

/// <summary>The slot of a model that shows a weapon group.</summary>
public sealed record WeaponSlotState(int WeaponGroupId, int SlotIndex);

/// <summary>Tells a model which of its hatches belongs to the selected weapon group.</summary>
public sealed class WeaponAnimationView : AnimationView
{
    public const string ActiveSlotIndex = nameof(ActiveSlotIndex);

    public const int NoSlot = -1;

    public List<WeaponSlotState> WeaponSlotStates = [];

    [Dependency] readonly GameContextInfoService _GameContextInfoService = null!;

    readonly Dictionary<int, int> _WeaponGroupToSlot = [];
    Entity _CurrentWeaponGroup;
    int _LastWeaponGroup;
    /// <summary>
    /// The slot last written; null means that this animator has been given none yet.
    /// </summary>
    int? _CurrentAnimatorIndex;

    public override void RegisterAnimator(Animator animator)
    {
        base.RegisterAnimator(animator);
        // A new animator has not received the slot, so forgetting it forces a write at the next
        // update.
        _CurrentAnimatorIndex = null;
    }

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _CurrentWeaponGroup = default;
        _LastWeaponGroup = -1;
        _CurrentAnimatorIndex = null;
        foreach (var state in WeaponSlotStates)
            _WeaponGroupToSlot[state.WeaponGroupId] = state.SlotIndex;
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (Animator is not { } animator || !world.TryGet(entity, out SelectedWeaponGroupData selected))
            return;
        if (selected.Id != _LastWeaponGroup || !world.Exists(_CurrentWeaponGroup))
            FindGroup(world, entity, selected.Id);

        // In the menu the group's own availability is not asked for, and a missing group entity
        // does not matter.
        bool isAvailable = _GameContextInfoService.CurrentContext == GameContextType.Menu
            || (world.TryGet(_CurrentWeaponGroup, out WeaponGroupData group) && group.Available);
        int slot = isAvailable ? _WeaponGroupToSlot.GetValueOrDefault(selected.Id, NoSlot) : NoSlot;
        if (slot != _CurrentAnimatorIndex)
            animator.SetInt(ActiveSlotIndex, slot);
        _CurrentAnimatorIndex = slot;
    }

    void FindGroup(World world, Entity pawn, int id)
    {
        // When no group matches, both fields stay as they were, so the search is repeated at the
        // next update.
        foreach (var group in world.Buffer<SocketGroupElementData>(pawn))
        {
            if (!world.TryGet(group.Entity, out SocketGroupId groupId) || groupId.Id != id)
                continue;
            _CurrentWeaponGroup = group.Entity;
            _LastWeaponGroup = id;
        }
    }
}
