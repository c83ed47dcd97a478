namespace Vantor.Interface;

/// <summary>How far a control has eased into each of its states, 0 to 1.</summary>
/// <param name="On">Switched on, chosen, open or being edited.</param>
public readonly record struct ControlState(float Hover, float Press, float Focus, float Disabled, float On);

/// <summary>What all controls share: hover, press, focus and being disabled. How they look is up to <see cref="Look"/>.</summary>
public class Selectable : Widget, IPressHandler, IHoverHandler
{
    ControlState _State;
    int _Presses;
    bool _Hovered;
    bool _Stale = true;
    long _EnabledInFrame;

    public bool Interactable { get; set; } = true;

    /// <summary>Off for controls that keys and gamepad skip.</summary>
    public bool Navigable { get; set; } = true;

    /// <summary>Where the focus goes first on a new screen: the primary button.</summary>
    public bool TakesFirstFocus { get; set; }

    /// <summary>Whether the control's look shows the focus. Any other control gets a plain ring when keys first reach it.</summary>
    public bool MarksFocus { get; set; }

    /// <summary>Paints the control whenever its state has moved. Add to it to paint more.</summary>
    public Action<ControlState>? Look
    {
        get;
        set => (field, _Stale) = (value, true);
    }

    /// <summary>Whether the player can use the control: both it and the groups above it must allow that.</summary>
    public bool IsInteractable => Interactable && IsRunning && RectTransform.GroupsAllowInteraction;

    /// <summary>Usable, and nothing covers it: a shortcut may press it.</summary>
    public bool IsReachable => Layer.Focus.IsReachable(this);

    public bool IsSelected => Layer.Focus.Selected == this;

    public virtual bool IsPressed => _Presses > 0;

    internal virtual bool IsFocusStop => Navigable;

    protected virtual bool LooksOn => false;

    public void Select() => Layer.Focus.Select(this);

    public virtual void OnPointerDown(PointerEvent pointer) => _Presses++;

    public virtual void OnPointerUp(PointerEvent pointer) => _Presses = Math.Max(0, _Presses - 1);

    public virtual void OnClick(PointerEvent pointer)
    {
        if (IsInteractable)
            Layer.Use(this);
    }

    public virtual void OnHover(bool inside) => _Hovered = inside;

    /// <summary>A click, Enter or the gamepad's first button.</summary>
    public virtual void OnSubmit() { }

    /// <summary>Escape or the gamepad's second button; returns whether there was something to close.</summary>
    public virtual bool OnCancel() => false;

    /// <summary>An arrow key or the stick; returns whether the control used the step itself.</summary>
    public virtual bool OnMove(Vector2 direction) => false;

    internal void SetSelected(bool selected) => OnSelected(selected);

    /// <summary>Runs just before the layout, so that a control shows changes by code in the same frame.</summary>
    internal void Animate(float seconds)
    {
        bool usable = IsInteractable;
        if (App.Clock.Frame <= _EnabledInFrame)
            seconds = float.MaxValue;

        var state = new ControlState(
            Ease(_State.Hover, usable && _Hovered, Motion.Hover),
            Ease(_State.Press, usable && IsPressed, Motion.Press),
            Ease(_State.Focus, IsSelected && Layer.Focus.IsShown, Motion.Hover),
            Ease(_State.Disabled, !usable, Motion.Hover),
            Ease(_State.On, LooksOn, Motion.Toggle));
        if (state == _State && !_Stale)
            return;

        if (state.Focus > 0 && !MarksFocus)
            this.WithFocusRing(Object.Get<Shape>()?.Contour ?? Metrics.ButtonCorner);
        _State = state;
        _Stale = false;
        Look.RaiseEach(state with { On = Maths.SmoothStep(0, 1, state.On) });

        float Ease(float share, bool on, float duration) => Maths.MoveTowards(share, on ? 1 : 0, seconds / duration);
    }

    /// <summary>Makes the look be painted again although the state has not changed.</summary>
    protected void Repaint() => _Stale = true;

    protected virtual void OnSelected(bool selected) { }

    protected override void OnCreated() => RectTransform.CatchesPointer = true;

    protected override void OnEnabled()
    {
        Layer.Focus.Controls.Add(this);
        _EnabledInFrame = App.Clock.Frame;
    }

    protected override void OnDisabled()
    {
        Layer.Focus.Controls.Remove(this);
        _Presses = 0;
        _Hovered = false;
        if (IsSelected)
            Layer.Focus.Select(null);
    }
}
