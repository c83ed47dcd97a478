/*
 * Carries out paid attempts to raise a stat of an item and keeps the resulting steps in
 * State.States, keyed by instance. Upgrade checks the stat, the next step and the balance, then
 * Attempt computes the chances, pays, picks a fixed or random result and lets a change processor
 * write it. AddUpgradeChance stores a boost count in the same stat, which raises the chances until
 * Attempt sets it back to 0. An item needs its entry from CreateState first, and Load has to run
 * before the first attempt, because Attempt reads State.FixedUpgrades, which can be null until
 * then.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.Tables;
using Chances = System.Collections.Generic.List<(TamberLib.Fleet.Upgrades.UpgradeResult Result, decimal Probability)>;
using Odds = TamberLib.Fleet.Upgrades.CalculateUpgradeProbabilitiesController;

namespace TamberLib.Fleet.Upgrades;

/// <summary>
/// Stores the upgrades of every item. An attempt costs alloy and its result is random; boosts improve the odds of the next one.
/// </summary>
public sealed class UpgradeItemModule(ISharedLogic logic) : SharedLogicModule<UpgradeItemModuleState>(logic),
    ILoadableModule, IItemStateProvider<UpgradeItemState>
{
    /// <summary>
    /// Applies to items that do not merge, and through ItemMergeModule.GetMaxLevelByTier also to a
    /// tier that has no MergeLevelDef.
    /// </summary>
    public const int DefaultMaxUpgradeCount = 10;

    /// <summary>What one boost takes off the chances of the bad results.</summary>
    public const decimal UpChanceValue = 0.1m;

    const int PointsOfBestStep = (int)UpgradeType.Ultra;

    /// <summary>The roll starts above 0, so that a result without any chance cannot occur.</summary>
    const decimal MinRoll = 0.001m;

    /// <summary>Raised after every attempt, even a refused one, with the instance, the stat, the step and the result.</summary>
    public readonly ScheduledAction<string, string, int, UpgradeResult> OnUpgradeItem = new(logic);

    [Dependency] readonly List<UpgradeDef> _UpgradeDefs = null!;
    /// <summary>
    /// Matched by step alone, so one definition covers that step on whichever item or stat is tried
    /// first.
    /// </summary>
    [Dependency] readonly List<FixedUpgradeDef> _FixedUpgradeDefs = null!;
    [Dependency] readonly Dictionary<string, ZephInventoryItemDef> _ZephInventoryDefsDict = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly CurrencyModule _CurrencyModule = null!;
    [Dependency] readonly RandomModule _RandomModule = null!;
    [Dependency] readonly ConfigModule _ConfigModule = null!;
    /// <summary>
    /// The two modules use each other: this one asks for definitions, mergeability and highest
    /// levels, and ItemMergeModule reads the stat levels back through GetItemStateLevel.
    /// </summary>
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;

    /// <summary>Older profiles were stored without the list of attempted steps.</summary>
    public void Load() => State.FixedUpgrades ??= [];

    /// <param name="targetLevel">The step that the player was shown, which must still be <see cref="GetPossibleUpgradeId"/>.</param>
    [SharedCommand]
    public UpgradeResult Upgrade(string itemId, string statId, int targetLevel)
    {
        var result = UpgradeAvailable(itemId, statId);
        // Success from the check is only a permission, which the result of the attempt replaces
        // here. A step that no longer matches gives Error before anything is paid.
        if (result == UpgradeResult.Success)
            result = targetLevel == GetPossibleUpgradeId(itemId, statId) ? Attempt(itemId, statId, targetLevel) : UpgradeResult.Error;
        OnUpgradeItem.Schedule(itemId, statId, targetLevel, result);
        return result;
    }

    /// <summary>Buys one boost for the next attempt at this stat.</summary>
    [SharedCommand]
    public UpUpgradeChanceResult AddUpgradeChance(string itemId, string statId)
    {
        var result = UpUpgradeChanceAvailable(itemId, statId);
        if (result != UpUpgradeChanceResult.Success)
            return result;

        // Payment comes before the count goes up, because the price depends on the count and would
        // otherwise be that of the following boost.
        Pay(GetUpgradeBoostPrice(itemId, statId));
        State.States[itemId].FindOrAdd(statId).UpUpgradeBoostCount++;
        return result;
    }

    /// <summary><see cref="UpgradeResult.Success"/> means that an attempt may be made.</summary>
    public UpgradeResult UpgradeAvailable(string itemId, string statId)
    {
        // This check has to come first: for an unknown item or stat GetPossibleUpgradeId returns
        // 0, which looks like a valid step.
        if (FindUpgradeDef(itemId, statId) is null)
            return UpgradeResult.Error;
        if (GetPossibleUpgradeId(itemId, statId) < 0)
            return UpgradeResult.MaxUpgrades;
        return CanPay(GetUpgradePrice(itemId, statId)) ? UpgradeResult.Success : UpgradeResult.NotEnoughCurrency;
    }

    /// <summary>
    /// Unlike UpgradeAvailable, this answers Error when no step is left. MaxUpgrades means here
    /// that boosts have already moved the whole chance to ultra success, and it is reported only to
    /// a player who could pay.
    /// </summary>
    public UpUpgradeChanceResult UpUpgradeChanceAvailable(string itemId, string statId)
    {
        if (FindUpgradeDef(itemId, statId) is null || GetPossibleUpgradeId(itemId, statId) < 0)
            return UpUpgradeChanceResult.Error;
        if (!CanPay(GetUpgradeBoostPrice(itemId, statId)))
            return UpUpgradeChanceResult.NotEnoughCurrency;
        bool canBeBettered = CalculateResultProbabilities(itemId, statId)
            .Exists(chance => chance is { Result: not UpgradeResult.UltraSuccess, Probability: > 0 });
        return canBeBettered ? UpUpgradeChanceResult.Success : UpUpgradeChanceResult.MaxUpgrades;
    }

    /// <summary>
    /// The price is base * tier plus level * growth * tier / 100, with a tier of at least 1. With a
    /// base of 10, a growth of 50, tier 2 and level 3 it is 20 + 300 / 100 = 23. Math.Round takes
    /// halves to the even number, so 22.5 becomes 22.
    /// </summary>
    public (string ItemId, int Count) GetUpgradePrice(string itemId, string statId)
    {
        int level = GetItemStateLevel(itemId, statId);
        int tier = Math.Max(1, _ItemMergeModule.FindDef(itemId)?.UpgradePriceTier ?? 1);
        decimal growthPercent = level * Setting(UpgradeSettings.LevelCostGrowthMultKey) * tier;
        decimal price = Setting(UpgradeSettings.BaseUpgradeConstMultKey) * tier + growthPercent / 100;
        return (CurrencyConstants.UpgradeCurrencyItemId, (int)Math.Round(price));
    }

    /// <summary>
    /// Each boost already bought multiplies the price once more: with a cost of 5 and a multiplier
    /// of 2, the fourth boost costs 5 * 2 * 2 * 2 = 40. The conversion stops at the largest int
    /// instead of overflowing. An attempt resets the count and so the price.
    /// </summary>
    public (string ItemId, int Count) GetUpgradeBoostPrice(string itemId, string statId)
    {
        decimal factor = 1;
        for (int bought = GetUpgradeBoostCount(itemId, statId); bought > 0; bought--)
            factor *= Setting(UpgradeSettings.UpgradeBoostCostMultKey);
        decimal price = _ConfigModule.GetValue<int>(UpgradeSettings.UpgradeBoostCostKey) * factor;
        return (CurrencyConstants.CurrencyUpgradeBoostItemId, int.CreateSaturating(Math.Round(price)));
    }

    public int GetUpgradeBoostCount(string itemId, string statId) => FindStat(itemId, statId)?.UpUpgradeBoostCount ?? 0;

    /// <summary>The number of steps that have ever been reached, lost ones included.</summary>
    public int GetItemStateLevel(string itemId, string statId) => FindStat(itemId, statId)?.Upgrades.Count ?? 0;

    public int MaxUpgradeCount(string itemId) =>
        _ItemMergeModule.IsMergableItemByItemId(itemId) ? _ItemMergeModule.GetMaxLevelByItemId(itemId) : DefaultMaxUpgradeCount;

    /// <summary>The step that is attempted next; negative when there is none.</summary>
    public int GetPossibleUpgradeId(string itemId, string statId)
    {
        // A stat may be missing, or exist without steps because a boost was bought first; both
        // start at step 0.
        if (FindStat(itemId, statId) is not { Upgrades.Count: > 0 } stat)
            return 0;
        ICalculatePossibleUpgradeIdProcessor processor = FindUpgradeDef(itemId, statId)?.UpgradeMethod == UpgradeMethod.Level
            ? new LevelCalculatePossibleUpgradeIdProcessor()
            : new DefaultCalculatePossibleUpgradeIdProcessor();
        return processor.CalculatePossibleUpgradeId(stat.Upgrades, MaxUpgradeCount(itemId));
    }

    /// <summary>The chances of failure, epic failure, success and ultra success at the next attempt, in this order.</summary>
    public Chances CalculateResultProbabilities(string itemId, string statId)
    {
        int step = GetPossibleUpgradeId(itemId, statId);
        if (step < 0)
            return Odds.ToChances(Odds.Hopeless, boosts: 0);

        // The new stat is not stored, so asking for the chances leaves the profile unchanged.
        var stat = FindStat(itemId, statId) ?? new UpgradeStatState();
        // Steps emptied by an epic failure do not count here, although they still count for the
        // price. The cap matters once all steps are filled and one is to become ultra: with 10 of
        // 10 filled, the curve is read at level 9.
        int level = Math.Min(stat.Upgrades.Count(type => type != UpgradeType.None), MaxUpgradeCount(itemId) - 1);
        var curve = UpgradeSettings.ReadCurve(_ItemMergeModule.IsMergableItemByItemId(itemId), Setting);
        return Odds.ToChances(Odds.GetUpgradeProbabilities(stat.StepAt(step), level, curve), stat.UpUpgradeBoostCount);
    }

    /// <summary>The most upgrade points that one stat of the item can hold or, without a stat, all of them together.</summary>
    public int GetFullGradeCount(string instanceId, string templateId, string? statId)
    {
        // A unit that merges has a single stat whose steps are worth one point each, so its
        // highest level is the answer and statId plays no part.
        if (_ItemMergeModule.IsMergableItemByItemId(instanceId))
            return _ItemMergeModule.GetMaxLevelByItemId(instanceId);
        if (!_ZephInventoryDefsDict.TryGetValue(templateId, out var item))
            return 0;
        int stats = _UpgradeDefs
            .Count(def => def.ItemSubtype == item.ItemSubType && (string.IsNullOrEmpty(statId) || def.StatId == statId));
        // Three matching stats of 10 steps at 2 points each give 60; naming one of them gives 20.
        return stats * MaxUpgradeCount(instanceId) * PointsOfBestStep;
    }

    public UpgradeItemState? GetState(string instanceId) => State.States.GetValueOrDefault(instanceId);

    public bool CheckCompatability(InventoryItemDef def) =>
        _ZephInventoryDefsDict.GetValueOrDefault(def.Id) is { ItemSubType: not InventoryItemSubtype.None };

    public void CreateState(string instanceId, string templateId) => State.States.Add(instanceId, new UpgradeItemState());

    /// <summary>
    /// Levels and unused boosts go with the state, so whatever depends on them has to be read
    /// earlier, as ItemMergeModule does with its cashback.
    /// </summary>
    public void RemoveState(string instanceId, string templateId) => State.States.Remove(instanceId);

    /// <summary>
    /// The Level arm must stay above the general ultra success arm, which would otherwise catch it
    /// and write one ultra step instead of two normal ones.
    /// </summary>
    static IChangeStatProcessor ProcessorFor(UpgradeResult result, UpgradeMethod method) => (result, method) switch
    {
        (UpgradeResult.Success, _) => new SuccessUpgradeStatProcessor(),
        (UpgradeResult.UltraSuccess, UpgradeMethod.Level) => new LevelUltraSuccessUpgradeStatProcessor(),
        (UpgradeResult.UltraSuccess, _) => new UltraSuccessUpgradeStatProcessor(),
        (UpgradeResult.EpicFailure, _) => new EpicFailureUpgradeStatProcessor(),
        _ => new FailureUpgradeStatProcessor(),
    };

    UpgradeResult Attempt(string itemId, string statId, int step)
    {
        // The odds are computed first: if the settings do not allow any, nothing has been paid yet.
        var chances = CalculateResultProbabilities(itemId, statId);
        // The price follows the number of steps, so it has to be taken before the processor below
        // can add one.
        Pay(GetUpgradePrice(itemId, statId));

        bool firstAtThisStep = !State.FixedUpgrades.Exists(attempted => attempted.Level == step);
        var fixedResult = firstAtThisStep ? FixedResult(step, chances) : null;
        var result = fixedResult ?? Roll(chances);

        var item = State.States[itemId];
        ProcessorFor(result, FindUpgradeDef(itemId, statId)!.UpgradeMethod).Change(item, statId, step, MaxUpgradeCount(itemId));
        // The step is recorded whatever the result was and even if no fixed result applied, so a
        // fixed result can only come with the first attempt at that step in the whole profile.
        if (firstAtThisStep)
            State.FixedUpgrades.Add(new FixedUpgradeState { Level = step });
        // Boosts are used up by failures too. The stat can still be missing here, since a plain
        // failure does not create it.
        item.Find(statId)?.UpUpgradeBoostCount = 0;
        return result;
    }

    UpgradeResult? FixedResult(int step, Chances chances)
    {
        if (_FixedUpgradeDefs.Find(def => def.TargetLevel == step) is not { } def)
            return null;
        // Searches the stats of all items, because a profile loaded without the list of attempts
        // may already hold this step.
        bool reachedBefore = State.States.Values.SelectMany(item => item.Stats).Any(stat => stat.StepAt(step) != UpgradeType.None);
        bool possible = chances.Exists(chance => chance.Result == def.Result && chance.Probability > 0);
        return possible && !reachedBefore ? def.Result : null;
    }

    /// <summary>
    /// Walks the chances in order until their running sum reaches the roll. With 0.5, 0.1, 0.3 and
    /// 0.1, a roll of 0.55 passes failure at 0.5 and stops at epic failure, where the sum is 0.6.
    /// </summary>
    UpgradeResult Roll(Chances chances)
    {
        decimal roll = _RandomModule.RandomDecimal(MinRoll, 1);
        decimal sum = 0;
        foreach (var (result, probability) in chances)
        {
            sum += probability;
            if (roll <= sum)
                return result;
        }

        // Rounded divisions can leave the sum slightly below 1, so a roll close to 1 may get past
        // the last entry.
        return UpgradeResult.Failure;
    }

    /// <summary>
    /// Null for a missing item as well as for a stat not yet touched; callers read both as level 0
    /// without boosts.
    /// </summary>
    UpgradeStatState? FindStat(string itemId, string statId) => GetState(itemId)?.Find(statId);

    /// <summary>Null when the player has no such item, or it has no such stat.</summary>
    UpgradeDef? FindUpgradeDef(string itemId, string statId) =>
        GetState(itemId) is not null && _ItemMergeModule.FindDef(itemId) is { } item
            ? _UpgradeDefs.Find(def => def.StatId == statId && def.ItemSubtype == item.ItemSubType)
            : null;

    decimal Setting(string key) => _ConfigModule.GetValue<decimal>(key);

    bool CanPay((string ItemId, int Count) price) => _CurrencyModule.GetCurrencyCount(price.ItemId) >= price.Count;

    void Pay((string ItemId, int Count) price) => _InventoryModule.RemoveItemByType(price.ItemId, price.Count);
}
