namespace Quill.Room.Synchronization;

/// <summary>A service that fills the snapshot's field of this type.</summary>
public interface ISnapshotDataProvider<TData>
{
    /// <summary>Built anew at each read and never touched again: the history keeps it. Rows keep their places from read to read.</summary>
    TData SnapshotData { get; }
}
