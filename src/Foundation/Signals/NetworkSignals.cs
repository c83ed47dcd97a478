namespace Zeph.Signals;

/// <summary>A room has been entered; its name is kept for a return after a lost connection.</summary>
public readonly record struct SetRoomDataSignal(string RoomName);

/// <summary>Nobody can return to the room any more, so its name must be forgotten.</summary>
public readonly record struct ClearRoomDataSignal;

/// <summary>The connection to the game server is established.</summary>
public readonly record struct MatchGameServerConnectedSignal;
