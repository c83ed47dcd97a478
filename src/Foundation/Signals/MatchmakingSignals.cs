using Zeph.Localization;

namespace Zeph.Signals;

/// <summary>A stage in the preparation of a battle, with the key of the text that the player sees.</summary>
public interface IPrepareGameStatus
{
    string Key { get; }
}

/// <summary>The game is connecting to the game server to prepare a battle.</summary>
public readonly record struct ConnectingToGameServerStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.ConnectingToGameServerStatusKey;
}

/// <summary>The game is connecting to the matchmaker to prepare a battle.</summary>
public readonly record struct InitializingPlayersSearchStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.InitializingPlayersSearchStatusKey;
}

/// <summary>The game is searching for players to prepare a battle.</summary>
public readonly record struct SearchingForPlayersStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.SearchingForPlayersStatusKey;
}

/// <summary>The game is entering the room of a battle.</summary>
public readonly record struct ConnectingToBattleStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.ConnectingToBattleStatusKey;
}

/// <summary>The game is loading the map of a battle.</summary>
public readonly record struct LoadingTheBattleStatusSignal : IPrepareGameStatus
{
    public string Key => Constants.PrepareGameStatusKeys.LoadingTheBattleStatusKey;
}

/// <summary>The connection to the matchmaker is established.</summary>
public readonly record struct MatchMatchmakingServerConnected;

/// <summary>A match has been requested from the matchmaker; carries the player's number of battles and the ship's rank.</summary>
public readonly record struct MatchMatchmakingStartedSignal(int MatchIndex, int MatchRank);

/// <summary>The matchmaker has found a match.</summary>
public readonly record struct MatchMatchmakingCompleteSignal(int MatchIndex, int MatchRank);

/// <summary>Matchmaking is over and the room has been entered.</summary>
public readonly record struct MatchGameRoomConnected;

/// <summary>The battle from which the player was disconnected has ended without them, so a new one is being prepared.</summary>
public readonly record struct LastBattleOverSignal;

/// <summary>The number of occupied places in the match, including bots. The map is null until it has been drawn.</summary>
public readonly record struct MatchSearchProgressSignal(int PlayersInRoom, string? Map);

/// <summary>The room has said who takes part in the match, and with which ships.</summary>
public readonly record struct MatchRosterSignal(string Map, IReadOnlyList<RosterEntry> Allies, IReadOnlyList<RosterEntry> Enemies);

public sealed record RosterEntry(string Nickname, string ShipItemId, bool IsLocal);
