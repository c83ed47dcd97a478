namespace TamberLib.Remote.Matchmaking;

/// <summary>One player's request for a match.</summary>
public class MatchmakerRequest
{
    /// <summary>The identity of the request; the account's id is in its player data.</summary>
    public Guid PlayerId { get; set; }
    public DateTime RegTime { get; set; }

    /// <summary>The team in which the match has placed the player.</summary>
    public int TeamId { get; set; }
    public bool IsBot { get; set; }

    public override bool Equals(object? other) => other is MatchmakerRequest request && request.PlayerId == PlayerId;

    public override int GetHashCode() => PlayerId.GetHashCode();
}

/// <summary>The request as the game sends it.</summary>
public sealed class MatchmakerRequestImplementation : MatchmakerRequest
{
    public bool BotOnly { get; set; }
    public bool AllowImmediateSearch { get; set; }
    public string Version { get; set; } = "";
    public int GameModeIndex { get; set; }

    /// <summary>The player's skill level.</summary>
    public float GameDifficulty { get; set; }
    public MatchmakerPlayerData MatchmakerPlayerData { get; set; } = new();
    public int TeamsCount { get; set; }
    public int PlayersInTeam { get; set; }
}

/// <summary>Who is asking for a match, and with what.</summary>
public sealed class MatchmakerPlayerData
{
    public string UserId { get; set; } = "";
    public string Nickname { get; set; } = "";
    public List<EquippedShip> Ships { get; set; } = [];

    /// <summary>A value that is not the index of a team means that any team will do.</summary>
    public int PreferredTeam { get; set; }
    public int Rank { get; set; }

    /// <summary>The most humans that the player should have to face.</summary>
    public int MaxRivalPlayer { get; set; }
    public List<AvailableMapData> AvailableMaps { get; set; } = [];

    /// <summary>The map of the player's last battle; null before the first.</summary>
    public string? LastMap { get; set; }

    /// <summary>Removes the map of the last battle, so that another one is drawn, unless there is no other.</summary>
    public void ExcludeLastMap()
    {
        if (AvailableMaps.Exists(map => map.Name != LastMap))
            AvailableMaps = AvailableMaps.FindAll(map => map.Name != LastMap);
    }
}

/// <summary>A map that a client can play, with the kinds of weather that it has for the map.</summary>
public sealed class AvailableMapData
{
    public string Name { get; set; } = "";
    public HashSet<string> AvailableEnvironments { get; set; } = [];

    /// <summary>
    /// The hash of the map and these kinds of weather, as the client has them. Null from an older client, which does not send it.
    /// </summary>
    public string? Hash { get; set; }

    /// <summary>A player with another version of the map would sail through islands, or in different waves.</summary>
    public bool IsSameAs(AvailableMapData other) => Name == other.Name && Hash == other.Hash;
}
