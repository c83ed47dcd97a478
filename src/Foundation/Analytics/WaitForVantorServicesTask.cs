using Zeph.Hosting;

namespace Zeph.Analytics;

/// <summary>Waits until the platform's online services have started.</summary>
[NotBuilt]
public sealed class WaitForVantorServicesTask : NotBuiltTask;
