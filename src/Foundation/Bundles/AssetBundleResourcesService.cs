using System.Collections;
using Quill.Toolbox;

namespace Zeph.Bundles;

/// <summary>Ensures that the newest version of a bundle is in use before its content is read.</summary>
public sealed class AssetBundleResourcesService
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;
    [Dependency] readonly BundlePrioritizerService _BundlePrioritizerService = null!;

    /// <summary>
    /// Calls back when the bundle is in use, or at once if it already is. If it cannot be fetched, the game's own files stay in use.
    /// </summary>
    /// <returns>Dispose the result to cancel this request. Requests from others continue.</returns>
    public IDisposable GetAssetBundle(string name, CachingPriority priority, Action callback)
    {
        var request = new Request(callback);
        if (_AssetBundleService.HasCurrentVersionCached(name))
            request.Answer();
        else
            _VantorEventProvider.Start(Fetch(name, priority, request));
        return request;
    }

    IEnumerator Fetch(string name, CachingPriority priority, Request request)
    {
        yield return Wait.Until(() => _AssetBundleService.ManifestAvailable);
        var task = _BundlePrioritizerService.AddBundleForCache(name, priority);
        yield return Wait.Until(() => task.Finished);
        request.Answer();
    }

    sealed class Request(Action callback) : IDisposable
    {
        Action? _Callback = callback;

        public void Answer() => _Callback?.Invoke();
        public void Dispose() => _Callback = null;
    }
}
