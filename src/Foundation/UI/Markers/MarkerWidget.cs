using Vantor.Drawing;
using Vantor.Interface;

namespace Quill.UI.Markers;

/// <summary>A pooled element that follows its provider's data, after the camera has moved.</summary>
[ExecutionOrder(100)]
public abstract class MarkerWidget : Widget
{
    MarkerProvider? _Provider;
    MarkerData? _LastData;

    public bool Visible { get; private set; }

    /// <summary>Set by the canvas, which reuses the widget.</summary>
    public Action<MarkerWidget>? OnHideComplete { get; set; }

    /// <summary>If null, the widget appears and disappears at once.</summary>
    protected virtual MarkerWidgetAnimationProcessor? AnimationProcessor => null;

    public void AssignProvider(MarkerProvider provider)
    {
        Unsubscribe();
        _Provider = provider;
        provider.OnVisibilityChanged += OnVisibilityChanged;
        Show();
    }

    public void Show()
    {
        if (Visible)
            return;
        Object.Active = true;
        Visible = true;
        AnimationProcessor?.Show();
        OnLateFrame();
    }

    public void Hide()
    {
        if (!Visible)
            return;
        Visible = false;
        if (AnimationProcessor is { } animation)
            animation.Hide();
        else
            FinalizeHide();
    }

    public void FinalizeHide()
    {
        Object.Active = false;
        OnHideComplete?.Invoke(this);
    }

    protected override void OnLateFrame()
    {
        if (_Provider.IsAlive())
            _LastData = _Provider.GetMarkerData();
        else
            Hide();
        if (_LastData is not null)
            UpdateMarker(_LastData);
    }

    protected override void OnDestroyed() => Unsubscribe();

    protected virtual void UpdateMarker(MarkerData data) => Transform.LocalPosition = new Vector3(TransformPosition(data.WorldPosition), 0);

    /// <summary>
    /// Relative to the middle of the parent. A point behind the camera would be mirrored, so its provider must hide the marker.
    /// </summary>
    protected virtual Vector2 TransformPosition(Vector3 position)
    {
        if (Camera.Main is not { } camera || Transform.Parent is not RectTransform parent)
            return Vector2.Zero;
        var viewport = camera.WorldToViewport(position);
        return new Vector2(viewport.X - 0.5f, viewport.Y - 0.5f) * parent.Size;
    }

    void OnVisibilityChanged(MarkerProvider provider)
    {
        if (provider.Visible)
            return;
        Unsubscribe();
        Hide();
    }

    void Unsubscribe() => _Provider?.OnVisibilityChanged -= OnVisibilityChanged;
}

/// <summary>A widget that shows one kind of data.</summary>
public abstract class MarkerWidget<TData> : MarkerWidget where TData : MarkerData
{
    protected override void UpdateMarker(MarkerData data)
    {
        base.UpdateMarker(data);
        if (data is TData own)
            HandleData(own);
        else
            Log.Once(LogLevel.Error, $"Widget {GetType().Name} can not handle passed data of type: {data.GetType().Name}");
    }

    protected abstract void HandleData(TData data);
}
