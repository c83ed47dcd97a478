using System.Collections;
using Quill.Hosting;
using Quill.UI.Windows;

namespace Zeph.Bundles;

/// <summary>Ends the game with a warning when the disk has too little space for the necessary bundles and the game's own files.</summary>
public sealed class CheckForEnoughFreeSpaceTask : FiberTask
{
    const long RESERVE_MB = 250, AdviceStep = 100;

    [Dependency] readonly NecessaryAssetConfig _Necessary = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    protected override IEnumerator RoutineTask()
    {
        double needed = _Necessary.NecessaryAssets.Sum(_AssetBundleService.GetSize) + RESERVE_MB;
        if (needed < App.Current.Device.FreeDiskMegabytes)
            yield break;

        // Rounded up, because a player who frees the suggested space must then be let in.
        yield return BundleMessages.AskForSpace(_UIWindowsService, ((long)needed / AdviceStep + 1) * AdviceStep);
        Log.Error("Quitting because not enough space");
        App.Current.Quit();
        yield return Wait.Until(() => false);
    }
}
