using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>Sends a client the state of the battle, whole or as a diff.</summary>
[MessagePackObject, GameMessage]
public sealed class TestGameModeSnapshotUpdate : ISnapshotUpdateMessage
{
    [Key(0)] public int SnapshotId { get; set; }
    /// <summary>The snapshot that the client last acknowledged. If the room no longer has it, the content is the whole state.</summary>
    [Key(1)] public int? SourceSnapshotId { get; set; }
    [Key(2)] public int Timestamp { get; set; }
    [Key(3)] public TestGameModeSnapshot CheckpointsModeSnapshot = null!;

    [IgnoreMember] public object Snapshot => CheckpointsModeSnapshot;
}
