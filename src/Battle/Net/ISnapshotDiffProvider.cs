namespace Quill.Net;

/// <summary>Merges a difference into a snapshot.</summary>
public interface ISnapshotDiffProvider<TSnapshot>
{
    /// <summary>A new snapshot; neither argument changes.</summary>
    TSnapshot GetSnapshotFromDiff(TSnapshot source, TSnapshot diff);
}
