using Zeph.Hosting;

namespace Zeph.Rendering;

/// <summary>Warms the shader collections of a folder: in the background or, forced, at once.</summary>
[NotBuilt]
public sealed class WarmUpShaders : NotBuiltTask
{
    public WarmUpShaders(bool force, string path) { }
}
