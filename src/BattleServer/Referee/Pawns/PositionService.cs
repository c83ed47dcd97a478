using Quill.Referee.Players;

namespace Quill.Referee.Pawns;

/// <summary>Stores the last reported positions of pawns, and publishes them for players whose client has left.</summary>
public sealed class PositionService : IService, ISnapshotDataProvider<List<ShipPositionSnapshot>>
{
    /// <summary>
    /// How many metres a ship may be ahead of the fastest possible ship: reports come early or late, and a client that takes her over may
    /// see her elsewhere.
    /// </summary>
    const float MaxAhead = 60;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly AIService? _AIService;

    readonly Dictionary<uint, PositionContainer> _Positions = [];

    /// <summary>The players whose client has left, and whose pawns, with those that are launched later, are published.</summary>
    readonly HashSet<byte> _LeftBehind = [];

    /// <summary>How far each ship is ahead of the fastest possible ship on the same course, and when that was calculated.</summary>
    readonly Dictionary<uint, (float Metres, int At)> _Leads = [];

    public List<ShipPositionSnapshot> SnapshotData =>
    [
        .. from entry in _Positions
           where _LeftBehind.Contains(entry.Key.GetShortPlayerId())
           let last = entry.Value
           select new ShipPositionSnapshot { GameId = entry.Key, Position = last.Position, Rotation = last.Rotation, Speed = last.Speed },
    ];

    public void Initialize() => _SignalBus.Subscribe<PlayerLeftSignal>(OnPlayerLeft, this);

    public PositionContainer? GetPosition(uint gameId) => _Positions.GetValueOrDefault(gameId);

    /// <summary>Whether the ship has travelled further than any ship could.</summary>
    public bool IsTooFast(uint gameId) => _Leads.GetValueOrDefault(gameId).Metres > MaxAhead;

    public void UpdatePosition(uint gameId, SharedVector3 position, byte rotation, byte speed)
    {
        if (!_PawnService.IsPawn(gameId))
            return;

        if (_PawnService.IsShip(gameId))
            _Leads[gameId] = LeadAt(gameId, position);
        if (GetPosition(gameId) is not { } last)
        {
            last = new PositionContainer();
            _Positions.Add(gameId, last);
        }

        last.Position = position;
        last.Rotation = rotation;
        last.Speed = speed;
    }

    /// <summary>A single leap is forgiven, and a ship that keeps to the limits again is soon trusted.</summary>
    (float Metres, int At) LeadAt(uint ship, Vector3 place)
    {
        int now = Clock.Current.TickCount;
        if (GetPosition(ship) is not { } last || !_Leads.TryGetValue(ship, out var lead))
            return (0, now);
        float leap = Math.Min(Vector3.Distance(last.Position, place), MaxAhead);
        float possible = FairPlay.FastestShip * Maths.TicksBetween(lead.At, now) / 1000f;
        return (Math.Clamp(lead.Metres + leap - possible, 0, 2 * MaxAhead), now);
    }

    /// <summary>
    /// Also covers the bots that the leaver's client ran. The service for bots has already received this signal, so it lists the leaver as
    /// their previous owner.
    /// </summary>
    void OnPlayerLeft(PlayerLeftSignal signal)
    {
        byte leaver = _PlayerIdsService.GetShortPlayerId(signal.UserId);
        _LeftBehind.Add(leaver);
        _LeftBehind.UnionWith(_AIService?.GetPreviousControlledBots(leaver) ?? []);
    }
}

sealed class UpdatePositionHandler : BattleMessageHandler<UpdatePositionMessage>
{
    [Dependency] readonly PositionService _PositionService = null!;

    protected override bool IsAllowed(UpdatePositionMessage message) => SenderCommands(message.GameId);

    protected override void Handle(UpdatePositionMessage message) =>
        _PositionService.UpdatePosition(message.GameId, message.Position, message.Rotation, message.Speed);
}
