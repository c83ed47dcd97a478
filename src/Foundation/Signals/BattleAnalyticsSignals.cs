using Quill.Protocol;

namespace Zeph.Signals;

/// <summary>The first ship has been chosen or bought.</summary>
public readonly record struct AnalyticsInitialShipSelected(string ShipId);

/// <summary>The menu's play button has been pressed.</summary>
public readonly record struct AnalyticsBattleButtonClicked;

/// <summary>A match is being asked for with this ship; the index is the player's count of battles.</summary>
public readonly record struct AnalyticsMatchRequestedSignal(int MatchIndex, string ShipId, int MatchRank);

/// <summary>The search for a match has ended after <c>MMTime</c> whole seconds.</summary>
public readonly record struct AnalyticsMatchmakingSignal(int MMTime, int EnemyBotCount, int AllyBotCount, string Result)
{
    public AnalyticsMatchmakingSignal(MatchmakingResultType result, int seconds, int enemyBotCount, int allyBotCount)
        : this(seconds, enemyBotCount, allyBotCount, result.ToString())
    {
    }
}

/// <summary>A map starts to load, except for a test drive.</summary>
public readonly record struct AnalyticsMatchSceneLoadStarted(string SceneName, int MatchIndex, int MatchRank);

/// <summary>A map has loaded, except for a test drive.</summary>
public readonly record struct AnalyticsMatchSceneLoadCompleted(string SceneName, int MatchIndex, int MatchRank);

/// <summary>A battle has failed to load; carries the last stage reached.</summary>
public readonly record struct ErrorLoadGameAnalyticsSignal(PotentialErrorStatus ErrorStatus, string GameServer);

/// <summary>There was a connection problem during a battle.</summary>
public readonly record struct ErrorConnectionGameAnalyticsSignal(string GameServer);

/// <summary>The start of a battle has been counted in the player's state.</summary>
public readonly record struct AnalyticsStartMatchSignal;

/// <summary>A match with an id has started.</summary>
public readonly record struct AnalyticsMatchStartedSignal(
    int MatchIndex, string ShipId, int MatchRank, int LocalPlayerShipRank, float PlayerSkillLevel, string MatchId, string MapId,
    int RealPlayersCount);

/// <summary>The local player has sunk a ship.</summary>
public readonly record struct AnalyticsKillShipSignal(
    int MatchIndex, string MatchId, string MapId, int MatchDuration, int RemainingEnemyCount, string Coordinates, string CoordinatesEnemy,
    int LocalPlayerKills, string LocalPlayerShipId, string LocalPlayerVehicleId, PawnType LocalPlayerVehicleType, int LocalPlayerShipRank,
    string EnemyShipId, int EnemyShipRank, int LocalPlayerRepairUse, int LocalPlayerFlareUse, string WeaponId, string WeaponType);

/// <summary>The local player's ship has been sunk.</summary>
public readonly record struct AnalyticsDeathShipSignal(
    int MatchIndex, string MatchId, string MapId, int MatchDuration, int RemainingEnemyCount, string Coordinates, string CoordinatesEnemy,
    int LocalPlayerKills, string LocalPlayerShipId, string LocalPlayerVehicleId, PawnType LocalPlayerVehicleType, int LocalPlayerShipRank,
    string EnemyShipId, int EnemyShipRank, int LocalPlayerRepairUse, int LocalPlayerFlareUse, string LocalPlayerRepairStatus,
    string LocalPlayerFlareStatus);

/// <summary>The match is over and its result known.</summary>
public readonly record struct AnalyticsMatchCompletedSignal(
    int MatchIndex, string MatchId, string MapId, string MatchResult, int MatchRank, string LocalPlayerShipId, int LocalPlayerShipRank,
    int LocalPlayerKills, int MatchDuration, int LocalPlayerDeaths, int PlayersDeaths, int LocalPlayerRepairUse, int LocalPlayerFlareUse,
    int LocalPlayerPawnLaunch, int LocalPlayerShipDealDamage, int LocalPlayerShipDamageReceived, int RewardExp, int RewardSoft,
    decimal BattleQuality, int BattleGrade);

/// <summary>A button of the result screen has been used.</summary>
public readonly record struct AnalyticsBattleResultPanelActionSignal(
    int MatchIndex, string MatchId, string MapId, string MatchResult, BattleResultPanelAction Action);

/// <summary>A window of frame-rate and ping samples has closed; the damage is that since the last report.</summary>
public readonly record struct AnalyticsScenePerformanceSignal(
    int MatchIndex, string MatchId, string MapId, int MinFps, int AvgFps, int AvgPing, int MaxPing, int Lags, int Spikes,
    string Coordinates, int GraphicsPresets, int FpsLimit, int DealDamage, int ReceiveDamage, string LocalPlayerVehicleId,
    PawnType LocalPlayerVehicleType);
