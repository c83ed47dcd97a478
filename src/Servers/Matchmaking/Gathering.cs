using TamberLib.Remote.Matchmaking;
using Request = TamberLib.Remote.Matchmaking.MatchmakerRequestImplementation;

namespace Quill.Matchmaking;

/// <summary>
/// The players who will share one match. While it is open, others may join. Then bots take the remaining places, the master is asked to
/// create the room, and the others are sent there once it exists.
/// </summary>
sealed class Gathering
{
    const int AnyTeam = -1;

    readonly List<Seeker> _Seekers = [];
    MatchmakerMatchImplementation? _Match;

    public IReadOnlyList<Seeker> Seekers => _Seekers;
    public bool IsOpen => _Match is null;
    public bool IsFull => _Seekers.Count == Places;

    /// <summary>Whether it stays open longer than usual, for players who shared the last match of somebody here.</summary>
    public bool WaitsForFriends { get; set; }

    /// <summary>The time until it closes or, after that, the time during which only its master may create the room.</summary>
    public ITimer? Deadline { get; set; }

    public Seeker Master => _Seekers[0];

    int Places => Master.Request.TeamsCount * Master.Request.PlayersInTeam;

    public bool Suits(Request request) => WantsSame(request)
        && HasVersionOf(request)
        && CommonMaps([.. _Seekers.Select(seeker => seeker.Request), request]).Count > 0;

    /// <summary>Whether the player could join if their game did not differ from those of the others.</summary>
    public bool WantsSame(Request request) => IsOpen && !request.BotOnly && KindOf(request) == KindOf(Master.Request);

    public bool HasVersionOf(Request request) => request.Version == Master.Request.Version;

    public void Add(Seeker seeker)
    {
        _Seekers.Add(seeker);
        Report(new MatchingStatsImplementation(_Seekers.Count, Map: null));
    }

    /// <summary>A player who leaves after the master was asked stays in the match, like one who never finishes loading.</summary>
    public void Remove(Seeker seeker)
    {
        _Seekers.Remove(seeker);
        if (IsOpen)
            Report(new MatchingStatsImplementation(_Seekers.Count, Map: null));
    }

    /// <summary>Creates the match for the players who are here now, and asks the first one to host it.</summary>
    public void Close()
    {
        var requests = _Seekers.ConvertAll(seeker => seeker.Request);
        var master = Master.Request.MatchmakerPlayerData;
        master.AvailableMaps = CommonMaps(requests);
        master.ExcludeLastMap();
        _Match = new MatchmakerMatchImplementation(Places, Master.Request.TeamsCount);
        if (requests.Count > 1)
            Divide(requests);
        requests.ForEach(_Match.FillTeam);
        _Match.MatchRank = (int)MedianOf(requests, request => request.MatchmakerPlayerData.Rank);
        _Match.MatchDifficulty = (float)MedianOf(requests, request => request.GameDifficulty);
        for (int bot = 0; !_Match.IsFull; bot++)
            _Match.FillTeam(Bot(bot));
        Report(_Match.Stats);
        AskToHost(Master);
    }

    public bool AwaitsAnswer(Seeker seeker, Guid matchId) => _Match?.Id == matchId && seeker == Master;

    public void SendOthersToRoom()
    {
        foreach (var seeker in _Seekers.Skip(1))
            seeker.Tell(new ServerJoinMatch<Request, MatchmakerMatchImplementation> { Match = _Match! });
    }

    /// <summary>The first of them to reach the host of rooms creates the room, and the later ones are let into it.</summary>
    public void HaveOthersHostToo()
    {
        foreach (var seeker in _Seekers.Skip(1))
            AskToHost(seeker);
    }

    static (int, int, int) KindOf(Request request) => (request.GameModeIndex, request.TeamsCount, request.PlayersInTeam);

    /// <summary>
    /// The bots must suit everybody, whoever came first. For an even number of requests it is the mean of the middle two.
    /// </summary>
    static double MedianOf(List<Request> requests, Func<Request, double> value)
    {
        var sorted = requests.Select(value).Order().ToList();
        return (sorted[(sorted.Count - 1) / 2] + sorted[sorted.Count / 2]) / 2;
    }

    /// <summary>
    /// The strongest ship sails with the weakest, and friends with equal ships are sometimes on the same side, sometimes not. Requested
    /// teams are ignored, because a pair of the best players would otherwise beat everybody else. Beginners are not turned away, so that
    /// friends can play together, but they are on the larger side, which meets fewer humans.
    /// </summary>
    static void Divide(List<Request> requests)
    {
        int teams = requests[0].TeamsCount;
        int first = SeededRandom.Shared.Range(0, teams);
        var ranked = requests.Select(request => request.MatchmakerPlayerData)
            .OrderByDescending(player => player.Rank).ThenBy(_ => SeededRandom.Shared.NextUInt()).ToList();
        for (int place = 0; place < ranked.Count; place++)
        {
            // Back and forth: 0 1, 1 0, 0 1.
            var (round, turn) = (place / teams, place % teams);
            ranked[place].PreferredTeam = (first + (round % 2 == 0 ? turn : teams - 1 - turn)) % teams;
        }

        if (ranked.Count % teams != 0)
            ranked[^1].PreferredTeam = ranked.SkipLast(1).Reverse().MinBy(player => player.MaxRivalPlayer)!.PreferredTeam;
    }

    /// <summary>
    /// The maps that all of these players can play. One is drawn only when the gathering closes, so that players of different ranks can
    /// meet.
    /// </summary>
    static List<AvailableMapData> CommonMaps(List<Request> requests) => requests[0].MatchmakerPlayerData.AvailableMaps.FindAll(
        map => requests.TrueForAll(request => request.MatchmakerPlayerData.AvailableMaps.Exists(map.IsSameAs)));

    static Request Bot(int number)
    {
        var id = Guid.NewGuid();
        var captain = new MatchmakerPlayerData { UserId = id.ToString(), Nickname = $"bot_{number}", PreferredTeam = AnyTeam };
        return new Request { PlayerId = id, IsBot = true, MatchmakerPlayerData = captain };
    }

    void AskToHost(Seeker seeker) => seeker.Tell(new ServerHostMatch<Request, MatchmakerMatchImplementation> { Match = _Match! });

    void Report(MatchingStatsImplementation stats)
    {
        foreach (var seeker in _Seekers)
            seeker.Tell(new ServerMatchingStatus<MatchingStatsImplementation> { State = stats });
    }
}
