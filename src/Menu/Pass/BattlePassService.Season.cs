using TamberLib;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using Zeph.Events;
using Zeph.Profile.Challenges;

namespace Zeph.Pass;

// A season ends in two steps. First it is closed, which pays its challenges; then, once the player has seen what is left on its
// track, the next one is opened.
public sealed partial class BattlePassService
{
    const string NoSeasonId = "none";

    [Dependency] readonly Dictionary<string, BattlePassSeasonDef> _SeasonDefs = null!;
    [Dependency] readonly TutorialModule _TutorialModule = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly UnseenRewards _Unseen = null!;

    public bool BattlePassAvailable => _TutorialModule.IsTutorialComplete(TutorialModule.StartShipTutorialId);
    public bool HasSeason => CurrentSeasonId != "";

    /// <summary>Empty before the first season.</summary>
    public string CurrentSeasonId => _BattlePassModule.CurrentSeason ?? "";

    /// <summary>A season that was removed from the game may have lost its name before its rewards are paid.</summary>
    public string CurrentSeasonNameKey
    {
        get
        {
            string key = "BattlePass/SeasonName/" + CurrentSeasonId;
            return _Localization.Has(key) ? key : "Menu/UIStates/BattlePassUIState";
        }
    }

    public string CurrentSeasonName => HasSeason ? _Localization.Get(CurrentSeasonNameKey) : "";

    /// <summary>0 for the rookie season.</summary>
    public int CurrentSeasonMonth => _SeasonDefs.GetValueOrDefault(CurrentSeasonId)?.MonthNumber ?? 0;

    /// <summary>The end of the season, in ticks.</summary>
    public long SeasonEndTimeSpan => _BattlePassModule.SeasonEndTimeSpan;

    public DateTime SeasonEndTime => new(SeasonEndTimeSpan, DateTimeKind.Utc);
    public bool SeasonEnd => SeasonEndTimeSpan < _SharedTime.Now.Ticks;

    /// <summary>Whether the rookie path has shown the player the pass. Challenges run even before that.</summary>
    public bool IsOpenToPlayer => _RookiePathService.IsFeatureAvailable(Feature.BattlePassView);

    public bool StartBPWindowShowed => _BattlePassModule.StartBPWindowShowed;
    public bool ShouldShowStartBpWindow => _BattlePassModule.ShouldShowStartBpWindow && IsOpenToPlayer;

    /// <summary>
    /// Whether the player has reached a reward that needs a pass: one to claim, or one that buying the pass would still bring. Everybody
    /// has reached level 0, so its rewards are not offered.
    /// </summary>
    public bool ShouldShowBPSeasonEndWindow
    {
        get
        {
            int level = CurrentLevel;
            return AllCurrentSeasonRewards
                .Where(reward => reward.Level <= level && !RewardCollected(reward.Id))
                .Any(reward => reward.Type switch
                {
                    BattlePassRewardType.Premium => HasPremium || level > 0,
                    BattlePassRewardType.Elite => HasElite,
                    _ => false,
                });
        }
    }

    public string GetSeasonId(int month) => _SeasonDefs.Values.FirstOrDefault(season => season.MonthNumber == month)?.Id ?? NoSeasonId;

    /// <summary>Runs whenever the menu is entered without a lesson, and when the lesson about the rookie path ends.</summary>
    public void OnLoad()
    {
        if (!BattlePassAvailable || CheckSeasonEnd())
            return;
        if (DailyChallengesUpdateAvailable)
            RefreshDailys(force: false);
        _SignalBus.FireSignal(new AnaliticsBattlePassUpdateInfoSignal());
        _SignalBus.FireSignal(new InitializeMenuBattlePassSignal());
    }

    /// <summary>For a player who goes from battle to battle. Only the port can end a season, so until then its challenges go on.</summary>
    public void OnBattleRequested()
    {
        if (BattlePassAvailable && !SeasonEnd && DailyChallengesUpdateAvailable)
            RefreshDailys(force: false);
    }

    /// <summary>Closes a season that has ended, and either starts the next one or requests the window that ends the season.</summary>
    public bool CheckSeasonEnd()
    {
        if (!SeasonEnd || !BattlePassAvailable)
            return false;
        var due = DueForDailies;
        if (SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch())
            ReportPaidDailies(due);

        bool saysFarewell = ShouldShowBPSeasonEndWindow && IsOpenToPlayer;
        if (!saysFarewell)
            _Unseen.Add(CurrentSeasonNameKey, ClaimUnclaimedRewards().AsItems());
        _RewardWindowService.ShowUnseen(unasked: true);
        if (saysFarewell)
            _SignalBus.FireSignal(new ShowEndSeasonSignal());
        else
            StartNextSeason();
        return true;
    }

    public void StartNextSeason()
    {
        // The module would throw, and after a command that throws nothing is saved any more.
        if (GetSeasonId(_SharedTime.Now.Month) == NoSeasonId)
        {
            Log.Once(LogLevel.Error, $"No season with monthNumber {_SharedTime.Now.Month}. Check defs");
            return;
        }

        string oldSeasonId = CurrentSeasonId;
        ClaimUnclaimedRewards();
        if (!SharedLogicCommand.BattlePassModule.SwitchSeason())
            return;
        Log.Info($"switch season to {CurrentSeasonId}");
        ReadSeason();
        _SignalBus.FireSignal(new AnaliticsBattlePassUpdateInfoSignal());
        _SignalBus.FireSignal(new BattlePassSeasonChangedSignal(oldSeasonId, CurrentSeasonId));
        _SignalBus.FireSignal(new InitializeMenuBattlePassSignal());
    }

    void OnSeasonEndWindowClosed(BattlePassSeasonEndWindowCloseSignal signal)
    {
        var paid = ClaimUnclaimedRewards();
        if (paid.Count == 0)
            StartNextSeason();
        else
            _RewardWindowService.ShowRewardItemTemplates(paid.AsItems(), StartNextSeason, source: CurrentSeasonName);
    }
}
