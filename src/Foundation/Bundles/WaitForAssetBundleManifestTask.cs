using System.Collections;
using Quill.Hosting;
using Quill.Signals;
using Quill.UI.Windows;
using Zeph.Signals;

namespace Zeph.Bundles;

/// <summary>
/// Waits for the manifest. The first attempts may have been made before the server was running, so if they have failed, the manifest is
/// requested once more without a word. If that fails too, the player is asked to try again.
/// </summary>
public sealed class WaitForAssetBundleManifestTask : FiberTask
{
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override IEnumerator RoutineTask()
    {
        bool asksPlayer = false;
        while (!_AssetBundleService.ManifestAvailable)
        {
            if (_AssetBundleService.ManifestFailed)
            {
                if (asksPlayer)
                    yield return BundleMessages.AskToRetry(_UIWindowsService);
                asksPlayer = true;
                _AssetBundleService.LoadManifest();
            }
            yield return Wait.NextFrame;
        }
        _SignalBus.FireSignal(new ManifestDownloadedSignal());
    }
}
