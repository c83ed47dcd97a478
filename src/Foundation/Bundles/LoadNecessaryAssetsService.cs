using System.Collections;
using Quill.Toolbox;
using Quill.UI.Windows;
using Zeph.UI.Windows;

namespace Zeph.Bundles;

/// <summary>The progress of a list of bundles.</summary>
public sealed class LoadAssetsController
{
    public int LoadedCount { get; internal set; }
    public int TargetCount { get; internal set; }
    public AssetBundleCacheTask? CurrentOperation { get; internal set; }
}

/// <summary>
/// Fetches the bundles that the game cannot continue without, and retries until they are there: when the player asks for it or, while
/// nothing is waiting for them, automatically. Content that needs a newer game is left out, and the player is told so once.
/// </summary>
public sealed class LoadNecessaryAssetsService
{
    const double SecondsToNextTry = 30;

    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly BundlePrioritizerService _BundlePrioritizerService = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;

    /// <summary>Lists that are requested at the same time are combined.</summary>
    readonly Queue<string> _AssetsToLoad = [];
    LoadAssetsController? _Controller;
    bool _WindowActive, _HasToldOfNewerServer;
    string? _CurrentWindowId;

    public bool AllLoaded => _Controller is null;

    public void LoadAssets(IEnumerable<string> names)
    {
        foreach (string name in names.Where(name => IsWanted(name) && !_AssetsToLoad.Contains(name)))
            _AssetsToLoad.Enqueue(name);
        if (_Controller is not null || _AssetsToLoad.Count == 0)
            return;
        _Controller = new LoadAssetsController();
        _VantorEventProvider.Start(LoadAll(_Controller));
    }

    /// <summary>Shows the progress until all is there.</summary>
    public void ShowLoadingWindow()
    {
        _WindowActive = _Controller is not null;
        if (!_WindowActive)
            return;
        _CurrentWindowId ??= _UIWindowsService.ScheduleWindowOpening(
            typeof(NecessaryAssetDownloadScreenWindow), WindowsParameters.DefaultCritical, _Controller);
    }

    IEnumerator LoadAll(LoadAssetsController controller)
    {
        while (_AssetsToLoad.TryPeek(out string? name))
        {
            controller.TargetCount = controller.LoadedCount + _AssetsToLoad.Count;
            var task = _BundlePrioritizerService.AddBundleForCache(name, CachingPriority.High, pushTop: true);
            controller.CurrentOperation = task;
            yield return Wait.Until(() => task.Finished);
            if (task.Failed)
                yield return _WindowActive || _AssetBundleService.IsBeyondThisGame(name) ? TellOfFailure(name) : Pause();
            if (IsWanted(name))
                continue;

            _AssetsToLoad.Dequeue();
            controller.LoadedCount++;
        }

        CloseWindow();
        _Controller = null;
        _WindowActive = false;
    }

    bool IsWanted(string name) => !_AssetBundleService.HasCurrentVersionCached(name) && !_AssetBundleService.IsBeyondThisGame(name);

    /// <summary>Ends early when something starts to wait for the bundles.</summary>
    IEnumerator Pause()
    {
        double due = Clock.Current.RealTime + SecondsToNextTry;
        yield return Wait.Until(() => _WindowActive || Clock.Current.RealTime >= due);
    }

    IEnumerator TellOfFailure(string name)
    {
        bool isBeyond = _AssetBundleService.IsBeyondThisGame(name);
        if (isBeyond && _HasToldOfNewerServer)
            yield break;
        _HasToldOfNewerServer |= isBeyond;
        CloseWindow();
        yield return isBeyond
            ? BundleMessages.TellOfNewerServer(_UIWindowsService)
            : BundleMessages.AskToRetry(_UIWindowsService);
        if (_WindowActive)
            ShowLoadingWindow();
    }

    void CloseWindow()
    {
        _UIWindowsService.CloseWindow(_CurrentWindowId);
        _CurrentWindowId = null;
    }
}
