using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using TamberLib.Tables;

namespace TamberLib.Progress.BattlePass;

/// <summary>The season: a calendar month with a track of rewards, and daily challenges whose points advance the player on it.</summary>
/// <remarks> A season does not end automatically. The game sends <see cref="TryToStartSeasonSwitch"/>, lets the player claim what is left,
/// and then sends <see cref="SwitchSeason"/>. The track and the daily challenges are in separate files.
/// </remarks>
public sealed partial class BattlePassModule(ISharedLogic logic) : SharedLogicModule<BattlePassModuleState>(logic),
    ILoadableModule, IWaiting
{
    /// <summary>A new player's first season, in place of the month's.</summary>
    public const string RookieBPSeasonId = "bp_season_rookie";

    /// <summary>The season whose rewards are used for levels that another season leaves out.</summary>
    public const string DefaultSeasonId = "bp_season_default";

    /// <summary>The season is presented to the player after this many battles.</summary>
    public const int BattleCountUntilWindow = 5;

    /// <summary>With this many days or fewer left in the month, the rookie season lasts through the next month too.</summary>
    public const int MinActiveRookieBPDays = 10;

    const int MaxPastSeasons = 3;

    [Dependency] readonly List<BattlePassSeasonDef> _SeasonDefs = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;

    /// <summary>Null before the first season.</summary>
    public string? CurrentSeason => State.CurrentSeason;

    /// <summary>The end of the season, in ticks.</summary>
    public long SeasonEndTimeSpan => State.CurrentSeasonEndTimestamp;

    public bool IsCurrentSeasonRookie => CurrentSeason == RookieBPSeasonId;
    public bool StartBPWindowShowed => State.StartBPWindowShowed;
    public bool ShouldShowStartBpWindow => _ZephPlayerInfoModule.BattlesCount - State.StartBPBattleCount >= BattleCountUntilWindow;
    public bool HasPremium => _InventoryModule.GetInventoryItemCount(ItemConstants.TokenBattlePassId) > 0;
    public bool HasElite => _InventoryModule.GetInventoryItemCount(ItemConstants.TokenBattlePassEliteId) > 0;

    bool HasSeason => !string.IsNullOrEmpty(CurrentSeason);

    /// <summary>The remaining ticks of a season.</summary>
    public static long SeasonEndTimeTicks(DateTime now, long endTicks) => Math.Max(0, endTicks - now.Ticks);

    /// <summary>The rookie season comes only once, even for a player whose account is reset.</summary>
    public override void MakeDefaultState() => State = new BattlePassModuleState { RookieBPFinished = State is { RookieBPFinished: true } };

    public void Load()
    {
        // If the definitions no longer contain the season, the one that they have for its month takes over its passes and points.
        if (HasSeason && !IsCurrentSeasonRookie && !_SeasonDefs.Exists(season => season.Id == CurrentSeason))
            State.CurrentSeason = GetSeasonId(new DateTime(Math.Max(0, State.CurrentSeasonEndTimestamp - 1))) ?? CurrentSeason;
        LoadDailies();
        _InventoryModule.OnItemsAdded += OnItemsAdded;
    }

    /// <summary>
    /// Resumes a season that was closed early because the clock ran ahead. If there is none, the current season keeps its passes and
    /// points, and ends with the month.
    /// </summary>
    public void LimitWaits(DateTime now)
    {
        var cutShort = State.PastSeasons?.Where(past => past.EndTimestamp > now.Ticks).MinBy(past => past.EndTimestamp);
        if (cutShort?.EndTimestamp < State.CurrentSeasonEndTimestamp)
        {
            // A pass that was bought while the clock ran ahead was meant for now. The season that is left keeps it as well, because it would
            // be left in the same way if today's clock were the wrong one.
            var left = RememberSeason();
            cutShort.Passes = Math.Max(cutShort.Passes, left.Passes);
            cutShort.ElitePasses = Math.Max(cutShort.ElitePasses, left.ElitePasses);
            Resume(cutShort);
        }

        var latestEnd = MonthOf(now).AddMonths(IsCurrentSeasonRookie ? 2 : 1);
        State.CurrentSeasonEndTimestamp = Math.Min(State.CurrentSeasonEndTimestamp, latestEnd.Ticks);
        State.NextDailyChallengesRefreshTicks =
            Math.Min(State.NextDailyChallengesRefreshTicks, (now + DailyChallengesRefreshRate).Ticks);

        // The season's challenges have ended, so new ones are due.
        if (State.SeasonSwitchInProgress && State.CurrentSeasonEndTimestamp > now.Ticks)
        {
            State.SeasonSwitchInProgress = false;
            State.NextDailyChallengesRefreshTicks = 0;
        }
    }

    /// <summary>The season of that month; null when the definitions have none, and <see cref="SwitchSeason"/> would fail.</summary>
    public string? GetSeasonId(DateTime now) => _SeasonDefs.Find(season => season.MonthNumber == now.Month)?.Id;

    [SharedCommand]
    public void SetStartBPWindowShowed() => State.StartBPWindowShowed = true;

    /// <summary>For testers: the season ends in a minute.</summary>
    [SharedCommand]
    public void RescheduleSeasonEnd() => State.CurrentSeasonEndTimestamp = CommandTimestamp.AddMinutes(1).Ticks;

    /// <summary>
    /// Closes a season that has run out: its challenges are paid and end, but the rewards of its track can still be claimed.
    /// </summary>
    [SharedCommand]
    public bool TryToStartSeasonSwitch()
    {
        bool stillRuns = HasSeason && State.CurrentSeasonEndTimestamp >= CommandTimestamp.Ticks;
        if (stillRuns || State.SeasonSwitchInProgress)
            return false;

        State.SeasonSwitchInProgress = true;
        State.RookieBPFinished |= HasSeason;
        var dailies = EndChallenges(State.ActiveDailyChallenges);
        var epics = EndChallenges(State.ActiveEpicChallenges);
        DailiesCanceled.Schedule(dailies);
        EpicsCanceled.Schedule(epics);
        return true;
    }

    /// <summary>
    /// Starts the next season once the last one is closed. Passes, points and unclaimed rewards are lost, unless the clock returns to that
    /// season.
    /// </summary>
    [SharedCommand]
    public bool SwitchSeason()
    {
        if (!State.SeasonSwitchInProgress)
            return false;

        var now = CommandTimestamp;
        string seasonOfMonth = GetSeasonId(now)
            ?? throw new InvalidOperationException($"No season with monthNumber {now.Month}. Check defs");
        bool isRookie = !State.RookieBPFinished;
        int daysLeft = DateTime.DaysInMonth(now.Year, now.Month) - now.Day;
        int months = isRookie && daysLeft <= MinActiveRookieBPDays ? 2 : 1;

        // Dailies drawn between the two steps of the switch would otherwise keep running without an owner.
        EndChallenges(State.ActiveDailyChallenges);
        RememberSeason();
        var pastSeasons = State.PastSeasons;
        MakeDefaultState();
        State.PastSeasons = pastSeasons;
        State.StartBPBattleCount = _ZephPlayerInfoModule.BattlesCount;
        State.CurrentSeason = isRookie ? RookieBPSeasonId : seasonOfMonth;
        var end = MonthOf(now).AddMonths(months);

        // With a wrong clock, the player may already have been in this season, or have left it for a while. Last year's season ended a year
        // earlier.
        if (pastSeasons?.Find(past => past.SeasonId == CurrentSeason && past.EndTimestamp > end.AddYears(-1).Ticks) is { } interrupted)
            Resume(interrupted);
        State.CurrentSeasonEndTimestamp = end.Ticks;
        RefreshDailyChallenges(force: false);
        return true;
    }

    /// <summary>Stores the season's passes along with it.</summary>
    PastSeasonState RememberSeason()
    {
        var season = new PastSeasonState
        {
            SeasonId = CurrentSeason ?? "",
            EndTimestamp = State.CurrentSeasonEndTimestamp,
            Experience = State.AccumulatedBPExperience,
            CollectedRewards = State.CollectedRewards,
            StartWindowShowed = State.StartBPWindowShowed,
            Passes = _InventoryModule.TakeAll(ItemConstants.TokenBattlePassId),
            ElitePasses = _InventoryModule.TakeAll(ItemConstants.TokenBattlePassEliteId),
        };
        if (!HasSeason)
            return season;

        State.PastSeasons ??= [];
        State.PastSeasons.Add(season);
        if (State.PastSeasons.Count > MaxPastSeasons)
            State.PastSeasons.Remove(State.PastSeasons.MinBy(each => each.EndTimestamp)!);
        return season;
    }

    void Resume(PastSeasonState season)
    {
        State.PastSeasons!.Remove(season);
        State.CurrentSeason = season.SeasonId;
        State.CurrentSeasonEndTimestamp = season.EndTimestamp;
        State.AccumulatedBPExperience = season.Experience;
        State.CollectedRewards = season.CollectedRewards;
        State.StartBPWindowShowed = season.StartWindowShowed;
        List<AddItemRequest> passes =
            [new(ItemConstants.TokenBattlePassId, season.Passes), new(ItemConstants.TokenBattlePassEliteId, season.ElitePasses)];
        _InventoryModule.AddItems(passes.Where(pass => pass.Count > 0));
    }

    static DateTime MonthOf(DateTime time) => new(time.Year, time.Month, 1, 0, 0, 0, DateTimeKind.Utc);
}
