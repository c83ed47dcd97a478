using Zeph.Hosting;

namespace Zeph.Bundles;

/// <summary>Waits for the scene's holiday decoration.</summary>
[NotBuilt]
public sealed class WaitForHolidayEventsResourceLoading : NotBuiltTask;
