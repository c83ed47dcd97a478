/*
 * Keeps the lists of active providers and canvases and links each newcomer to the other side, so
 * the order in which they register does not matter. Load must run before a widget is created,
 * because it fills the template cache that CreateWidget copies from. Providers are then asked
 * regularly whether they are visible, by a routine in Auto mode or by the caller of Update, and
 * their events make the canvases act.
 */
using System.Collections;
using Quill.Services;
using Quill.Toolbox;

namespace Quill.UI.Markers;

/// <summary>Brings providers and canvases together, knows the template of every kind of widget, and decides what is visible.</summary>
public sealed class MarkerService(UpdateMode mode = UpdateMode.Auto) : ILoadableService
{
    public const string Folder = "Prefabs/UI/Markers";

    const int ProvidersPerFrame = 50;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly Dictionary<Type, MarkerWidget> _MarkerCache = [];
    readonly List<MarkerProvider> _Providers = [];
    readonly List<MarkerCanvas> _Canvases = [];

    public void Load()
    {
        // Templates are keyed by their exact class; a second template of the same class makes Add
        // throw.
        foreach (var widget in Resources.LoadAll<MarkerWidget>(Folder))
            _MarkerCache.Add(widget.GetType(), widget);
        if (mode is UpdateMode.Auto)
            _VantorEventProvider.Start(UpdateProviders());
    }

    /// <summary>A canvas is registered only while it is running.</summary>
    public void RegisterCanvas(MarkerCanvas canvas)
    {
        if (_Canvases.Contains(canvas))
            return;
        _Canvases.Add(canvas);
        LinkProvidersToCanvas(canvas);
    }

    public void LinkProvidersToCanvas(MarkerCanvas canvas) => _Providers.ForEach(canvas.TryRegisterProvider);

    public void UnregisterCanvas(MarkerCanvas canvas) => _Canvases.Remove(canvas);

    public void RegisterProvider(MarkerProvider provider)
    {
        if (_Providers.Contains(provider))
            return;
        _Providers.Add(provider);
        foreach (var canvas in _Canvases)
            canvas.TryRegisterProvider(provider);
    }

    /// <summary>
    /// Canvases keep their link to the provider until it is destroyed, so one that is enabled again
    /// needs no new link.
    /// </summary>
    public void UnregisterProvider(MarkerProvider provider) => _Providers.Remove(provider);

    public void InitializeCanvases() => _Canvases.ForEach(canvas => canvas.Initialize());

    /// <summary>In manual mode, call this once a frame, after the camera has moved.</summary>
    public void Update()
    {
        // An index is used because an update may change the list, which would make a foreach
        // throw. Without a canvas there is nothing to update for.
        for (int i = 0; _Canvases.Count > 0 && i < _Providers.Count; i++)
            _Providers[i].UpdateProvider();
    }

    internal MarkerWidget CreateWidget(Type type, SceneObject parent) => _MarkerCache.TryGetValue(type, out var original)
        ? original.Instantiate(parent)
        : throw new KeyNotFoundException($"No template in '{Folder}' has a {type.Name}.");

    IEnumerator UpdateProviders()
    {
        while (true)
        {
            for (int i = 0; _Canvases.Count > 0 && i < _Providers.Count; i++)
            {
                _Providers[i].UpdateProvider();
                // With 120 providers the routine pauses after indices 0, 50 and 100 and once more
                // after the loop, so a round takes four frames.
                if (i % ProvidersPerFrame == 0)
                    yield return null;
            }

            // Needed even for an empty list: without this pause the outer loop would never give
            // control back.
            yield return null;
        }
    }
}
