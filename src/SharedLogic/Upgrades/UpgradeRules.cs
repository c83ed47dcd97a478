/*
 * Checks the upgrade and merge tables against each other, then the numbers in the settings, and
 * hands each finding to the given DefinitionsCheck. Check first looks for duplicate rows, then
 * CheckMerging follows each mergeable unit to its levels, merge result and price. CheckSettings
 * reads the settings through one local reader that also validates them, and passes the two
 * resulting curves to CheckCurve.
 */
using TamberLib.Defs;

namespace TamberLib.Upgrades;

/// <summary>What upgrading and merging demand of their tables and settings.</summary>
sealed class UpgradeRules : IDefinitionRules
{
    const string SettingsPage = "Configs";

    /// <summary>Beyond it <see cref="UpgradeMaths.Exp"/> is wrong.</summary>
    const double LargestExponent = 9;

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        foreach (var twins in defs.UpgradeDefs.GroupBy(def => (def.ItemSubtype, def.StatId)))
            check.Need(twins.Count() == 1, twins.Last(), $"{twins.Key.ItemSubtype} has '{twins.Key.StatId}' twice");
        foreach (var twins in defs.FixedUpgradeDefs.GroupBy(def => def.TargetLevel))
            check.Need(twins.Count() == 1, twins.Last(), $"step {twins.Key} has a fixed result already");

        CheckMerging(defs, check);
        CheckSettings(defs, check);
    }

    static void CheckMerging(Definitions defs, DefinitionsCheck check)
    {
        // An empty page gives 0 here, where Max alone would throw.
        int topTier = defs.MergeLevelDefs.Select(def => def.MergeTier).DefaultIfEmpty().Max();
        foreach (var unit in defs.ZephInventoryItemDefs.Where(item => item.Mergable))
        {
            bool hasLevels = defs.MergeLevelDefs.Exists(def => def.MergeTier == unit.Tier && def.MaxLevel > 0);
            check.Need(hasLevels, unit, $"the page MergeLevel has no levels for tier {unit.Tier}");
            bool gainsLevels = defs.UpgradeDefs.Exists(def =>
                def is { StatId: ItemMergeModule.LevelStatId, UpgradeMethod: UpgradeMethod.Level } && def.ItemSubtype == unit.ItemSubType);
            check.Need(gainsLevels, unit, $"the page Upgrades gives {unit.ItemSubType} no level");
            // Units of the top tier have nothing to merge into, so they need levels but neither a
            // merge result nor a price. With a top tier of 5, a unit of tier 4 needs both.
            if (unit.Tier >= topTier)
                continue;

            check.Need(defs.MergeMapDefs.Exists(def => def.Source == unit.Id), unit, "below the top tier it needs a mergeResult");
            check.Follow(unit, ItemMergeModule.GetMergePriceId(unit.Tier), defs.ShopItemDefDict, out _);
        }

        foreach (var merge in defs.MergeMapDefs)
        {
            // The result can be examined only if the reference leads to an item.
            if (check.Follow(merge, merge.Result, defs.InventoryItemDefDict, out var result))
                check.Need(result.UnlimitedCount, merge, $"'{result.Id}' must have no maxCount");
        }
    }

    static void CheckSettings(Definitions defs, DefinitionsCheck check)
    {
        string[] prices =
        [
            UpgradeSettings.BaseUpgradeConstMultKey, UpgradeSettings.LevelCostGrowthMultKey,
            UpgradeSettings.UpgradeBoostCostKey, UpgradeSettings.UpgradeBoostCostMultKey,
        ];
        // Called for its check alone; the value is dropped.
        foreach (string key in prices)
            Read(key);
        // Passing Read makes each key that ReadCurve asks for undergo the same check.
        CheckCurve(UpgradeSettings.ReadCurve(mergeable: false, Read), check);
        CheckCurve(UpgradeSettings.ReadCurve(mergeable: true, Read), check);

        decimal Read(string key)
        {
            // A missing row and a value that is no number both become 0, which the test below
            // rejects.
            decimal value = defs.ConfigDefs.Find(row => row.Key == key)?.Decode() switch
            {
                int whole => whole,
                decimal number => number,
                _ => 0,
            };
            check.NeedOfPage(value > 0, SettingsPage, $"{key} must be a number above 0");
            return value;
        }
    }

    static void CheckCurve(UpgradeConfig curve, DefinitionsCheck check)
    {
        const int safeLevels = CalculateUpgradeProbabilitiesController.EFOffset;
        check.NeedOfPage(curve.Ln > safeLevels, SettingsPage, $"the Ln of an upgrade curve must be above {safeLevels}");
        // A power x^Intrp equals e^(Intrp * ln x), so this bounds the exponent at the larger of
        // the two levels. For a level of 100, an Intrp of 1.5 gives about 6.9 and passes, while 2
        // gives about 9.2 and fails.
        bool canBeComputed = (double)curve.Intrp * Math.Log((double)Math.Max(curve.Lmax, curve.Ln)) <= LargestExponent;
        check.NeedOfPage(canBeComputed, SettingsPage, $"an Intrp of {curve.Intrp} makes the upgrade curve too steep to compute");
    }
}
