using Quill.Protocol;
using TamberLib.Battles;
using VantorDI;

namespace Zeph.Match;

/// <summary>Sums up what a player has achieved in the battle.</summary>
public sealed class PlayerBattleStatisticsService
{
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;

    public List<BattleAchievement> GetAchievementsProgress(byte shortPlayerId) =>
        [new() { Type = AchievementType.ShipKills, Count = _DamageStatistics.GetKills(PawnType.Ship, shortPlayerId) }];
}
