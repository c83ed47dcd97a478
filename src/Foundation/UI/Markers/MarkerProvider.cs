namespace Quill.UI.Markers;

/// <summary>A kind of marker; a canvas shows those of the layers in its mask.</summary>
public readonly record struct MarkerLayer(string Id);

public sealed class MarkerLayerMask(params MarkerLayer[] mask)
{
    public bool Contains(string layerId) => mask.Contains(new MarkerLayer(layerId));
}

/// <summary>The content of a widget.</summary>
public class MarkerData
{
    /// <summary>Determines the widget's position: a point in the world, or a position on the radar.</summary>
    public Vector3 WorldPosition { get; set; }
}

/// <summary>Placed on an object to be marked, provides the content of its marker and knows whether it is shown.</summary>
public abstract class MarkerProvider : Component
{
    MarkerService? _Service;

    public event Action<MarkerProvider>? OnVisibilityChanged;

    internal event Action<MarkerProvider>? Gone;

    public MarkerLayer Layer { get; set; }

    public bool Visible
    {
        get;
        protected set
        {
            if (field == value)
                return;
            field = value;
            OnVisibilityChanged?.Invoke(this);
        }
    }

    /// <summary>The class of the widget that shows it.</summary>
    public abstract Type RequiredMarkerType { get; }

    public abstract MarkerData GetMarkerData();

    public virtual void UpdateProvider() => Visible = GetVisibility();

    protected abstract bool GetVisibility();

    protected override void OnEnabled() => (_Service ??= ContainerHolder.Container.Resolve<MarkerService>())?.RegisterProvider(this);

    protected override void OnDisabled()
    {
        _Service?.UnregisterProvider(this);
        Visible = false;
    }

    protected override void OnDestroyed() => Gone?.Invoke(this);
}

/// <summary>A provider that reuses one data object for its whole life.</summary>
public abstract class MarkerProvider<TWidget, TData> : MarkerProvider where TWidget : MarkerWidget where TData : MarkerData, new()
{
    public override Type RequiredMarkerType => typeof(TWidget);

    protected TData Data { get; } = new();

    public override MarkerData GetMarkerData()
    {
        RefreshData(Data);
        return Data;
    }

    protected virtual void RefreshData(TData data) => data.WorldPosition = Transform.Position;
}
