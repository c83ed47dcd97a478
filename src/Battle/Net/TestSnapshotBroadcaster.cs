using Quill.Net;
using Quill.Protocol.Snapshots;

namespace Zeph.Net;

/// <summary>Hands the fields of a battle's snapshot to their services.</summary>
[NotBuilt]
public sealed class TestSnapshotBroadcaster : SnapshotDataBroadcaster<TestGameModeSnapshot>;
