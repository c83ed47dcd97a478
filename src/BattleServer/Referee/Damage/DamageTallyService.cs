using Quill.Referee.Pawns;
using Quill.Referee.Players;

namespace Quill.Referee.Damage;

/// <summary>
/// Counts the damage of each player to each enemy unit, until the match ends. Clients learn of hits early, late or never, so only the
/// room's count is the same for everybody.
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

    /// <param name="damage">The health that the victim has actually lost. For the final hit this is less than the hit's damage.</param>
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
