namespace Quill.Net;

/// <summary>Merges a difference into a snapshot.</summary>
[NotBuilt]
public interface ISnapshotDiffProvider<TSnapshot>;
