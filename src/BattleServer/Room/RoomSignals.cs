namespace Quill.Room;

// Every room has its own bus: these signals never reach a client's bus, not even in offline play.

/// <summary>All services are registered and initialised.</summary>
public readonly record struct ServicesLoadedSignal;

/// <summary>A client has joined, for the first time or again.</summary>
public readonly record struct PlayerJoinedSignal(string UserId, int ActorNr);

/// <summary>A client has left, or has been silent for too long.</summary>
public readonly record struct PlayerLeftSignal(string UserId, int ActorNr);

public readonly record struct MasterClientChangedSignal(int OldId, int NewId);

/// <summary>The room is closing.</summary>
public readonly record struct ForceRoomCloseSignal;

/// <summary>The clients should see a change before the next regular snapshot.</summary>
public readonly record struct ForceSnapshotIterationSignal;
