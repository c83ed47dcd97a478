using Zeph.Startup;

namespace Zeph.Bundles;

/// <summary>Waits for the scene's resource loader.</summary>
[NotBuilt]
public sealed class WaitForSceneResourceLoading : NotBuiltTask;
