using TamberLib.Progress.Challenges;
using TamberLib.Progress.Players;
using TamberLib.State;
using TamberLib.State.Commands;

namespace TamberLib.Progress.BattlePass;

// The daily challenges: they are drawn, paid and ended here. The challenge module tracks their progress.
public sealed partial class BattlePassModule
{
    /// <summary>The shop items that the game buys before it forces a refresh or skips a challenge.</summary>
    public const string RefreshItemId = "refresh_daily_challenges", SkipChallengeItemId = "skip_daily_challenge";

    /// <summary>The number of groups, which are numbered from 1.</summary>
    public const int DailyChallengesCount = 10;

    /// <summary>A little less than a day, so that someone who plays at about the same time every day finds new ones.</summary>
    public static readonly TimeSpan DailyChallengesRefreshRate = TimeSpan.FromHours(22);

    public readonly OrderedScheduledAction<List<BattlePassChallengeState>> NewDailiesStarted = new(logic), DailiesCanceled = new(logic);
    public readonly OrderedScheduledAction<List<BattlePassChallengeState>> NewEpicsStarted = new(logic), EpicsCanceled = new(logic);

    /// <summary>
    /// Passes the challenge, and whether it was paid without a click. Also raised when a player claims a reward that was already paid.
    /// </summary>
    public readonly OrderedScheduledAction<string, bool> ChallengeRewardClaimed = new(logic);

    [Dependency] readonly List<BattlePassDailyChallenge> _DailyChallengeDefs = null!;
    [Dependency] readonly Dictionary<string, BattlePassDailyChallenge> _DailyChallengeDefsDict = null!;
    [Dependency] readonly List<BattlePassChallengeRewardDef> _ChallengeRewardDefs = null!;
    [Dependency] readonly AccountExperienceModule _AccountExperienceModule = null!;
    [Dependency] readonly ChallengeModule _ChallengeModule = null!;
    [Dependency] readonly RandomModule _RandomModule = null!;

    readonly Dictionary<BPChallengeFilterType, IChallengeFilter> _Filters = new()
    {
        [BPChallengeFilterType.None] = new NoneChallengeFilter(),
        [BPChallengeFilterType.HasEquipmentSlot] = new HasEquipmentSlotChallengeFilter(),
        [BPChallengeFilterType.HasShipType] = new HasShipTypeChallengeFilter(),
    };

    public long NextDailyChallengesRefreshTicks => State.NextDailyChallengesRefreshTicks;

    /// <summary>Copies, in the order of their groups.</summary>
    public List<BattlePassChallengeState> CurrentDailyChallenges => CloneMessagePackObject(State.ActiveDailyChallenges);

    /// <summary>The items of each reward id.</summary>
    public ILookup<string, BattlePassChallengeRewardDef> BattlePassChallengeRewardDict =>
        field ??= _ChallengeRewardDefs.ToLookup(row => row.RewardId);

    public bool IsActiveDailyChallenge(string id) => State.ActiveDailyChallenges.Exists(daily => daily.Id == id);

    /// <summary>Whether the challenge pays only with the pass. Without it, the reward is paid when the challenges are replaced.</summary>
    public bool NeedsPass(string challengeId) =>
        !HasPremium && _DailyChallengeDefsDict.GetValueOrDefault(challengeId) is { IsPremium: true };

    public bool ChallengeRewardNotClaimed(BattlePassChallengeState state) =>
        !state.RewardClaimed && _ChallengeModule.GetChallengeCompleted(state.Id);

    [SharedCommand]
    public bool ClaimChallengeReward(string id) => ClaimChallengeReward(id, autoClaimed: false);

    /// <summary>Completes and pays a daily challenge. A separate command pays the price.</summary>
    [SharedCommand]
    public void SkipChallenge(string challengeId)
    {
        _ChallengeModule.ForceCompleteChallenge(challengeId, silent: true);
        ClaimChallengeReward(challengeId, autoClaimed: true);
    }

    /// <summary>Pays completed challenges and draws new ones. Forcing it does not delay the next free refresh.</summary>
    [SharedCommand]
    public bool RefreshDailyChallenges(bool force)
    {
        if (!force && CommandTimestamp.Ticks < State.NextDailyChallengesRefreshTicks)
            return false;

        var ended = EndChallenges(State.ActiveDailyChallenges);
        DrawDailies(replaced: force ? ended.ConvertAll(daily => daily.Id) : []);
        if (!force)
            State.NextDailyChallengesRefreshTicks = (CommandTimestamp + DailyChallengesRefreshRate).Ticks;
        DailiesCanceled.Schedule(ended);
        NewDailiesStarted.Schedule(CurrentDailyChallenges);
        return true;
    }

    /// <summary>Does nothing, since there are no epic challenges.</summary>
    [SharedCommand]
    public bool RefreshEpicChallenges() => true;

    void LoadDailies()
    {
        foreach (var stale in State.ActiveDailyChallenges.FindAll(daily => !_DailyChallengeDefsDict.ContainsKey(daily.Id)))
        {
            _ChallengeModule.CancelChallenge(stale.Id);
            State.ActiveDailyChallenges.Remove(stale);
        }

        foreach (var filter in _Filters.Values)
            Container.Inject(filter);
    }

    bool ClaimChallengeReward(string id, bool autoClaimed)
    {
        if (!_ChallengeModule.GetChallengeCompleted(id) || State.ActiveDailyChallenges.Find(daily => daily.Id == id) is not { } state)
            return false;

        var reward = BattlePassChallengeRewardDict[_DailyChallengeDefsDict[id].RewardId];
        bool isDue = !state.RewardClaimed && reward.Any();
        if (isDue)
        {
            _InventoryModule.AddItems(reward.Select(row => row.ToRequest()));
            state.RewardClaimed = true;
        }

        ChallengeRewardClaimed.Schedule(id, autoClaimed);
        return isDue;
    }

    /// <summary>Empties one of the state's lists, pays what was earned, and returns the former content.</summary>
    List<BattlePassChallengeState> EndChallenges(List<BattlePassChallengeState> active)
    {
        List<BattlePassChallengeState> ended = [.. active];
        foreach (var challenge in ended)
        {
            if (ChallengeRewardNotClaimed(challenge))
                ClaimChallengeReward(challenge.Id, autoClaimed: true);
            _ChallengeModule.CancelChallenge(challenge.Id);
        }

        active.Clear();
        return ended;
    }

    /// <summary>Draws one challenge from each group that has something for the player.</summary>
    void DrawDailies(List<string> replaced)
    {
        foreach (var filter in _Filters.Values)
            filter.UpdateFilterData();

        var pool = _DailyChallengeDefs.Where(SuitsPlayer).ToLookup(def => def.Group);
        for (int group = 1; group <= DailyChallengesCount; group++)
        {
            var lots = pool[group].SelectMany(def => Enumerable.Repeat(def.Id, def.Weight)).ToList().WithoutReplaced(replaced);
            if (lots.Count == 0)
                continue;

            string id = _RandomModule.RandomElement(lots);
            State.ActiveDailyChallenges.Add(new BattlePassChallengeState { Id = id });
            _ChallengeModule.StartChallenge(id);
        }
    }

    bool SuitsPlayer(BattlePassDailyChallenge def) =>
        def is { AvailableInPool: true, Weight: > 0 } && def.MinPlayerLevel <= _AccountExperienceModule.CurrentLevel
        && _Filters.TryGetValue(def.FilterType, out var filter) && filter.TryFilter(def);
}
