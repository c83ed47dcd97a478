namespace Quill.Online.Rooms;

/// <summary>A service that wants one part of every snapshot that the room sends.</summary>
public interface ISnapshotDataUpdateReceiver<in T>
{
    void ReceiveSnapshotDataUpdate(T data, int timestamp);
}
