using Quill.Net;
using Quill.Protocol.Snapshots;
using Quill.Room.Synchronization;

namespace Zeph.Net;

/// <summary>Merges the differences of a battle's snapshots, by the rules with which the room makes them.</summary>
public sealed class SnapshotDiffProvider : ISnapshotDiffProvider<TestGameModeSnapshot>
{
    public TestGameModeSnapshot GetSnapshotFromDiff(TestGameModeSnapshot source, TestGameModeSnapshot diff) =>
        SnapshotDiff<TestGameModeSnapshot>.GetSnapshotFromDiff(source, diff);
}
