using Quill.Referee.Players;

namespace Quill.Referee.Pawns;

/// <summary>Keeps where pawns were last reported, and publishes that for those whose client has left.</summary>
public sealed class PositionService : IService, ISnapshotDataProvider<List<ShipPositionSnapshot>>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly AIService? _AIService;

    readonly Dictionary<uint, PositionContainer> _Positions = [];
    readonly Dictionary<uint, PositionContainer> _DataForSnapshot = [];

    public List<ShipPositionSnapshot> SnapshotData =>
    [
        .. from entry in _DataForSnapshot
           let last = entry.Value
           select new ShipPositionSnapshot { GameId = entry.Key, Position = last.Position, Rotation = last.Rotation, Speed = last.Speed },
    ];

    public void Initialize() => _SignalBus.Subscribe<PlayerLeftSignal>(OnPlayerLeft, this);

    public PositionContainer? GetPosition(uint gameId) => _Positions.GetValueOrDefault(gameId);

    public void UpdatePosition(uint gameId, SharedVector3 position, byte rotation, byte speed)
    {
        if (!_PawnService.IsPawn(gameId))
            return;

        var last = _Positions[gameId] = GetPosition(gameId) ?? new PositionContainer();
        (last.Position, last.Rotation, last.Speed) = (position, rotation, speed);
    }

    // The bots' service has heard this signal already, so the leaver is their previous owner by now.
    void OnPlayerLeft(PlayerLeftSignal signal)
    {
        byte leaver = _PlayerIdsService.GetShortPlayerId(signal.UserId);
        var bots = _AIService?.GetPreviousControlledBots(leaver) ?? [];
        foreach (uint pawn in bots.Append(leaver).SelectMany(_PawnService.GetPlayerPawns))
        {
            if (GetPosition(pawn) is { } last)
                _DataForSnapshot[pawn] = last;
        }
    }
}

sealed class UpdatePositionHandler : BattleMessageHandler<UpdatePositionMessage>
{
    [Dependency] readonly PositionService _PositionService = null!;

    protected override bool IsAllowed(UpdatePositionMessage message) => SenderCommands(message.GameId);

    protected override void Handle(UpdatePositionMessage message) =>
        _PositionService.UpdatePosition(message.GameId, message.Position, message.Rotation, message.Speed);
}
