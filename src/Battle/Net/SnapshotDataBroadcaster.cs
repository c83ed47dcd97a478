namespace Quill.Net;

/// <summary>Hands each field of a snapshot to its receiver.</summary>
[NotBuilt]
public class SnapshotDataBroadcaster<TSnapshot>;
