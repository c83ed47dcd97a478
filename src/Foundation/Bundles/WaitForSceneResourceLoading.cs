using System.Collections;
using Quill.Hosting;
using Zeph.Models.Land;

namespace Zeph.Bundles;

/// <summary>Waits until the islands of the active scene, which are made in the background, can be shown.</summary>
public sealed class WaitForSceneResourceLoading : FiberTask
{
    protected override IEnumerator RoutineTask()
    {
        yield return Wait.Until(() => App.Current.Stage.Active.Roots.All(LandObjects.IsReady));
    }
}
