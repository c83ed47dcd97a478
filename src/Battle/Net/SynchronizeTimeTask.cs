using Zeph.Startup;

namespace Zeph.Net;

/// <summary>Waits until the clock agrees with the room's.</summary>
[NotBuilt]
public sealed class SynchronizeTimeTask : NotBuiltTask
{
    public SynchronizeTimeTask(float seconds) { }
}
