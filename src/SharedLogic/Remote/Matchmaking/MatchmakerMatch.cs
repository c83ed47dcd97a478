using System.Text.Json.Serialization;

namespace TamberLib.Remote.Matchmaking;

/// <summary>Why a matchmaker has dropped a request. The numbers are sent.</summary>
public enum KickReason { Unknown, Timeout, Disconnect, Rebellion }

/// <summary>The progress of a search.</summary>
/// <param name="PlayersInRoom">Bots included.</param>
/// <param name="Map">Null until the first human player has determined it.</param>
public sealed record MatchingStatsImplementation(int PlayersInRoom, string? Map);

public sealed record MatchmakerTeam(byte Id, List<MatchmakerRequestImplementation> Players);

/// <summary>
/// A match that fills with players. The first human player is its master and decides rank, difficulty and map; later ones can only narrow
/// the choice of weather. Players may join, read and leave it from several threads.
/// </summary>
public sealed class MatchmakerMatchImplementation
{
    readonly Lock _Sync = new();
    readonly int _PlayersCount;
    SeededRandom _Random;

    /// <summary>For deserialization: the number of places is not sent.</summary>
    [JsonConstructor]
    public MatchmakerMatchImplementation() { }

    public MatchmakerMatchImplementation(int playersCount, int teamsCount)
    {
        _PlayersCount = playersCount;
        _Random = new SeededRandom(SeededRandom.Shared.NextUInt());
        Id = _Random.NextGuid();
        Teams = [.. Enumerable.Range(0, teamsCount).Select(id => new MatchmakerTeam((byte)id, []))];
    }

    public Guid Id { get; set; }
    public List<MatchmakerTeam> Teams { get; init; } = [];
    public int MatchRank { get; set; }
    public int MaxRivalPlayer { get; set; }
    public string? MatchMap { get; set; }
    public float MatchDifficulty { get; set; }
    public HashSet<string> AvailableEnvironments { get; set; } = [];

    /// <summary>Empty while there is no human player.</summary>
    public Guid MasterPlayerId { get; set; }

    /// <summary>Bots take the remaining places, so the match counts as full.</summary>
    public bool MatchWithBots { get; set; }
    public TimeSpan MaxSearchTime { get; set; }
    public bool MaxRivalPlayersAchieved => Teams.TrueForAll(team => team.Players.Count >= MaxRivalPlayer);

    /// <summary>A new list of all players, team by team.</summary>
    [JsonIgnore]
    public List<MatchmakerRequestImplementation> Party
    {
        get
        {
            lock (_Sync)
                return [.. Teams.SelectMany(team => team.Players)];
        }
    }

    [JsonIgnore] public MatchmakerRequestImplementation? Master => Party.Find(player => player.PlayerId == MasterPlayerId);
    [JsonIgnore] public MatchingStatsImplementation Stats => new(Party.Count, MatchMap);
    [JsonIgnore] public int CountBots => Party.Count(player => player.IsBot);
    [JsonIgnore] public bool IsFull => MatchWithBots || Party.Count == _PlayersCount;

    /// <summary>False for an account that already has a place.</summary>
    [UnusedByGame]
    public bool FillAvailable(MatchmakerRequestImplementation request) =>
        !Party.Exists(player => player.MatchmakerPlayerData.UserId == request.MatchmakerPlayerData.UserId);

    /// <summary>The first human player must offer a map, and every later one must have the map that was drawn.</summary>
    public void FillTeam(MatchmakerRequestImplementation request)
    {
        lock (_Sync)
        {
            var player = request.MatchmakerPlayerData;
            if (!request.IsBot && MasterPlayerId == Guid.Empty)
                MakeMaster(request);
            else if (!request.IsBot)
                AvailableEnvironments.IntersectWith(player.AvailableMaps.First(map => map.Name == MatchMap).AvailableEnvironments);
            var team = GetTeamToFill(player.PreferredTeam);
            team.Players.Add(request);
            request.TeamId = team.Id;
        }
    }

    /// <summary>When the master leaves, the next human player takes over; the master's decisions stay.</summary>
    [UnusedByGame]
    public void Leave(Guid playerId)
    {
        lock (_Sync)
        {
            if (Teams.Find(other => TeamContainsPlayer(other, playerId)) is not { } team)
                return;

            team.Players.RemoveAll(player => player.PlayerId == playerId);
            Log.Info($"Leaving match {Id} user {playerId}");
            if (playerId == MasterPlayerId)
                MasterPlayerId = Party.Find(player => !player.IsBot)?.PlayerId ?? Guid.Empty;
        }
    }

    static bool TeamContainsPlayer(MatchmakerTeam team, Guid playerId) => team.Players.Exists(player => player.PlayerId == playerId);

    void MakeMaster(MatchmakerRequestImplementation request)
    {
        var player = request.MatchmakerPlayerData;
        var map = _Random.Pick(player.AvailableMaps);
        MasterPlayerId = request.PlayerId;
        MatchRank = player.Rank;
        MaxRivalPlayer = player.MaxRivalPlayer;
        MatchDifficulty = request.GameDifficulty;
        MatchMap = map.Name;
        AvailableEnvironments = [.. map.AvailableEnvironments];
    }

    MatchmakerTeam GetTeamToFill(int preferredTeam)
    {
        if (Teams.ElementAtOrDefault(preferredTeam) is { } preferred && preferred.Players.Count < _PlayersCount / Teams.Count)
            return preferred;
        return Teams.TrueForAll(team => team.Players.Count == 0) ? _Random.Pick(Teams) : Teams.MinBy(team => team.Players.Count)!;
    }
}
