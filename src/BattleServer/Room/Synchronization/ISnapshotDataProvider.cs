namespace Quill.Room.Synchronization;

/// <summary>A service that fills the snapshot's field of this type.</summary>
public interface ISnapshotDataProvider<TData>
{
    /// <summary>
    /// Created on each read and never changed afterwards, because the history keeps it. Rows keep their places between reads.
    /// </summary>
    TData SnapshotData { get; }
}
