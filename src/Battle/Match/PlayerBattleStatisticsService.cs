/*
 * Derives a player's results from the counters of other services and keeps no state, so each call
 * reflects the battle as it stands. GetBattleResult combines victory, the share of the enemy fleet
 * destroyed and the achievements into the descriptor from which MatchResultService works out
 * quality and rewards. GetAchievementsProgress runs each AchievementType through CountOf.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using TamberLib.Progress.Battles;
using Zeph.Net;
using Zeph.Net.Pawns;

namespace Zeph.Match;

/// <summary>Sums up what a player has achieved in the battle.</summary>
public sealed class PlayerBattleStatisticsService
{
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly PlayersGameStatesService _PlayersGameStates = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;

    public bool IsLocalDead => _PlayersGameStates.GetPlayerState(_PlayerIdsService.LocalShortPlayerId).Lose;

    public int GetKillCount(byte shortPlayerId) => _DamageStatistics.GetKills(PawnType.Ship, shortPlayerId);

    /// <summary>
    /// Only Win counts as a victory; any other result leaves HasWin false.
    /// </summary>
    public BattleResultDescriptor GetBattleResult(byte shortPlayerId, MatchResult result) => new()
    {
        HasWin = result is MatchResult.Win,
        EnemyDamageClamp01 = ShareOfEnemyFleet(shortPlayerId),
        Achievements = GetAchievementsProgress(shortPlayerId),
    };

    /// <summary>Every kind of achievement, also those not earned.</summary>
    public List<BattleAchievement> GetAchievementsProgress(byte shortPlayerId) =>
        [.. Enum.GetValues<AchievementType>().Select(type => new BattleAchievement { Type = type, Count = CountOf(type, shortPlayerId) })];

    /// <summary>
    /// Needs an arm for each AchievementType. GetAchievementsProgress walks through the whole enum,
    /// so a single kind without one makes it throw, and GetBattleResult with it.
    /// </summary>
    int CountOf(AchievementType type, byte player) => type switch
    {
        AchievementType.ShipKills => GetKillCount(player),
        AchievementType.ShipAssistKills => _DamageStatistics.GetAssistKillPawns(PawnType.Ship, player),
        AchievementType.HelicopterKills => _DamageStatistics.GetKills(PawnType.Helicopter, player),
        AchievementType.PlaneKills => _DamageStatistics.GetKills(PawnType.Airplane, player),
        AchievementType.LandingPawnKills => _DamageStatistics.GetKills(PawnType.Landing, player),
        AchievementType.Arsons => _DamageStatistics.GetAppliedStatusEffectCount(StatusEffectType.Fire, player),
        AchievementType.WaterBreakthroughs => _DamageStatistics.GetAppliedStatusEffectCount(StatusEffectType.Sink, player),
        AchievementType.Crit => _DamageStatistics.GetAppliedCritCount(player),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "Nothing counts this achievement."),
    };

    /// <summary>Each enemy ship weighs the same, and gives at most its full health.</summary>
    decimal ShareOfEnemyFleet(byte player)
    {
        byte team = _TeamService.GetPlayerTeam(player);
        var damage = _DamageStatistics.GetDamagedPawns(player);
        // With two enemy ships of 1000 health, 500 damage to one and 1500 to the other give (0.5 +
        // 1) / 2 = 0.75. An untouched ship counts as 0 and lowers the average. DefaultIfEmpty
        // makes the share 0 when there are no enemies, where Average alone would throw.
        return _PlayerConfigs.Players.Where(other => other.Team != team).SelectMany(enemy => enemy.Ships)
            .Select(ShareOf).DefaultIfEmpty().Average();

        decimal ShareOf(uint ship)
        {
            float fullHealth = _HealthService.GetMaxHealth(ship);
            // Ships without a known maximum health count as 0, which avoids a division by zero.
            return fullHealth > 0 ? (decimal)Maths.Clamp01(damage.GetValueOrDefault(ship) / fullHealth) : 0;
        }
    }
}
