using System.Collections;
using System.Diagnostics;
using Quill.Hosting;
using Quill.Toolbox;
using Vantor.Drawing;

namespace Quill.Rendering;

/// <summary>
/// Compiles shaders before they are first needed, since each would stall the frame that first draws with it. Shaders that are already
/// compiled cost next to nothing.
/// </summary>
public sealed class ShadersWarmUpService
{
    /// <summary>The share of the last frame's time that compiling may take.</summary>
    const double ShareOfFrame = 0.5;

    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly Queue<ShaderVariantCollection> _VariantsCollectionsToWarmUp = [];
    readonly HashSet<ShaderVariantCollection> _Warm = [];
    Routine? _WarmUpFiber;

    public bool WarmUpInProgress => _WarmUpFiber is not null;

    /// <param name="force">Finishes everything that is waiting at once. Otherwise every second frame takes one collection.</param>
    /// <param name="collectionsPath">A folder of collections.</param>
    public void WarmUpShaders(bool force, string collectionsPath)
    {
        foreach (var collection in _ResourceLoaderService.LoadAllResources<ShaderVariantCollection>(collectionsPath))
        {
            if (!_VariantsCollectionsToWarmUp.Contains(collection))
                _VariantsCollectionsToWarmUp.Enqueue(collection);
        }

        if (force)
        {
            _VantorEventProvider.StopFiberSafe(ref _WarmUpFiber);
            while (_VariantsCollectionsToWarmUp.Count > 0)
                WarmUpNextCollectionFromQueue();
        }
        else if (!WarmUpInProgress)
            _VantorEventProvider.StartFiberSafe(WarmUp(), ref _WarmUpFiber);
    }

    public void WarmUpNextCollectionFromQueue()
    {
        if (_VariantsCollectionsToWarmUp.TryDequeue(out var collection))
            WarmUp(collection);
    }

    public void WarmUp(ShaderVariantCollection collection)
    {
        collection.WarmUp();
        _Warm.Add(collection);
    }

    /// <summary>
    /// Compiles all warm shaders once more for another quality of the picture, and spreads that over frames. Slow frames take a larger part
    /// of it each, since their player is waiting for a lighter picture.
    /// </summary>
    public IEnumerator WarmUpFor(Quality quality)
    {
        long start = Stopwatch.GetTimestamp();
        foreach (string variant in _Warm.SelectMany(collection => collection.Variants).ToList())
        {
            bool compiled = ShaderVariantCollection.WarmUp(variant, quality);
            if (!compiled || Stopwatch.GetElapsedTime(start).TotalMilliseconds < ShareOfFrame * App.Current.Times.Total)
                continue;
            yield return Wait.NextFrame;
            start = Stopwatch.GetTimestamp();
        }
    }

    IEnumerator WarmUp()
    {
        while (_VariantsCollectionsToWarmUp.Count > 0)
        {
            yield return Wait.NextFrame;
            WarmUpNextCollectionFromQueue();
            yield return Wait.NextFrame;
        }

        _WarmUpFiber = null;
    }
}
