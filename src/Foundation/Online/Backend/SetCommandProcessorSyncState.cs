using Zeph.Hosting;

namespace Zeph.Online.Backend;

/// <summary>Allows or forbids sending commands to the backend.</summary>
[NotBuilt]
public sealed class SetCommandProcessorSyncState : NotBuiltTask
{
    public SetCommandProcessorSyncState(bool synchronize) { }
}
