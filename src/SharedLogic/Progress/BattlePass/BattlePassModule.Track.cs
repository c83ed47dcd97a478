using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;
using TamberLib.Tables;

namespace TamberLib.Progress.BattlePass;

// Points, levels and their rewards. Points and level vouchers arrive as items and are taken out of the inventory at once.
public sealed partial class BattlePassModule
{
    /// <summary>Passes the season's total and the points added.</summary>
    public readonly ScheduledAction<int, int> BattlePassExperienceChanged = new(logic);

    /// <summary>Passes the old and the new level, once for each level gained.</summary>
    public readonly ScheduledAction<int, int> BattlePassLevelChanged = new(logic);

    public readonly ScheduledAction BattlePassPremiumReceived = new(logic);

    /// <summary>Passes the reward, and whether it was paid without a click.</summary>
    public readonly OrderedScheduledAction<string, bool> BattlePassRewardClaimed = new(logic);

    [Dependency] readonly List<BattlePassLevelDef> _LevelDefs = null!;
    [Dependency] readonly List<BattlePassRewardDef> _LevelRewardDefs = null!;

    readonly Dictionary<string, List<BattlePassRewardDef>> _RewardsBySeason = [];

    public int AccumulatedExperience => State.AccumulatedBPExperience;

    public int MaxBattlePassExperience => _LevelDefs[^1].RequiredXP;

    public int NextLevelBPExperience => RowOfLevel(GetCurrentLvl() + 1)?.RequiredXP ?? MaxBattlePassExperience;

    /// <summary>Ordered by level; empty before the first season.</summary>
    public IReadOnlyList<BattlePassRewardDef> AllCurrentSeasonRewards
    {
        get
        {
            if (CurrentSeason is not { Length: > 0 } season)
                return [];
            if (!_RewardsBySeason.TryGetValue(season, out var rewards))
            {
                rewards = RewardsOf(season, _LevelDefs, _LevelRewardDefs);
                _RewardsBySeason.Add(season, rewards);
            }

            return rewards;
        }
    }

    public ILookup<int, BattlePassRewardDef> AllCurrentSeasonRewardsByLevel => AllCurrentSeasonRewards.ToLookup(reward => reward.Level);

    public static bool CheckBattlePass(InventoryItemDef def) => def.Type == nameof(InventoryItemType.BattlePass);

    public static bool CheckBattlePassExperience(InventoryItemDef def) => def.Type == nameof(InventoryItemType.BattlePassExperience);

    public static bool CheckBattlePassLevel(InventoryItemDef def) => def.Type == nameof(InventoryItemType.BattlePassLevel);

    public int GetCurrentLvl() => _LevelDefs.TakeWhile(level => level.RequiredXP <= AccumulatedExperience).LastOrDefault()?.Level ?? 0;

    /// <summary>0 at the end of the track.</summary>
    [UnusedByGame]
    public int GetXpToNextLevel() =>
        _LevelDefs.Select(level => level.RequiredXP - AccumulatedExperience).Where(missing => missing > 0).DefaultIfEmpty().Min();

    public bool RewardCollected(string rewardId) => State.CollectedRewards.Contains(rewardId);

    /// <summary>An elite reward needs only the elite pass.</summary>
    public bool CanClaimReward(BattlePassRewardDef reward, int level) =>
        level >= reward.Level && !RewardCollected(reward.Id) && reward.Type switch
        {
            BattlePassRewardType.Premium => HasPremium,
            BattlePassRewardType.Elite => HasElite,
            _ => true,
        };

    /// <summary>Whether the player's passes may still give the template this season.</summary>
    public bool StillGives(string templateId) =>
        AllCurrentSeasonRewards.Any(reward => reward.ItemId == templateId && CanClaimReward(reward, reward.Level));

    /// <summary>Fails for rewards of other seasons.</summary>
    /// <param name="showItemReceivedWindow">Only the game reads it.</param>
    [SharedCommand]
    public bool TakeReward(string rewardId, bool showItemReceivedWindow, bool autoClaimed) =>
        Claim(reward => reward.Id == rewardId, autoClaimed);

    [SharedCommand]
    public void ClaimUnclaimedRewards() => Claim(_ => true, autoClaimed: false);

    /// <summary>For each level, the season's own rewards or, if it has none, the default ones.</summary>
    internal static List<BattlePassRewardDef> RewardsOf(string season, List<BattlePassLevelDef> levels, List<BattlePassRewardDef> rewards)
    {
        var rows = rewards.ToLookup(reward => (reward.SeasonId, reward.Level));
        return [.. levels.SelectMany(row => rows[(OwnerOf(row.Level), row.Level)])];

        string OwnerOf(int level) => rows.Contains((season, level)) ? season : DefaultSeasonId;
    }

    /// <summary>Pays the wanted rewards that are due in one delivery, and records each one for which something has arrived.</summary>
    bool Claim(Func<BattlePassRewardDef, bool> isWanted, bool autoClaimed)
    {
        int level = GetCurrentLvl();
        var due = AllCurrentSeasonRewards.Where(reward => isWanted(reward) && CanClaimReward(reward, level)).ToList();
        var responses = _InventoryModule.AddItems(due.Select(reward => new AddItemRequest(reward.ItemId, reward.Count)));
        var paid = responses.Where(response => response.Success).Select(response => due[response.RequestIndex].Id).Distinct().ToList();
        foreach (string rewardId in paid)
        {
            State.CollectedRewards.Add(rewardId);
            BattlePassRewardClaimed.Schedule(rewardId, autoClaimed);
        }

        return paid.Count > 0;
    }

    void OnItemsAdded(List<AddItemResponse> responses)
    {
        var items = responses.ConvertAll(response => _InventoryModule.GetDef(response.Request.TemplateId));
        if (items.Exists(item => CheckBattlePass(item) && _InventoryModule.GetInventoryItemCount(item.Id) > 0))
            BattlePassPremiumReceived.Schedule();
        foreach (var voucher in items.Where(CheckBattlePassLevel))
            AddLevels(_InventoryModule.TakeAll(voucher.Id));
        foreach (var points in items.Where(CheckBattlePassExperience))
            AddExperience(_InventoryModule.TakeAll(points.Id));
    }

    void AddLevels(int count)
    {
        if (count < 1)
            return;

        int target = (int)Math.Min((long)GetCurrentLvl() + count, _LevelDefs[^1].Level);
        if (RowOfLevel(target)?.RequiredXP - AccumulatedExperience is int missing and > 0)
            _InventoryModule.AddItem(new AddItemRequest(CurrencyConstants.BattlePassExperienceItemId, missing));
        if (!State.SeasonSwitchInProgress)
            AutoClaim(AllCurrentSeasonRewards);
    }

    void AddExperience(int points)
    {
        if (points < 1)
            return;

        int levelBefore = GetCurrentLvl();
        State.AccumulatedBPExperience = int.CreateSaturating((long)AccumulatedExperience + points);
        BattlePassExperienceChanged.Schedule(AccumulatedExperience, points);

        int levelNow = GetCurrentLvl();
        for (int level = levelBefore + 1; level <= levelNow; level++)
        {
            BattlePassLevelChanged.Schedule(level - 1, level);
            AutoClaim(AllCurrentSeasonRewardsByLevel[level]);
        }
    }

    void AutoClaim(IEnumerable<BattlePassRewardDef> rewards)
    {
        foreach (var reward in rewards.Where(reward => reward.AutoClaim))
            TakeReward(reward.Id, showItemReceivedWindow: false, autoClaimed: true);
    }

    BattlePassLevelDef? RowOfLevel(int level) => _LevelDefs.Find(row => row.Level == level);
}
