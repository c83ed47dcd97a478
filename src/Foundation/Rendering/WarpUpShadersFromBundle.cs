using Zeph.Hosting;

namespace Zeph.Rendering;

/// <summary>Compiles the ships' shaders from their bundle before the first ship is drawn.</summary>
[NotBuilt]
public sealed class WarpUpShadersFromBundle : NotBuiltTask;
