using System.Collections;
using Quill.Hosting;
using Quill.Signals;
using Quill.UI.Windows;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Bundles;

/// <summary>
/// Waits for the manifest, and asks the player to try again whenever all attempts have failed, even if that was before this task began.
/// </summary>
public sealed class WaitForAssetBundleManifestTask : FiberTask
{
    [Dependency] readonly AssetBundleService _Bundles = null!;
    [Dependency] readonly IWindowsService _Windows = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override IEnumerator RoutineTask()
    {
        while (!_Bundles.ManifestAvailable)
        {
            if (_Bundles.ManifestFailed)
            {
                yield return BundleMessages.AskToRetry(_Windows);
                _Bundles.LoadManifest();
            }
            yield return Wait.NextFrame;
        }
        _SignalBus.FireSignal(new ManifestDownloadedSignal());
    }
}
