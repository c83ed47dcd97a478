using System.Text.Json.Serialization;
using TamberLib.Remote.Matchmaking;

namespace Zeph.Online.Matchmaking;

/// <summary>The match that has been found. A battle context registers it empty, and one of its tasks fills it.</summary>
public sealed class MatchmakerMatchInfo
{
    public string RoomName { get; set; } = "";
    public string Map { get; set; } = "";

    /// <summary>Of the map and its weathers, as this game has them. Null in what an older one has kept.</summary>
    public string? MapHash { get; set; }
    public int Rank { get; set; }
    public float MatchDifficulty { get; set; }
    public List<string> AvailableEnvironment { get; set; } = [];
    public bool LocalPlayerIsRoomCreator { get; set; }

    /// <summary>Bots included. A player's place in this list becomes their short id.</summary>
    public List<MatchPlayerData> Players { get; set; } = [];
    public int TeamsCount { get; set; }
    public int RealPlayersCount => Players.Count(player => !player.IsBot);
}

/// <summary>One participant of a match. A bot comes without a ship, and is given one before the room is made.</summary>
public sealed class MatchPlayerData
{
    public required string Id { get; init; }
    public required string Nickname { get; init; }
    public bool IsBot { get; init; }

    /// <summary>Not among what the device remembers of a match: the room's configuration has them.</summary>
    [JsonIgnore] public List<EquippedShip> Ships { get; set; } = [];
    public byte Team { get; init; }
}
