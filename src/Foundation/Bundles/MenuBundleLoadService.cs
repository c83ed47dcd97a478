using System.Collections;
using Quill.Services;
using Quill.Toolbox;
using Quill.UI.Windows;
using Zeph.UI.Windows;

namespace Zeph.Bundles;

/// <summary>
/// Fetches a bundle that the player wants in port, behind a window. If the window is closed, the download continues in the background.
/// </summary>
public sealed class MenuBundleLoadService : IUnloadableService
{
    [Dependency] readonly BundlePrioritizerService _BundlePrioritizerService = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    string? _CurrentWindowId;

    public void Unload() => _UIWindowsService.CloseWindow(_CurrentWindowId);

    /// <param name="success">Called at once if the bundle is already there, and also if the server's version needs a newer game.</param>
    public void LoadBundle(string bundle, Action success)
    {
        if (_AssetBundleService.HasCurrentVersionCached(bundle) || _AssetBundleService.IsBeyondThisGame(bundle))
        {
            success();
            return;
        }

        _UIWindowsService.CloseWindow(_CurrentWindowId);
        var task = _BundlePrioritizerService.AddBundleForCache(bundle, CachingPriority.HighMedium, pushTop: true);
        var parameters = WindowsParameters.DefaultCritical with { BackButtonSupported = true, BackgroundButtonSupported = true };
        _CurrentWindowId = _UIWindowsService.ScheduleWindowOpening<CommonAssetDownloadScreenWindow, bool, AssetBundleCacheTask>(
            parameters, task, OnClosed);

        void OnClosed(bool isThere)
        {
            _CurrentWindowId = null;
            if (isThere)
                success();
            else if (task.Failed)
                _VantorEventProvider.Start(Retry(bundle, success));
        }
    }

    IEnumerator Retry(string bundle, Action success)
    {
        yield return _AssetBundleService.IsBeyondThisGame(bundle)
            ? BundleMessages.TellOfNewerServer(_UIWindowsService)
            : BundleMessages.AskToRetry(_UIWindowsService);
        LoadBundle(bundle, success);
    }
}
