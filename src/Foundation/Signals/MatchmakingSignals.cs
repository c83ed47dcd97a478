using Zeph.Localization;

namespace Zeph.Signals;

/// <summary>A stage in the preparation of a battle, with the key of the text that tells the player.</summary>
public interface IPrepareGameStatus
{
    string Key { get; }
}

/// <summary>The preparation of a battle connects to the game server.</summary>
public readonly record struct ConnectingToGameServerStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.ConnectingToGameServerStatusKey;
}

/// <summary>The preparation of a battle connects to the matchmaker.</summary>
public readonly record struct InitializingPlayersSearchStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.InitializingPlayersSearchStatusKey;
}

/// <summary>The preparation of a battle searches for players.</summary>
public readonly record struct SearchingForPlayersStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.SearchingForPlayersStatusKey;
}

/// <summary>The preparation of a battle enters the room.</summary>
public readonly record struct ConnectingToBattleStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.ConnectingToBattleStatusKey;
}

/// <summary>The preparation of a battle loads the map.</summary>
public readonly record struct LoadingTheBattleStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.LoadingTheBattleStatusKey;
}

/// <summary>The connection to the matchmaker stands.</summary>
public readonly record struct MatchMatchmakingServerConnected;

/// <summary>The matchmaker has been asked for a match; carries the player's count of battles and the ship's rank.</summary>
public readonly record struct MatchMatchmakingStartedSignal(int MatchIndex, int MatchRank);

/// <summary>The matchmaker has found a match.</summary>
public readonly record struct MatchMatchmakingCompleteSignal(int MatchIndex, int MatchRank);

/// <summary>Matchmaking is over and the room has been entered.</summary>
public readonly record struct MatchGameRoomConnected;

/// <summary>The battle from which the player was cut off has ended without them, so that a new one is prepared.</summary>
public readonly record struct LastBattleOverSignal;

/// <summary>So many places of the match are taken, by bots too. The map is null until it has been drawn.</summary>
public readonly record struct MatchSearchProgressSignal(int PlayersInRoom, string? Map);

/// <summary>The room has said who takes part in the match, and with which ships.</summary>
public readonly record struct MatchRosterSignal(string Map, IReadOnlyList<RosterEntry> Allies, IReadOnlyList<RosterEntry> Enemies);

public sealed record RosterEntry(string Nickname, string ShipItemId, bool IsLocal);
