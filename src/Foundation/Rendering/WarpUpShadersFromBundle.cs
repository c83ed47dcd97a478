using Quill.Hosting;
using Quill.Rendering;
using Quill.Tasks;
using Vantor.Drawing;

namespace Zeph.Rendering;

/// <summary>Compiles the ships' shaders before the first ship is drawn. They come with the game, never from a server.</summary>
public sealed class WarpUpShadersFromBundle : AutoCompletedTask
{
    const string ShipShaders = "Config/ShipShaderVariant";

    [Dependency] readonly IResourceLoaderService _ResourceLoaderService = null!;
    [Dependency] readonly ShadersWarmUpService _ShadersWarmUpService = null!;

    protected override void AutoCompletedRun()
    {
        if (_ResourceLoaderService.LoadResource<ShaderVariantCollection>(ShipShaders) is { } shaders)
            _ShadersWarmUpService.WarmUp(shaders);
    }
}
