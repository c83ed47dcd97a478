/*
 * Settles the battle for the local player. SetResult grants the rewards, passes the outcome to the
 * result screen, sends the analytics and then has the battle recorded: at once if the match is
 * finished, otherwise through AwaitLastDeeds when the match ends, the world is disposed of or the
 * application quits. BattleOutcome freezes the rewards and quality at the time of payment, while
 * RecordDeeds reads the statistics anew, so late damage reaches the history but not the pay.
 * SetLeaveResult grants and records nothing, and only sends analytics and completes the tutorial.
 */
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Progress.Battles;
using TamberLib.Progress.HolidayEvents;
using TamberLib.State.Commands;
using TamberLib.Tables;
using Zeph.Analytics;
using Zeph.Hud.Results;
using Zeph.Items;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;
using Zeph.Tutorials;

namespace Zeph.Match;

/// <summary>The outcome of a battle for the local player.</summary>
/// <param name="DailyBonus">The part of the rewards that the ship earns once a day.</param>
/// <param name="OldLevel">The account's level and experience before the rewards.</param>
public sealed record BattleOutcome(
    MatchResult MatchResult, BattleResultDescriptor BattleDescriptor, decimal BattleQuality, IReadOnlyList<RewardDef> Rewards,
    IReadOnlyList<RewardDef> DailyBonus, int OldLevel, int OldExperience)
{
    /// <summary>
    /// If a template occurs more than once, the last entry counts and not the sum: 100 followed by
    /// 150 gives 150. A template that is missing gives 0.
    /// </summary>
    public int RewardOf(string templateId) => Rewards.LastOrDefault(reward => reward.TemplateId == templateId)?.Count ?? 0;
}

/// <summary>
/// Pays for a battle, informs the other systems and enters it in the player's history. A player who leaves earlier gets nothing. One whose
/// ship is lost is paid at once, but what their shots, fires and aircraft still do counts as well.
/// </summary>
public sealed class MatchResultService : BaseMatchResultService
{
    const string LeaveResult = "Leave", CurrencySource = "BattleResult";

    [Dependency] readonly PlayerBattleStatisticsService _PlayerBattleStatistics = null!;
    [Dependency] readonly DamageStatisticsService _DamageStatistics = null!;
    [Dependency] readonly FirstGameTutorialService _FirstGameTutorialService = null!;
    [Dependency] readonly BattleAnalyticsService _BattleAnalyticsService = null!;
    [Dependency] readonly BattleQualityService _BattleQualityService = null!;
    [Dependency] readonly BattleQualityModule _BattleQualityModule = null!;
    [Dependency] readonly DailyShipBattleRewardModule _DailyShipBattleRewardModule = null!;
    [Dependency] readonly HolidayEventBattleRewardModule _HolidayEventBattleRewardModule = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ShowBattleResultService _ShowBattleResultService = null!;
    [Dependency] readonly BattleRankService _BattleRankService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly UnrecordedBattle _UnrecordedBattle = null!;

    byte Player => PlayerIdsService.LocalShortPlayerId;
    int Rank => (int)_BattleRankService.GetPlayerShipRank(PlayerIdsService.LocalPlayerId);
    /// <summary>
    /// Derived from the Lose flag, so it is never more than 1.
    /// </summary>
    int Deaths => _PlayerBattleStatistics.IsLocalDead ? 1 : 0;

    /// <summary>
    /// The template of the ship that fought, whatever the player has chosen since. If the player does not own that ship, it is the chosen
    /// ship's template.
    /// </summary>
    string ShipId
    {
        get
        {
            // TryGetShipId serves here as the test of ownership; the id that it finds is not
            // needed.
            string fought = _BattleRankService.GetPlayerShipInventoryDef(Player).Id;
            return _ShipService.TryGetShipId(fought, out _) ? fought : _ShipService.CurrentShipTemplateId;
        }
    }

    /// <summary>
    /// GrantRewards has to come before the player's result and the analytics, since both are fed
    /// from the outcome it returns.
    /// </summary>
    protected override void SetResult(MatchResult result, EndReason reason)
    {
        _ShowBattleResultService.SetMatchResult(result, reason);
        var outcome = GrantRewards(result);
        _ShowBattleResultService.SetPlayerResult(outcome);
        SignalBus.FireSignal(new FinishBattleSignal(result, ShipId));
        SendAnalytics(outcome);
        _FirstGameTutorialService.CompleteTutorial();
        // A player who is out before the match has finished may still have shots and aircraft
        // under way, so the record waits for them.
        if (GameStateService.CurrentGameState is GameState.Finished)
            RecordDeeds(outcome);
        else
            AwaitLastDeeds(outcome);
    }

    /// <summary>
    /// Zeros stand for the rewards and quality, and the default battle type takes the place of a
    /// descriptor, because none is calculated for a player who leaves.
    /// </summary>
    protected override void SetLeaveResult()
    {
        SendAnalyticsMatchCompleted(LeaveResult, experience: 0, soft: 0, quality: 0, BattleResultDescriptor.DefaultBattleType);
        _FirstGameTutorialService.CompleteTutorial();
    }

    /// <summary>
    /// The order matters: level, experience and both timers are read before CalculateBattleReward.
    /// Read after it, they could already contain this battle's rewards, and the outcome would have
    /// no earlier state to compare with.
    /// </summary>
    BattleOutcome GrantRewards(MatchResult result)
    {
        var descriptor = _PlayerBattleStatistics.GetBattleResult(Player, result);
        descriptor.ShipId = ShipId;
        int oldLevel = _AccountInfoService.Level;
        int oldExperience = _AccountInfoService.Experience;
        decimal quality = _BattleQualityModule.CalculateBattleQuality(descriptor);
        _ShipService.TryGetShipId(ShipId, out string ship);
        // Both timers go back into EarnedSince below, which uses them to tell what this battle has
        // earned from what was there before.
        long holidayTimer = _HolidayEventBattleRewardModule.GetItemTimeOfEnd(ship);
        long dailyTimer = _DailyShipBattleRewardModule.GetItemTimeOfEnd(ship);
        var rewards = SharedLogicCommand.BattleRewardModule.CalculateBattleReward(descriptor);
        List<RewardDef> bonus =
        [
            .. _HolidayEventBattleRewardModule.EarnedSince(holidayTimer, ship),
            .. _DailyShipBattleRewardModule.EarnedSince(dailyTimer, ship),
        ];
        return new BattleOutcome(result, descriptor, quality, rewards, bonus, oldLevel, oldExperience);
    }

    /// <summary>Until the match ends, or the player leaves it for the port or for good.</summary>
    void AwaitLastDeeds(BattleOutcome outcome)
    {
        // Hands over a closure and not a finished record, so each run of it takes the statistics
        // as they stand at that moment.
        _UnrecordedBattle.Keep(() => RecordDeeds(outcome));
        SignalBus.Subscribe<StateChangedSignal>(OnStateChanged, this);
        SignalBus.Subscribe<WorldDisposeSignal>(_ => End(), this);

        // Comes before App.Quitting, where the commands are saved for the last time.
        _VantorEventProvider.OnAppQuit += End;

        // Other changes of state are passed over; leaving the match is caught by the
        // WorldDisposeSignal.
        void OnStateChanged(StateChangedSignal change)
        {
            if (change.NewState is GameState.Finished)
                End();
        }

        // Unhooks itself before recording. Otherwise quitting the application after the match has
        // finished would run this again and enter the battle a second time.
        void End()
        {
            StopListening();
            _VantorEventProvider.OnAppQuit -= End;
            RecordDeeds(outcome);
        }
    }

    /// <summary>
    /// A sunk player's deeds pass through here twice, the first time only to keep the commands. So listeners to these signals may do nothing
    /// but give commands.
    /// </summary>
    void RecordDeeds(BattleOutcome outcome)
    {
        // Sends the local player's damage sums as signals, ahead of the achievements and the
        // history entry.
        _DamageStatistics.ReportLocalDamage();
        // GetAchievementsProgress also returns kinds with a count of 0. They are dropped here, so
        // neither the signals nor the history contain them.
        var achievements = _PlayerBattleStatistics.GetAchievementsProgress(Player).FindAll(achievement => achievement.Count > 0);
        foreach (var achievement in achievements)
            SignalBus.FireSignal(new LocalPlayerAchievementBattleResultSignal(achievement.Type, achievement.Count));
        SharedLogicCommand.BattleHistoryModule.AddBattleHistory(GetSavedBattleInfo(outcome, achievements));
    }

    /// <summary>
    /// Mixes two moments: quality and victory come from the outcome fixed at payment, while kills,
    /// damage and death are read now. A ship sunk with 900 damage whose torpedoes then do 300 more
    /// is entered with 1200, but with the quality it was paid for. The cast cuts off fractions of
    /// damage.
    /// </summary>
    BattleResultFullInfo GetSavedBattleInfo(BattleOutcome outcome, List<BattleAchievement> achievements) => new()
    {
        ShipId = ShipId,
        Kills = _PlayerBattleStatistics.GetKillCount(Player),
        PawnKills = _DamageStatistics.GetPawnKills(Player),
        Death = Deaths,
        Damage = (int)_DamageStatistics.GetPlayerTotalDamage(Player),
        Quality = (decimal)_BattleQualityService
            .GetShowQualityValue(outcome.BattleDescriptor.BattleType, (float)outcome.BattleQuality, Rank),
        HasWin = outcome.BattleDescriptor.HasWin ? 1 : 0,
        Rank = Rank,
        Achievements = achievements,
    };

    /// <summary>
    /// Reports each reward separately as income, then picks experience and soft currency out of the
    /// same list for the summary of the match.
    /// </summary>
    void SendAnalytics(BattleOutcome outcome)
    {
        foreach (var reward in outcome.Rewards)
            SignalBus.ReportMoney(CurrencyCategory.BattleResult, CurrencySource, reward.TemplateId, reward.Count);

        int experience = outcome.RewardOf(ExperienceConstants.ExperienceItemId);
        int soft = outcome.RewardOf(CurrencyConstants.SoftCurrencyItemId);
        SendAnalyticsMatchCompleted($"{outcome.MatchResult}", experience, soft, outcome.BattleQuality, outcome.BattleDescriptor.BattleType);
    }

    /// <summary>
    /// Shared by finished and abandoned battles. The figures not passed in are read at the time of
    /// the call, so for a sunk player they do not include what happens later in the match.
    /// </summary>
    void SendAnalyticsMatchCompleted(string result, int experience, int soft, decimal quality, string battleType)
    {
        if (!_BattleAnalyticsService.CanSendGameEvent)
            return;

        // The id of the ship in this battle, by which abilities, launches and damage received are
        // counted, whereas ShipId names its template. It is 0 if the player has no ship.
        uint ship = _PlayerConfigs.Players[Player].Ships.FirstOrDefault();
        SignalBus.FireSignal(new AnalyticsMatchCompletedSignal(
            MatchIndex: _AccountInfoService.BattlesCount,
            MatchId: _MatchmakerMatchInfo.RoomName,
            MapId: _MatchmakerMatchInfo.Map,
            MatchResult: result,
            MatchRank: _MatchmakerMatchInfo.Rank,
            LocalPlayerShipId: ShipId,
            LocalPlayerShipRank: Rank,
            LocalPlayerKills: _PlayerBattleStatistics.GetKillCount(Player),
            MatchDuration: (int)GameStateService.GetTimeWithStartGameInProgress(),
            LocalPlayerDeaths: Deaths,
            PlayersDeaths: _HealthService.GetShipDeaths(),
            LocalPlayerRepairUse: _DamageStatistics.GetUseAbility(ship, AbilityType.InstantHeal),
            LocalPlayerFlareUse: _DamageStatistics.GetUseAbility(ship, AbilityType.Flare),
            LocalPlayerPawnLaunch: _DamageStatistics.GetPawnLaunchCount(ship),
            LocalPlayerShipDealDamage: (int)_DamageStatistics.GetPlayerTotalDamage(Player),
            LocalPlayerShipDamageReceived: (int)_DamageStatistics.GetDamageReceived(ship),
            RewardExp: experience,
            RewardSoft: soft,
            BattleQuality: quality,
            BattleGrade: (int)_BattleQualityModule.GetBattleQualityType(battleType, quality, Rank)));
    }
}
