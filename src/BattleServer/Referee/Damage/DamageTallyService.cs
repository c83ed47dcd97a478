using Quill.Referee.Pawns;
using Quill.Referee.Players;

namespace Quill.Referee.Damage;

/// <summary>
/// Counts how much health each player has taken from each enemy unit, until the match ends. Clients hear of hits early, late or never, so
/// only the room's count is the same for all.
/// </summary>
public sealed class DamageTallyService : IService, ISnapshotDataProvider<List<DealtDamageSnapshot>>
{
    public const int ReservedSnapshotsCount = 50;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    readonly OrderedDictionary<(byte Dealer, uint Victim), float> _Dealt = [];
    readonly PaddedRows<DealtDamageSnapshot> _Rows =
        new(ReservedSnapshotsCount, new() { VictimGameId = GameEntityIdExtension.NULL_GAME_ID });
    bool _IsClosed;

    public List<DealtDamageSnapshot> SnapshotData => _Rows.Pad(_Dealt.Select(entry => new DealtDamageSnapshot
    {
        DealerShortPlayerId = entry.Key.Dealer,
        VictimGameId = entry.Key.Victim,
        Amount = entry.Value,
    }));

    public void Initialize() => _SignalBus.Subscribe<GameEndRuleSignal>(_ => _IsClosed = true, this);

    /// <param name="damage">What the victim has really lost, which for the last blow is less than its force.</param>
    public void Add(uint dealerGameId, uint victimGameId, float damage)
    {
        byte dealer = dealerGameId.GetShortPlayerId();
        bool areUnits = _PawnService.IsPawn(dealerGameId.GetPawnId()) && _PawnService.IsPawn(victimGameId);
        if (_IsClosed || !areUnits || !_TeamService.AreEnemies(dealer, victimGameId.GetShortPlayerId()))
            return;
        _Dealt.TryGetValue((dealer, victimGameId), out float before);
        _Dealt[(dealer, victimGameId)] = before + damage;
    }
}
