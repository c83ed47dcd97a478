using Quill.Tasks;
using Zeph.Models;

namespace Zeph.Bundles;

/// <summary>Releases the models that were used only by the world that has just ended.</summary>
public sealed class CleanAssetBundlesTask : AutoCompletedTask
{
    protected override void AutoCompletedRun() => ModelLibrary.ForgetUnused();
}
