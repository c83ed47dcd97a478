namespace Quill.Net;

/// <summary>Why the host of rooms has refused: its code and its words, where it gave any.</summary>
public delegate void RoomFailure(string? code, string? message);

/// <summary>The connection to whatever hosts the battle's room.</summary>
public interface IGameServer
{
    bool Connected { get; }
    bool InLobby { get; }
    string CurrentRoomName { get; }

    /// <summary>Milliseconds to the room and back.</summary>
    int Ping { get; }

    void Connect(string userId, Action? callback, Action? failedCallback, bool autoReconnect, bool autoJoinLobby);

    bool RoomExists(string roomName);

    void CreateRoom(string roomName, Action callback, RoomFailure failCallback);

    void JoinRoom(string roomName, Action callback, RoomFailure failCallback);

    void ReJoinRoom(string roomName, Action callback, RoomFailure failCallback);

    void Disconnect();
}
