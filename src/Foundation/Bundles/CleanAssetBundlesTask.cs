using Quill.Tasks;
using Zeph.Models;

namespace Zeph.Bundles;

/// <summary>Lets go of the models that a world which has just ended alone has used.</summary>
public sealed class CleanAssetBundlesTask : AutoCompletedTask
{
    protected override void AutoCompletedRun() => ModelLibrary.ForgetUnused();
}
