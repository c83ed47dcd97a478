using Quill.Protocol;
using Quill.Referee.Pawns;
using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Match;

/// <summary>Counts for each player the damage dealt to enemies and the enemies destroyed.</summary>
public sealed class DamageStatisticsService : ILoadableService, IUnloadableService, IDamageStatistics
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    readonly Dictionary<byte, float> _PlayerTotalDamage = [];
    readonly Dictionary<(PawnType, byte), int> _Kills = [];

    public void Load() => _SignalBus.Subscribe<KillSignal>(OnKill, this);

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);

    public float GetPlayerTotalDamage(byte shortPlayerId) => _PlayerTotalDamage.GetValueOrDefault(shortPlayerId);

    public int GetKills(PawnType type, byte shortPlayerId) => _Kills.GetValueOrDefault((type, shortPlayerId));

    public void AddDamage(uint targetGameId, uint dealerSourceId, float damage)
    {
        byte dealer = dealerSourceId.GetShortPlayerId();
        if (damage < 0 && AreEnemies(dealerSourceId, targetGameId))
            _PlayerTotalDamage[dealer] = GetPlayerTotalDamage(dealer) - damage;
    }

    public void AddHit(uint targetGameId, uint hitSourceId) { }

    public void AddCrit(byte shortPlayerId) { }

    public void AddStatusEffect(StatusEffectType type, byte shortPlayerId) { }

    bool AreEnemies(uint dealerId, uint victimId) => _PawnService.IsPawn(dealerId.GetPawnId()) && _PawnService.IsPawn(victimId)
        && !_TeamService.IsAlly(dealerId.GetShortPlayerId(), victimId.GetShortPlayerId());

    void OnKill(KillSignal kill)
    {
        if (!AreEnemies(kill.DealerId, kill.VictimId))
            return;
        var key = (_PawnService.GetPawnType(kill.VictimId), kill.DealerId.GetShortPlayerId());
        _Kills[key] = _Kills.GetValueOrDefault(key) + 1;
        _SignalBus.FireSignal(new AchievementUpdateSignal(kill.DealerId.GetShortPlayerId()));
        _SignalBus.FireSignal(new KillAnalyzeSignal(kill.VictimId, kill.DealerId));
    }
}
