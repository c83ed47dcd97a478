using System.Threading.Tasks;
using Vantor.Drawing;

namespace Quill.Rendering.Previews;

/// <summary>
/// Hands out pictures: from memory at once, from disk some frames later, or rendered one after another, beginning with those in sight.
/// Without scenery, as without a window, there are no pictures.
/// </summary>
public sealed class PreviewService
{
    [Dependency] readonly PreviewRenderProcessor _RenderProcessor = null!;
    [Dependency] readonly PreviewConfig _Config = null!;

    readonly Dictionary<string, Texture?> _ItemPreviewCache = [];
    readonly Dictionary<string, Action<Texture?>> _Waiting = [];
    readonly List<IPreviewDescriptor> _ItemRequestQueue = [];
    readonly List<(string Id, Func<bool> IsInSight)> _Places = [];

    public PreviewFiles Files => field ??= new PreviewFiles(App.Current.Data.PathOf(PreviewFiles.FolderName), _Config.Version);

    public bool IsBusy => _Waiting.Count > 0;

    /// <param name="callback">Gets null for a thing that has no model or could not be rendered.</param>
    /// <param name="isInSight">Whether the player would see it now, which the end of a long list is not.</param>
    public void RequestItemPreview(IPreviewDescriptor descriptor, Action<Texture?> callback, Func<bool>? isInSight = null)
    {
        string id = descriptor.UniqueId;
        if (_ItemPreviewCache.TryGetValue(id, out var picture) || !App.Current.HasScenery)
        {
            callback(picture);
            return;
        }

        if (isInSight is not null)
            _Places.Add((id, isInSight));
        if (!_Waiting.TryAdd(id, callback))
            _Waiting[id] += callback;
        else if (_Config.DebugPreviewRender)
            Enqueue(descriptor);
        else
            LoadOrEnqueue(descriptor);
    }

    void LoadOrEnqueue(IPreviewDescriptor descriptor)
    {
        var files = Files;
        var loading = App.Current.Workers.Run(() => files.Load(descriptor.UniqueId));
        loading.Then(() =>
        {
            if (loading is { Error: null, Result: { } stored })
                Deliver(descriptor.UniqueId, stored);
            else
                Enqueue(descriptor);
        });
    }

    /// <summary>A request leaves the queue only when it is done, so an empty queue means that nothing is being rendered.</summary>
    void Enqueue(IPreviewDescriptor descriptor)
    {
        _ItemRequestQueue.Add(descriptor);
        if (_ItemRequestQueue.Count == 1)
            _ = RenderQueue();
    }

    async Task RenderQueue()
    {
        while (_ItemRequestQueue.Count > 0)
        {
            var descriptor = _ItemRequestQueue.Find(IsInSight) ?? _ItemRequestQueue[0];
            Deliver(descriptor.UniqueId, await Render(descriptor));
            _ItemRequestQueue.Remove(descriptor);
        }
    }

    bool IsInSight(IPreviewDescriptor descriptor)
    {
        string id = descriptor.UniqueId;
        return _Places.Exists(place => place.Id == id && place.IsInSight());
    }

    async Task<Texture?> Render(IPreviewDescriptor descriptor)
    {
        try
        {
            var picture = await _RenderProcessor.RenderPreview(descriptor);
            var files = Files;
            if (picture is not null)
                _ = App.Current.Workers.Run(() => files.Save(descriptor.UniqueId, picture));
            return picture;
        }
        catch (Exception exception)
        {
            Log.Error($"Rendering the picture of '{descriptor.UniqueId}'", exception);
            return null;
        }
    }

    void Deliver(string id, Texture? picture)
    {
        _ItemPreviewCache[id] = picture;
        _Places.RemoveAll(place => place.Id == id);
        _Waiting.Remove(id, out var callbacks);
        callbacks.RaiseEach(picture);
    }
}
