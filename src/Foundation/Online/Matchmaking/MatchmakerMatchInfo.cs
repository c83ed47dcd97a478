using System.Text.Json.Serialization;
using TamberLib.Remote.Matchmaking;

namespace Zeph.Online.Matchmaking;

/// <summary>The match that has been found. A battle context registers it empty, and one of its tasks fills it.</summary>
public sealed class MatchmakerMatchInfo
{
    public string RoomName { get; set; } = "";
    public string Map { get; set; } = "";

    /// <summary>The hash of the map and its weathers in this game. Null in data stored by an older version.</summary>
    public string? MapHash { get; set; }

    /// <summary>The version of the game that found the match. Null in data stored by an older version.</summary>
    public string? Version { get; set; }
    public int Rank { get; set; }
    public float MatchDifficulty { get; set; }
    public List<string> AvailableEnvironment { get; set; } = [];
    public bool LocalPlayerIsRoomCreator { get; set; }

    /// <summary>Includes bots. A player's index in this list becomes their short id.</summary>
    public List<MatchPlayerData> Players { get; set; } = [];
    public int TeamsCount { get; set; }
    public int RealPlayersCount => Players.Count(player => !player.IsBot);
}

/// <summary>One participant of a match. A bot has no ship at first, and gets one before the room is created.</summary>
public sealed class MatchPlayerData
{
    public required string Id { get; init; }
    public required string Nickname { get; init; }
    public bool IsBot { get; init; }

    /// <summary>Not stored on the device, since the room's configuration contains the ships.</summary>
    [JsonIgnore] public List<EquippedShip> Ships { get; set; } = [];
    public byte Team { get; init; }
}
