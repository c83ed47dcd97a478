namespace Vantor.Interface;

/// <summary>Reports what pointers do on a rectangle, where a separate control is not needed.</summary>
public class PointerArea : Widget, IPressHandler, IDragHandler, IHoverHandler
{
    public event Action<PointerEvent>? Pressed;
    public event Action<PointerEvent>? Released;
    public event Action<PointerEvent>? Clicked;
    public event Action<PointerEvent>? Dragged;
    public event Action<bool>? HoverChanged;

    bool IDragHandler.WaitsForThreshold => false;

    void IPressHandler.OnPointerDown(PointerEvent pointer) => Pressed.RaiseEach(pointer);

    void IPressHandler.OnPointerUp(PointerEvent pointer) => Released.RaiseEach(pointer);

    void IPressHandler.OnClick(PointerEvent pointer) => Clicked.RaiseEach(pointer);

    void IDragHandler.OnDrag(PointerEvent pointer) => Dragged.RaiseEach(pointer);

    void IHoverHandler.OnHover(bool inside) => HoverChanged.RaiseEach(inside);

    protected override void OnCreated() => RectTransform.CatchesPointer = true;
}
