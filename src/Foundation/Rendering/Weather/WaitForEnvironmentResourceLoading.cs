using Zeph.Hosting;

namespace Zeph.Rendering.Weather;

/// <summary>Waits until the scene's weather has loaded.</summary>
[NotBuilt]
public sealed class WaitForEnvironmentResourceLoading : NotBuiltTask;
