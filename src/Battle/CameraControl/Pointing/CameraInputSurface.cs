namespace Zeph.CameraControl;

/// <summary>The free part of the screen. It holds the first two pointers that go down on it.</summary>
public abstract class CameraInputSurface : Widget, IPressHandler, ISceneSetting
{
    readonly List<PointerEvent> _Pointers = [];

    protected IReadOnlyList<PointerEvent> Pointers => _Pointers;

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_Pointers.Count >= 2 || _Pointers.Exists(held => held.Id == pointer.Id))
            return;
        _Pointers.Add(pointer);
        OnPointersChanged();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (_Pointers.RemoveAll(held => held.Id == pointer.Id) > 0)
            OnPointersChanged();
    }

    /// <summary>Forgets the pointers that are held.</summary>
    public virtual void ClearInput()
    {
        _Pointers.Clear();
        OnPointersChanged();
    }

    protected abstract void OnPointersChanged();

    protected override void OnCreated() => RectTransform.CatchesPointer = true;

    protected override void OnDisabled() => ClearInput();

    protected override void OnFocus(bool focused)
    {
        if (!focused)
            ClearInput();
    }
}
