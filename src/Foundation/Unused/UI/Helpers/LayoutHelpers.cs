using Vantor.Interface;

namespace Quill.UI.Helpers;

/// <summary>Reports changes of its rectangle while it is enabled.</summary>
[UnusedByGame]
public sealed class UICallbacks : Widget
{
    public event Action? OnRectTransformDimensionsChangeEvent, OnTransformParentChangedEvent;

    protected override void OnEnabled()
    {
        RectTransform.SizeChanged += RaiseSizeChanged;
        RectTransform.ParentChanged += RaiseParentChanged;
    }

    protected override void OnDisabled()
    {
        RectTransform.SizeChanged -= RaiseSizeChanged;
        RectTransform.ParentChanged -= RaiseParentChanged;
    }

    void RaiseSizeChanged() => OnRectTransformDimensionsChangeEvent.RaiseEach();

    void RaiseParentChanged() => OnTransformParentChangedEvent.RaiseEach();
}

/// <summary>For widgets that must know their size in their first frame.</summary>
[UnusedByGame]
public sealed class ForceUpdateLayoutComponent : Widget
{
    protected override void OnFirstFrame() => RectTransform.RebuildLayoutNow();
}

/// <summary>Placed on a root canvas, moves screens that were built side by side back to the middle.</summary>
[UnusedByGame]
public sealed class UIRootCanvas : Widget
{
    public Canvas Canvas => Object.Require<Canvas>();
    public bool ResetChildPositions { get; init; } = true;

    protected override void OnCreated()
    {
        if (!ResetChildPositions)
            return;
        foreach (var child in Object.Children)
            (child.Transform as RectTransform)?.AnchoredPosition = Vector2.Zero;
    }
}

/// <summary>Keeps its object at the position of another.</summary>
[UnusedByGame]
public sealed class Anchor2d : Component
{
    public required RectTransform Target { get; set; }

    protected override void OnLateFrame() => Transform.Position = Target.Position;
}

/// <summary>Keeps each child on the slot of the same number.</summary>
[UnusedByGame]
public sealed class SlotItemAligner : Component
{
    IReadOnlyList<RectTransform> _OverridenSlots = [];

    public required IReadOnlyList<RectTransform> Slots { get; init; }
    public bool SetSize { get; init; }

    /// <summary>An empty list restores the original slots.</summary>
    public void OverrideSlots(IReadOnlyList<RectTransform> slots)
    {
        _OverridenSlots = slots;
        Align();
    }

    public void Align()
    {
        var slots = _OverridenSlots.Count > 0 ? _OverridenSlots : Slots;
        for (int i = 0; i < Math.Min(slots.Count, Object.Children.Count); i++)
        {
            var child = Object.Children[i].Transform;
            child.SetPose(slots[i].Position, slots[i].Rotation);
            if (SetSize)
                (child as RectTransform)?.SizeDelta = slots[i].Size;
        }
    }

    protected override void OnFrame() => Align();

    protected override void OnLateFrame() => Align();
}
