using Quill.Tasks;
using TamberLib.State.Commands;

namespace Zeph.Online.Backend;

/// <summary>Allows or forbids saving and sending commands.</summary>
public sealed class SetCommandProcessorSyncState(bool synchronize) : AutoCompletedTask
{
    [Dependency] readonly CommandProcessor _CommandProcessor = null!;

    protected override void AutoCompletedRun() => _CommandProcessor.SyncAllowed = synchronize;
}
