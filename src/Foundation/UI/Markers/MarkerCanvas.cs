/*
 * Turns visible providers into widgets on this canvas. MarkerService offers each provider to
 * TryRegisterProvider, which keeps those of a matching layer and listens to their visibility. When
 * one becomes visible, a widget of its required type is taken from that type's pool or created,
 * and then follows the provider by itself. Hiding is the widget's own work; it comes back through
 * OnHideComplete.
 */
using Vantor.Interface;

namespace Quill.UI.Markers;

/// <summary>Shows a widget for each visible provider of its layers, and keeps unused widgets for later ones.</summary>
public class MarkerCanvas : Widget
{
    [Dependency] readonly MarkerService? _MarkerService;

    readonly HashSet<MarkerProvider> _Providers = [];
    readonly Dictionary<Type, Stack<MarkerWidget>> _Pools = [];

    public required MarkerLayerMask LayerMask { get; init; }

    /// <summary>Until this is true, the canvas accepts providers but shows nothing.</summary>
    public bool Initialized { get; private set; }

    public IReadOnlyCollection<MarkerProvider> Providers => _Providers;

    public void Initialize() => Initialized = true;

    public void TryRegisterProvider(MarkerProvider provider)
    {
        // Each time the canvas is enabled the service offers its providers again; Add returns
        // false for a known one, so its handlers are attached once.
        if (!CheckCompatibility(provider) || !_Providers.Add(provider))
            return;
        provider.OnVisibilityChanged += OnVisibilityChanged;
        provider.Gone += UnregisterProvider;
        // A provider that is already visible raises no event, so its state is checked here.
        OnVisibilityChanged(provider);
    }

    public void UnregisterProvider(MarkerProvider provider)
    {
        _Providers.Remove(provider);
        provider.OnVisibilityChanged -= OnVisibilityChanged;
        provider.Gone -= UnregisterProvider;
    }

    protected virtual bool CheckCompatibility(MarkerProvider provider) => LayerMask.Contains(provider.Layer.Id);

    protected override void OnFirstFrame()
    {
        ContainerHolder.Container.Inject(this);
        _MarkerService?.RegisterCanvas(this);
    }

    /// <summary>
    /// Before the first frame has injected the service this does nothing, and OnFirstFrame
    /// registers the canvas instead.
    /// </summary>
    protected override void OnEnabled() => _MarkerService?.RegisterCanvas(this);

    protected override void OnDisabled() => _MarkerService?.UnregisterCanvas(this);

    /// <summary>
    /// Works on a copy, because UnregisterProvider removes from the set that would otherwise be
    /// enumerated.
    /// </summary>
    protected override void OnDestroyed() => _Providers.ToList().ForEach(UnregisterProvider);

    void OnVisibilityChanged(MarkerProvider provider)
    {
        if (!Initialized || !provider.Visible)
            return;
        if (!_Pools.TryGetValue(provider.RequiredMarkerType, out var pool))
            _Pools[provider.RequiredMarkerType] = pool = [];
        if (!pool.TryPop(out var widget))
        {
            widget = _MarkerService!.CreateWidget(provider.RequiredMarkerType, Object);
            widget.OnHideComplete = pool.Push;
        }

        widget.Transform.LocalScale = Vector3.One;
        widget.AssignProvider(provider);
    }
}
