using Quill.Net;
using Quill.Protocol.Snapshots;

namespace Zeph.Net;

/// <summary>Merges the differences of a battle's snapshots.</summary>
[NotBuilt]
public sealed class SnapshotDiffProvider : ISnapshotDiffProvider<TestGameModeSnapshot>;
