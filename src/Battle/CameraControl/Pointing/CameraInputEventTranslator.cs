namespace Zeph.CameraControl;

/// <summary>Lets a drag that begins on its element, such as the fire button, turn the camera too.</summary>
public sealed class CameraInputEventTranslator : Component, IDragHandler
{
    [Dependency] readonly OnScreenDragInput? _ScreenDragInput;

    public void OnDragBegin(PointerEvent pointer) => _ScreenDragInput?.OnPointerDown(pointer);

    public void OnDragEnd(PointerEvent pointer) => _ScreenDragInput?.OnPointerUp(pointer);

    protected override void OnFirstFrame() => ContainerHolder.Container.Inject(this);
}
