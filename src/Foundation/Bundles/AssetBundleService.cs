using System.Collections;
using System.Diagnostics;
using Quill.Net;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Vantor.Web;
using Zeph.Online;
using Zeph.Signals;

namespace Zeph.Bundles;

/// <summary>
/// All content from a server enters the game here. The shipped content counts as cached unless the server has another version, which is
/// downloaded, checked, stored on disk and used in place of the shipped files. Offline there is nothing to fetch.
/// </summary>
public sealed class AssetBundleService : ILoadableService
{
    const string Manifest = BundleBuilder.Platform;
    const float RetrySeconds = 1, RetryProgression = 1.5f, Megabyte = 1024 * 1024;
    const int MaxManifestBytes = 256 * 1024;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly AssetBundleServiceSettings _Settings = null!;
    [Dependency] readonly DynamicAssetBundleServersSettings _Speeds = null!;
    [Dependency] readonly AssetBundleDependenciesProvider _Dependencies = null!;
    [Dependency] readonly IBundlePathProvider _BundlePathProvider = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>The bundles whose version on the server is not in use yet.</summary>
    Dictionary<string, BundleInfo>? _Missing;

    /// <summary>The missing bundles that this game is too old to read.</summary>
    readonly HashSet<string> _Unreadable = [];

    /// <summary>The paths of single files that need a newer game, although the rest of their bundle is in use.</summary>
    readonly HashSet<string> _LeftOut = [];
    ContentFiles _Shipped = null!;
    Routine? _ManifestLoop;

    public event Action<string>? OnBundleLoadStarted;
    public event Action<string, TimeSpan>? OnBundleLoadEnd;

    public bool ManifestAvailable => _Missing is not null;

    /// <summary>True when the last series of attempts has failed.</summary>
    public bool ManifestFailed => !ManifestAvailable && _ManifestLoop is { IsPending: false };

    static BundleCache Cache => new(App.Current.Data);

    public void Load() => _Shipped = App.Current.Content;

    /// <summary>Begins a series of attempts.</summary>
    public void LoadManifest()
    {
        if (_Session.Server is null)
            _Missing = [];
        else if (!ManifestAvailable && _ManifestLoop is not { IsPending: true })
            _ManifestLoop = _VantorEventProvider.Start(Fetch(Manifest, MaxManifestBytes, new(Manifest), TakeManifest));
    }

    /// <summary>Whether a bundle and its dependencies are up to date. Bundles that the manifest does not list are the game's own.</summary>
    public bool HasCurrentVersionCached(string name) => ManifestAvailable && !MissingFor(name).Any();

    /// <summary>The server's version needs a newer game, so the own files stay in use.</summary>
    public bool IsBeyondThisGame(string name) => MissingFor(name).Any(bundle => _Unreadable.Contains(bundle.Name));

    /// <summary>The server's version of a weather or decoration needs a newer game, so the own one stays in use.</summary>
    public bool IsLeftOut(string path) => _LeftOut.Contains(path);

    /// <summary>The megabytes that still have to be fetched for the bundle.</summary>
    public float GetSize(string name) => MissingFor(name).Sum(bundle => bundle.Size) / Megabyte;

    /// <summary>Fetches a bundle after its dependencies. Only one may be fetched at a time.</summary>
    public ResourceLoadOperation CacheBundle(string name)
    {
        var operation = new ResourceLoadOperation(name);
        operation.Fiber = _VantorEventProvider.Start(BundleDownloadLoop(operation));
        return operation;
    }

    IEnumerable<BundleInfo> MissingFor(string name) =>
        WithDependencies(name.ToLowerInvariant()).Distinct().Select(each => _Missing?.GetValueOrDefault(each)).OfType<BundleInfo>();

    IEnumerable<string> WithDependencies(string name) =>
        (_Dependencies.AssetBundleWithDependencies.GetValueOrDefault(name) ?? []).SelectMany(WithDependencies).Append(name);

    void TakeManifest(byte[] bytes)
    {
        var missing = BundleBuilder.ReadManifest(bytes);
        var shipped = BundleBuilder.PackAll(_Shipped);
        _Missing = missing;
        foreach (var bundle in missing.Values.ToList())
        {
            if (shipped.TryGetValue(bundle.Name, out byte[]? own) && BundleBuilder.HashOf(own) == bundle.Hash)
                missing.Remove(bundle.Name);
            else if (Cache.Holds(bundle, _Shipped))
                Use(bundle, Cache.FolderOf(bundle));
        }
    }

    void RefreshMissing(string name, byte[] manifest)
    {
        if (BundleBuilder.ReadManifest(manifest).TryGetValue(name, out var bundle))
            _Missing![name] = bundle;
        else
            _Missing!.Remove(name);
    }

    void Install(BundleInfo bundle, byte[] bytes)
    {
        try
        {
            var (folder, leftOut) = Cache.Store(bundle, bytes, _Shipped);
            _LeftOut.UnionWith(leftOut);
            Use(bundle, folder);
        }
        catch (UnreadableBundleException exception)
        {
            Log.Warning($"{bundle.Name} needs a newer game: {exception.Message}");
            _Unreadable.Add(bundle.Name);
        }
    }

    void Use(BundleInfo bundle, string folder)
    {
        Resources.AddOverlay(folder);
        _Missing!.Remove(bundle.Name);
    }

    IEnumerator BundleDownloadLoop(ResourceLoadOperation operation)
    {
        yield return Wait.Until(() => ManifestAvailable);
        var wanted = IsBeyondThisGame(operation.BundleName) ? [] : MissingFor(operation.BundleName).ToList();
        operation.BundleSize = wanted.Sum(bundle => bundle.Size);
        foreach (var bundle in wanted)
        {
            var start = Clock.Current.UtcNow;
            OnBundleLoadStarted.RaiseEach(bundle.Name);
            yield return Fetch(bundle.Name, bundle.Size, operation, bytes => Install(bundle, bytes));
            if (_Missing!.ContainsKey(bundle.Name))
            {
                // The server may have got another version since it sent the manifest. The next download then asks for that.
                yield return Fetch(Manifest, MaxManifestBytes, new(Manifest), bytes => RefreshMissing(bundle.Name, bytes), attempts: 1);
                yield break;
            }
            operation.StoredBytes += bundle.Size;
            OnBundleLoadEnd?.Invoke(bundle.Name, Clock.Current.UtcNow - start);
        }
    }

    /// <summary>
    /// Sends requests, with growing pauses and to one server after another, until a response is accepted or all attempts have failed.
    /// </summary>
    IEnumerator Fetch(string name, int maxBytes, ResourceLoadOperation operation, Action<byte[]> take, int? attempts = null)
    {
        for (int attempt = 0; attempt < (attempts ?? _Settings.RetryCount); attempt++)
        {
            if (attempt > 0)
                yield return Wait.RealSeconds(RetrySeconds + MathF.Pow(RetryProgression, attempt - 1));

            string address = _BundlePathProvider.GetBundlePath(name).AbsoluteUri;
            var request = WebRequest.Get(address, Timeout.InfiniteTimeSpan, maxBytes);
            operation.Request = request;
            yield return WatchSpeed(request);
            operation.Request = null;
            if (FailureOf(request.Result, take) is not { } failure)
                yield break;
            Log.Warning($"{name} could not be fetched: {failure}");
            _SignalBus.FireSignal(new ChangeBundleServerSignal());
        }
    }

    /// <summary>Aborts the request if it is slower than the critical speed, or when the download is stopped.</summary>
    IEnumerator WatchSpeed(WebRequest request)
    {
        var watch = Stopwatch.StartNew();
        try
        {
            yield return Wait.Until(() => request.IsDone || IsSlowerThan(_Speeds.UnaccepableDownloadSpeed));
            if (request.IsDone || IsSlowerThan(_Speeds.CriticalDownloadSpeed))
                yield break;
            Log.Warning("UnaccepableDownloadSpeed");
            _SignalBus.FireSignal(new ChangeBundleServerSignal());
            yield return Wait.Until(() => request.IsDone || IsSlowerThan(_Speeds.CriticalDownloadSpeed));
        }
        finally
        {
            request.Abort();
        }

        bool IsSlowerThan(float speed)
        {
            double seconds = watch.Elapsed.TotalSeconds;
            return !request.HasResponse && seconds > _Speeds.MinDownloadTime && request.ReceivedBytes / Megabyte / seconds < speed;
        }
    }

    static string? FailureOf(WebResponse response, Action<byte[]> take)
    {
        if (response.Outcome == WebOutcome.Aborted)
            return "CriticalDownloadSpeed";
        if (!response.IsSuccess)
            return (response.Outcome == WebOutcome.Responded ? "HttpError " : "NetworkError ") + response.Problem;
        try
        {
            take(response.Body);
            return null;
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return exception.Message;
        }
    }
}

/// <summary>The download of one bundle and its dependencies.</summary>
public sealed class ResourceLoadOperation(string bundleName)
{
    public string BundleName => bundleName;
    public int BundleSize { get; internal set; }
    public int DownloadedBytes => StoredBytes + (Request?.ReceivedBytes ?? 0);
    public float Progress01 => Maths.InverseLerp(0, BundleSize, DownloadedBytes);

    /// <summary>Whether the download has ended, successfully or not.</summary>
    public bool Finished => Fiber is { IsPending: false };

    internal int StoredBytes { get; set; }
    internal WebRequest? Request { get; set; }
    internal Routine? Fiber { get; set; }

    public void Cancel() => Fiber?.Stop();
}
