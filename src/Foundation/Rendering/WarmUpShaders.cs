using Quill.Rendering;
using Quill.Tasks;

namespace Zeph.Rendering;

/// <summary>Warms the shader collections of a folder: in the background or, forced, at once.</summary>
public sealed class WarmUpShaders(bool force, string path) : AutoCompletedTask
{
    [Dependency] readonly ShadersWarmUpService _ShadersWarmUpService = null!;

    protected override void AutoCompletedRun() => _ShadersWarmUpService.WarmUpShaders(force, path);
}
