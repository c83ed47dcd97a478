using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Starts loading the menu's bundle.</summary>
[NotBuilt]
public sealed class StartLoadMenuSceneResourcesTask : NotBuiltTask;
