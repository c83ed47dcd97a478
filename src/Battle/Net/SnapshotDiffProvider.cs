using Quill.Net;
using Quill.Protocol.Snapshots;
using Quill.Room.Synchronization;
using Quill.Services;

namespace Zeph.Net;

/// <summary>Merges the differences of a battle's snapshots, by the rules with which the room makes them.</summary>
public sealed class SnapshotDiffProvider : ISnapshotDiffProvider<TestGameModeSnapshot>, ILoadableService
{
    public void Load() => App.Current.Workers.Run(SnapshotDiff<TestGameModeSnapshot>.Prepare);

    public TestGameModeSnapshot GetSnapshotFromDiff(TestGameModeSnapshot source, TestGameModeSnapshot diff) =>
        SnapshotDiff<TestGameModeSnapshot>.GetSnapshotFromDiff(source, diff);
}
