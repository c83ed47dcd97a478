using Quill.Protocol.Snapshots;

namespace Zeph.Signals;

/// <summary>A snapshot of the match's state has arrived and is about to be applied.</summary>
public readonly record struct SnapshotReceivedSignal(int Timestamp);

/// <summary>A snapshot has changed the state of the match.</summary>
public readonly record struct StateChangedSignal(GameState PreviousState, GameState NewState);

/// <summary>Whether a player has lost, and whether they can still play, is known for the first time or has changed.</summary>
public readonly record struct PlayerGameStateUpdateSignal(byte ShortPlayerId, bool Lose, bool CanPlay);

/// <summary>The local player has nothing left to play with.</summary>
public readonly record struct CantPlaySignal(byte ShortPlayerId);

/// <summary>The local player has lost.</summary>
public readonly record struct PlayerLoseSignal(byte ShortPlayerId);

/// <summary>The local player leaves through the battle's menu.</summary>
public readonly record struct PlayerLeaveSignal(byte ShortPlayerId);

/// <summary>The match has reached the state finished, or is over for a player who leaves after their loss.</summary>
public sealed record GameEndSignal;

/// <summary>The local player's result is known; the achievement and damage results follow.</summary>
/// <param name="ShipId">The template of the ship for which the player is rewarded.</param>
public readonly record struct FinishBattleSignal(MatchResult MatchResult, string ShipId);

/// <summary>The result screen has been given the result; a draw counts as not won.</summary>
public readonly record struct MatchResultShowSignal(bool HasWon);
