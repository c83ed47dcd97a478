using System.Collections;
using Quill.Hosting;

namespace Zeph.Bundles;

/// <summary>Waits, with a window, for the necessary bundles that are still on their way.</summary>
public class WaitForAllNecessaryAssetsLoadedTask : FiberTask
{
    [Dependency] protected readonly LoadNecessaryAssetsService _Loader = null!;

    protected override IEnumerator RoutineTask()
    {
        _Loader.ShowLoadingWindow();
        while (!_Loader.AllLoaded)
            yield return Wait.NextFrame;
    }
}

/// <summary>Fetches a list of necessary bundles.</summary>
/// <param name="showWindow">Without the window the task completes at once, and the bundles are fetched in the background.</param>
public abstract class BaseLoadNecessaryAssetsTask(bool showWindow) : WaitForAllNecessaryAssetsLoadedTask
{
    [Dependency] protected readonly NecessaryAssetConfig _Necessary = null!;

    protected abstract IEnumerable<string> NecessaryAssets { get; }

    protected override IEnumerator RoutineTask()
    {
        _Loader.LoadAssets(NecessaryAssets);
        if (showWindow)
            yield return base.RoutineTask();
    }
}

public sealed class LoadAllNecessaryAssetsTask(bool showWindow) : BaseLoadNecessaryAssetsTask(showWindow)
{
    protected override IEnumerable<string> NecessaryAssets =>
        [.. _Necessary.Core, .. _Necessary.Menu, .. _Necessary.FirstBattle, .. _Necessary.ShipSelect];
}

public sealed class LoadFirstBattleAssets(bool showWindow) : BaseLoadNecessaryAssetsTask(showWindow)
{
    protected override IEnumerable<string> NecessaryAssets => [.. _Necessary.Core, .. _Necessary.FirstBattle, .. _Necessary.ShipSelect];
}

public sealed class LoadSelectShipAssetsTask(bool showWindow) : BaseLoadNecessaryAssetsTask(showWindow)
{
    protected override IEnumerable<string> NecessaryAssets => [.. _Necessary.Core, .. _Necessary.ShipSelect];
}
