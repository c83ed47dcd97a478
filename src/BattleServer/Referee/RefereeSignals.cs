namespace Quill.Referee;

/// <summary>A player has joined or joined again.</summary>
public sealed record ConnectPlayerSignal(string PlayerId);

/// <summary>A player who counted as gone has sent a sign of life without joining again.</summary>
public readonly record struct PlayerRevivedSignal(string PlayerId);

/// <summary>Another client runs the player's ship from now on, and may reuse the projectile numbers of the previous one.</summary>
public readonly record struct BotOwnerChangedSignal(byte ShortPlayerId);

/// <summary>Raised after a join, once the room has a record of every player.</summary>
public readonly record struct AllPlayersConnectedSignal;

/// <summary>Everybody has loaded, or the time limit for loading is over.</summary>
public readonly record struct AllPlayersLoadingEndSignal;

public sealed record StartGameSignal;

public sealed record FinishGameSignal;

/// <summary>A rule has ended the match; reason and winner are already stored.</summary>
public readonly record struct GameEndRuleSignal;

/// <summary>A player has no living pawns left.</summary>
public readonly record struct PlayerLoseSignal(byte ShortPlayerId);

/// <summary>An entity has died or was despawned. Its killer is not stored yet.</summary>
public sealed record GameEntityDeathSignal(uint GameId);

/// <summary>The pawns of the player with this short id are restored.</summary>
public sealed record RespawnPlayerSignal(byte PlayerId);

public readonly record struct SpawnPawnSignal(uint PawnGameId);

/// <summary>The last living member of a squadron has died.</summary>
public readonly record struct SquadronDeathSignal(uint SquadronGameId);

public readonly record struct ClearLandingPointSignal(byte LandingZone, byte LandingPoint);
