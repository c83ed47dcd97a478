using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Services;
using Quill.Signals;
using TamberLib.Progress.Battles;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Net.Pawns;

namespace Zeph.Match;

/// <summary>Knows for every player what they have done to the enemy. Damage and kills are the room's count, so all players see the same.</summary>
public sealed class DamageStatisticsService
    : ILoadableService, IUnloadableService, IDamageStatistics, ISnapshotDataUpdateReceiver<List<DealtDamageSnapshot>>
{
    /// <summary>The share of a unit's full health that counts as an assist in destroying it.</summary>
    const float AssistShare = 0.1f;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;

    readonly Dictionary<byte, Tally> _Players = [];
    readonly Dictionary<uint, int> _AbilityUses = [];
    readonly LocalDamageReport _LocalDamage = new();

    public void Load()
    {
        foreach (var player in _PlayerConfigs.Players)
            _Players.Add(_PlayerIdsService.GetShortId(player.Id), new Tally());
        _Container.Inject(_LocalDamage);
        _LocalDamage.Load();
        _SignalBus.Subscribe<KillSignal>(OnKill, this);
        _SignalBus.Subscribe<UseAbilityStatisticSignal>(use => CountOne(_AbilityUses, use.AbilityGameId), this);
        _SignalBus.Subscribe<SpawnSquadronStatisticSignal>(OnLaunch, this);
    }

    public void Unload() => _LocalDamage.Unload();

    public void ReceiveSnapshotDataUpdate(List<DealtDamageSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is { DealerShortPlayerId: { } dealer, VictimGameId: { } victim and not GameEntityIdExtension.NULL_GAME_ID, Amount: { } dealt }
                && _Players.TryGetValue(dealer, out var tally))
                tally.DamageToPawns[victim] = dealt;
        }

        // Summed from scratch each time, as sums that grow in steps would differ in their last digit.
        foreach (var tally in _Players.Values)
            tally.TotalDamage = tally.DamageToPawns.Values.Sum();
    }

    public float GetPlayerTotalDamage(byte shortPlayerId) => _Players[shortPlayerId].TotalDamage;

    public IReadOnlyDictionary<uint, float> GetDamagedPawns(byte shortPlayerId) => _Players[shortPlayerId].DamageToPawns;

    public float GetDamageReceived(uint pawnId) => _Players.Values.Sum(tally => tally.DamageToPawns.GetValueOrDefault(pawnId));

    public int GetKills(PawnType type, byte shortPlayerId) => DeedsOf(shortPlayerId).Kills.GetValueOrDefault(type);

    /// <summary>Kills of everything but ships.</summary>
    public int GetPawnKills(byte shortPlayerId) => DeedsOf(shortPlayerId).Kills.Values.Sum() - GetKills(PawnType.Ship, shortPlayerId);

    public int GetAssistKillPawns(PawnType type, byte shortPlayerId) =>
        DeedsOf(shortPlayerId).Assisted.Count(pawn => _PawnService.GetPawnType(pawn) == type);

    public int GetAppliedStatusEffectCount(StatusEffectType type, byte shortPlayerId) =>
        DeedsOf(shortPlayerId).StatusEffects.GetValueOrDefault(type);

    public int GetAppliedCritCount(byte shortPlayerId) => DeedsOf(shortPlayerId).Crits;

    /// <summary>How often the ship's player has sent out a squadron. Escorts do not count, since they sail with her from the start.</summary>
    public int GetPawnLaunchCount(uint shipId) => _Players[shipId.GetShortPlayerId()].Launches;

    /// <param name="kind">The default kind counts all abilities, and either kind of repair counts both.</param>
    public int GetUseAbility(uint pawnId, AbilityType kind) => _AbilityConfigs.Abilities
        .Where(ability => ability.GameId.GetPawnId() == pawnId && IsOfKind((AbilityType)ability.AbilityType, kind))
        .Sum(ability => _AbilityUses.GetValueOrDefault(ability.GameId));

    public static bool IsOfKind(AbilityType ability, AbilityType kind) => kind switch
    {
        AbilityType.Default => true,
        AbilityType.InstantHeal or AbilityType.LongHeal => ability is AbilityType.InstantHeal or AbilityType.LongHeal,
        _ => ability == kind,
    };

    public BattleDiary WriteDiary() => new()
    {
        Deeds = _Players.ToDictionary(player => player.Key, player => player.Value.Deeds),
        Fallen = _HealthService.Fallen,
        DamageByWeaponSlot = _LocalDamage.ByWeaponSlot,
        DamageByPawnSubtype = _LocalDamage.ByPawnSubtype,
    };

    /// <summary>
    /// Continues from the diary that was written before this game was started. Must be called before the room's first message.
    /// </summary>
    public void Restore(BattleDiary past)
    {
        foreach (var (player, tally) in _Players)
            tally.Deeds = past.Deeds.GetValueOrDefault(player, tally.Deeds);
        _HealthService.Fallen.UnionWith(past.Fallen);
        _LocalDamage.Restore(past);
    }

    /// <summary>Reports the damage that this client's player has dealt at once, before the room has counted it.</summary>
    public void AddDamage(uint targetGameId, uint dealerSourceId, float damage)
    {
        if (damage < 0 && _PlayerIdsService.IsLocal(dealerSourceId.GetShortPlayerId()) && AreEnemies(dealerSourceId, targetGameId))
            _LocalDamage.AddDamage(targetGameId, dealerSourceId, -damage);
    }

    /// <summary>Tells the challenges of the whole battle.</summary>
    public void ReportLocalDamage() => _LocalDamage.ReportBattle(GetPlayerTotalDamage(_PlayerIdsService.LocalShortPlayerId));

    public void AddHit(uint targetGameId, uint hitSourceId) => _LocalDamage.AddHit(targetGameId, hitSourceId);

    public void AddCrit(byte shortPlayerId)
    {
        if (!_Players.TryGetValue(shortPlayerId, out var tally))
            return;

        tally.Deeds.Crits++;
        Announce(shortPlayerId, AchievementType.Crit);
        _SignalBus.FireSignal(new AchievementUpdateSignal(shortPlayerId));
    }

    public void AddStatusEffect(StatusEffectType type, byte shortPlayerId)
    {
        if (!_Players.TryGetValue(shortPlayerId, out var tally))
            return;

        CountOne(tally.Deeds.StatusEffects, type);
        Announce(shortPlayerId, type switch
        {
            StatusEffectType.Fire => AchievementType.Arsons,
            StatusEffectType.Sink => AchievementType.WaterBreakthroughs,
            _ => null,
        });
        _SignalBus.FireSignal(new AchievementUpdateSignal(shortPlayerId));
    }

    static void CountOne<TKey>(Dictionary<TKey, int> counts, TKey key) where TKey : notnull =>
        counts[key] = counts.GetValueOrDefault(key) + 1;

    PlayerDeeds DeedsOf(byte player) => _Players[player].Deeds;

    bool AreEnemies(uint dealerId, uint victimId) => _PawnService.IsPawn(dealerId.GetPawnId()) && _PawnService.IsPawn(victimId)
        && !_TeamService.IsAlly(dealerId.GetShortPlayerId(), victimId.GetShortPlayerId());

    void OnKill(KillSignal kill)
    {
        if (!AreEnemies(kill.DealerId, kill.VictimId))
            return;

        byte killer = kill.DealerId.GetShortPlayerId();
        var type = _PawnService.GetPawnType(kill.VictimId);
        CountOne(DeedsOf(killer).Kills, type);
        CountAssists(kill.VictimId, killer);
        _SignalBus.FireSignal(new AchievementUpdateSignal(killer));
        Announce(killer, type switch
        {
            PawnType.Ship => AchievementType.ShipKills,
            PawnType.Helicopter => AchievementType.HelicopterKills,
            PawnType.Airplane => AchievementType.PlaneKills,
            PawnType.Landing => AchievementType.LandingPawnKills,
            _ => null,
        });
        _SignalBus.FireSignal(new KillAnalyzeSignal(kill.VictimId, kill.DealerId));
    }

    void CountAssists(uint victimId, byte killer)
    {
        float threshold = AssistShare * _HealthService.GetMaxHealth(victimId);
        foreach (var (player, tally) in _Players)
        {
            if (player == killer || !tally.DamageToPawns.TryGetValue(victimId, out float dealt) || dealt < threshold)
                continue;

            tally.Deeds.Assisted.Add(victimId);
            if (_PawnService.IsShip(victimId))
                Announce(player, AchievementType.ShipAssistKills);
        }
    }

    void OnLaunch(SpawnSquadronStatisticSignal launch)
    {
        if (_SquadronInfoService.GetSquadronParticipants(launch.SquadronId) is [var leader, ..]
            && _PawnService.GetPawnType(leader) is not PawnType.Satellite)
            _Players[leader.GetShortPlayerId()].Launches++;
    }

    void Announce(byte player, AchievementType? achievement)
    {
        if (achievement is { } type && _PlayerIdsService.IsLocal(player))
            _SignalBus.FireSignal(new LocalPlayerApplyAchievementSignal(type));
    }

    sealed class Tally
    {
        public readonly Dictionary<uint, float> DamageToPawns = [];
        public float TotalDamage;
        public int Launches;
        public PlayerDeeds Deeds = new();
    }
}
