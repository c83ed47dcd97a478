namespace Zeph.Tutorials;

/// <summary>
/// A lesson's hold on one element of the battle's screen. It works through its own group and leaves the object switched on, since the
/// element's service switches the object for other reasons.
/// </summary>
sealed class HudGate : Widget
{
    const float LockedOpacity = 0.5f;

    CanvasGroup _Group = null!;

    public bool IsShown { get; set => Change(ref field, value); } = true;

    /// <summary>When off, the element is dimmed and ignores input.</summary>
    public bool IsUsable { get; set => Change(ref field, value); } = true;

    /// <summary>When off, the element ignores the pointer, but is as bright as ever.</summary>
    public bool TakesOrders { get; set => Change(ref field, value); } = true;

    float Opacity => (IsShown, IsUsable) switch
    {
        (false, _) => 0,
        (true, false) => LockedOpacity,
        (true, true) => 1,
    };

    public static HudGate Of(IElement element) =>
        element.RectTransform.Object.Get<HudGate>() ?? element.Add(new HudGate { _Group = element.Add(new CanvasGroup()) });

    protected override void OnEnabled() => _Group.Alpha = Opacity;

    protected override void OnFrame() => _Group.Alpha = Maths.MoveTowards(_Group.Alpha, Opacity, FrameSeconds / Motion.Screen);

    void Change(ref bool state, bool value)
    {
        state = value;
        _Group.Interactable = IsShown && IsUsable;
        _Group.BlocksPointer = _Group.Interactable && TakesOrders;
        if (!_Group.BlocksPointer)
            Layer.Pointers.Release(Object);
    }
}
