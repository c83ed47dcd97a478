namespace Quill.Protocol.Snapshots;

/// <summary>The whole state of a battle.</summary>
public interface ISnapshot;

/// <summary>A message that carries a snapshot or a diff.</summary>
public interface ISnapshotUpdateMessage
{
    object Snapshot { get; }
    int SnapshotId { get; }
    int? SourceSnapshotId { get; }
    int Timestamp { get; }
}

/// <summary>
/// Marks a record that is compared field by field. All its fields are optional: a field missing from a diff is unchanged.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DiffDataAttribute : Attribute;
