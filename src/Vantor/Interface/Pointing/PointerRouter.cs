using Vantor.Controls;

namespace Vantor.Interface;

/// <summary>Turns what pointers do into events for the rectangles under them.</summary>
public sealed class PointerRouter
{
    const float DragThresholdPixels = 8;
    const double DoublePressSeconds = 0.4, FramesToSecondPress = 2.5, FramesToThirdPress = 4.5;

    readonly InterfaceLayer _Layer;
    readonly List<PointerEvent> _Down = [];
    readonly List<SceneObject> _Hovered = [];
    (double Time, Vector2 Position, int Count, SceneObject? Owner) _LastPress;

    internal PointerRouter(InterfaceLayer layer) => _Layer = layer;

    /// <summary>What the mouse is over, if anything catches it.</summary>
    public RectTransform? Hovered { get; private set; }

    /// <summary>Releases a pointer as if it had gone up, without a click. The rest of its press is ignored.</summary>
    public void Release(int id) => End(Find(id), clicks: false);

    /// <summary>Releases every pointer that an object, or anything below it, holds.</summary>
    public void Release(SceneObject holder)
    {
        foreach (var pointer in _Down.FindAll(pointer => pointer.Pressed?.Object.IsWithin(holder) == true))
            End(pointer, clicks: false);
    }

    public void ReleaseAll()
    {
        while (_Down.Count > 0)
            End(_Down[^1], clicks: false);
    }

    internal void Press(int id, Vector2 position)
    {
        Release(id);
        var hit = _Layer.HitAt(position);
        var control = Handlers.First<Selectable>(Handlers.Nearest<Selectable>(hit));
        if (control is not null && id is (int)MouseButton.Right or (int)MouseButton.Middle)
            return;

        double now = Clock.Current.RealTime;

        // Each press and release takes a frame to itself, so with slow frames a quick second press arrives two frames later.
        double longestPause = Math.Max(DoublePressSeconds, FramesToSecondPress * Clock.Current.RealDeltaTime);
        double pause = Vector2.Distance(position, _LastPress.Position) < DragThresholdPixels ? now - _LastPress.Time : double.MaxValue;
        var owner = Handlers.Nearest<IPressHandler>(hit);

        // A hasty click is meant for what was there at the first one, not for what has replaced it since, so it is ignored. A player who
        // keeps clicking gets through in the end.
        bool isHasty = pause < Math.Max(DoublePressSeconds, FramesToThirdPress * Clock.Current.RealDeltaTime);
        if (isHasty && _LastPress.Owner is not null && _LastPress.Owner != owner)
            return;

        _LastPress = (now, position, pause < longestPause ? _LastPress.Count + 1 : 1, owner);
        var pointer = new PointerEvent(id)
        {
            Position = position,
            PressPosition = position,
            PressCount = _LastPress.Count,
            Pressed = hit,
            PressOwner = owner,
            DragOwner = Handlers.Nearest<IDragHandler>(hit),
        };
        _Down.Add(pointer);
        _Layer.Focus.FollowPointer(control);
        Handlers.Send(pointer.PressOwner, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.OnPointerDown(pointer));
        Handlers.Send(pointer.DragOwner, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDragPossible(pointer));
    }

    internal void Move(int id, Vector2 position)
    {
        if (Find(id) is not { } pointer || pointer.Position == position)
            return;

        pointer.Position = position;
        if (!pointer.IsDragging && Handlers.First<IDragHandler>(pointer.DragOwner) is { } dragged
            && (!dragged.WaitsForThreshold || Vector2.Distance(position, pointer.PressPosition) >= DragThresholdPixels))
            BeginDrag(pointer);
        if (pointer.IsDragging)
            Handlers.Send(pointer.DragOwner, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDrag(pointer));
    }

    internal void Lift(int id) => End(Find(id), clicks: true);

    internal void TurnWheel(Vector2 position, float notches) => Handlers.Send(
        Handlers.Nearest<IWheelHandler>(_Layer.HitAt(position)), new PointerEvent(0) { Position = position, Wheel = notches },
        static (IWheelHandler handler, PointerEvent pointer) => handler.OnWheel(pointer));

    /// <param name="position">Null while there is no mouse.</param>
    internal void Hover(Vector2? position)
    {
        var hit = position is { } pixel ? _Layer.HitAt(pixel) : null;
        if (hit == Hovered)
            return;

        Hovered = hit;
        for (int i = _Hovered.Count - 1; i >= 0; i--)
        {
            var left = _Hovered[i];
            if (hit is not null && left.IsAlive() && hit.Object.IsWithin(left))
                continue;

            _Hovered.RemoveAt(i);
            Handlers.Send(left, false, static (IHoverHandler handler, bool inside) => handler.OnHover(inside));
        }

        for (Transform? entered = hit; entered is not null && !_Hovered.Contains(entered.Object); entered = entered.Parent)
        {
            _Hovered.Add(entered.Object);
            Handlers.Send(entered.Object, true, static (IHoverHandler handler, bool inside) => handler.OnHover(inside));
        }
    }

    /// <summary>A control that vanishes while it is held must not stay held.</summary>
    internal void ReleaseVanished()
    {
        int remaining = _Down.Count;
        while (remaining > 0)
        {
            remaining--;
            var pointer = _Down[remaining];
            var holder = pointer.IsDragging ? pointer.DragOwner : pointer.PressOwner;
            if (holder is null || (holder.IsAlive() && holder.ActiveInHierarchy))
                continue;

            // What handles the release may release other pointers too.
            End(pointer, clicks: false);
            remaining = Math.Min(remaining, _Down.Count);
        }
    }

    PointerEvent? Find(int id)
    {
        foreach (var pointer in _Down)
        {
            if (pointer.Id == id)
                return pointer;
        }

        return null;
    }

    /// <summary>A list that begins to scroll takes the pointer away from the button on which it went down.</summary>
    static void BeginDrag(PointerEvent pointer)
    {
        pointer.IsDragging = true;
        if (pointer.PressOwner != pointer.DragOwner)
            EndPress(pointer);
        Handlers.Send(pointer.DragOwner, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDragBegin(pointer));
    }

    static void EndPress(PointerEvent pointer)
    {
        var owner = pointer.PressOwner;
        pointer.PressOwner = null;
        Handlers.Send(owner, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.OnPointerUp(pointer));
    }

    void End(PointerEvent? pointer, bool clicks)
    {
        if (pointer is null || !_Down.Remove(pointer))
            return;

        var owner = pointer.PressOwner;
        EndPress(pointer);
        if (clicks && owner == Handlers.Nearest<IPressHandler>(_Layer.HitAt(pointer.Position)))
            Handlers.Send(owner, pointer, static (IPressHandler handler, PointerEvent pointer) => handler.OnClick(pointer));
        if (pointer.IsDragging)
            Handlers.Send(pointer.DragOwner, pointer, static (IDragHandler handler, PointerEvent pointer) => handler.OnDragEnd(pointer));
        pointer.IsDragging = false;
    }
}
