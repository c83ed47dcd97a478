/*
 * Validates the definition tables behind upgrades and merging, and the settings that price them
 * and shape their odds. Check first looks for duplicate rows, then follows every mergeable unit to
 * its levels, its merge result and its price, and last reads the settings. The settings go through
 * one local reader, which is also handed to UpgradeSettings.ReadCurve, so the keys of both curves
 * get the same test as the prices.
 */
using TamberLib.Tables.Defs;

namespace TamberLib.Fleet.Upgrades;

/// <summary>Checks the tables and settings of upgrading and merging.</summary>
sealed class UpgradeRules : DefinitionRules
{
    const string SettingsPage = "Configs";

    /// <summary>Above this, <see cref="UpgradeMaths.Exp"/> is wrong.</summary>
    const double MaxExponent = 9;

    protected override void Check()
    {
        foreach (var twins in Defs.UpgradeDefs.GroupBy(def => (def.ItemSubtype, def.StatId)))
            Need(twins.Count() == 1, twins.Last(), $"{twins.Key.ItemSubtype} has '{twins.Key.StatId}' twice");
        foreach (var twins in Defs.FixedUpgradeDefs.GroupBy(def => def.TargetLevel))
            Need(twins.Count() == 1, twins.Last(), $"step {twins.Key} has a fixed result already");

        CheckMerging();
        CheckSettings();
    }

    void CheckMerging()
    {
        // DefaultIfEmpty keeps Max from throwing on an empty table.
        int topTier = Defs.MergeLevelDefs.Select(def => def.MergeTier).DefaultIfEmpty().Max();
        foreach (var unit in Defs.ZephInventoryItemDefs.Where(item => item.Mergable))
        {
            bool hasLevels = Defs.MergeLevelDefs.Exists(def => def.MergeTier == unit.Tier && def.MaxLevel > 0);
            Need(hasLevels, unit, $"the page MergeLevel has no levels for tier {unit.Tier}");
            bool gainsLevels = Defs.UpgradeDefs.Exists(def =>
                def is { StatId: ItemMergeModule.LevelStatId, UpgradeMethod: UpgradeMethod.Level } && def.ItemSubtype == unit.ItemSubType);
            Need(gainsLevels, unit, $"the page Upgrades gives {unit.ItemSubType} no level");
            // A unit of the top tier has nothing to merge into, so it needs neither a result nor a
            // price.
            if (unit.Tier >= topTier)
                continue;

            Need(Defs.MergeMapDefs.Exists(def => def.Source == unit.Id), unit, "below the top tier it needs a mergeResult");
            Follow(unit, ItemMergeModule.GetMergePriceId(unit.Tier), Defs.ShopItemDefDict, out _);
        }

        foreach (var merge in Defs.MergeMapDefs)
        {
            if (Follow(merge, merge.Result, Defs.InventoryItemDefDict, out var result))
                Need(result.UnlimitedCount, merge, $"'{result.Id}' must have no maxCount");
        }
    }

    void CheckSettings()
    {
        string[] prices =
        [
            UpgradeSettings.BaseUpgradeConstMultKey, UpgradeSettings.LevelCostGrowthMultKey,
            UpgradeSettings.UpgradeBoostCostKey, UpgradeSettings.UpgradeBoostCostMultKey,
        ];
        // The values are dropped here; the calls are made for the check inside Read.
        foreach (string key in prices)
            Read(key);
        CheckCurve(UpgradeSettings.ReadCurve(mergeable: false, Read));
        CheckCurve(UpgradeSettings.ReadCurve(mergeable: true, Read));

        // A missing row or a value of another type becomes 0, so one test covers absent, mistyped
        // and non-positive settings. The value is returned even when it fails.
        decimal Read(string key)
        {
            decimal value = Defs.ConfigDefs.Find(row => row.Key == key)?.Decode() switch
            {
                int whole => whole,
                decimal number => number,
                _ => 0,
            };
            NeedOfPage(value > 0, SettingsPage, $"{key} must be a number above 0");
            return value;
        }
    }

    void CheckCurve(UpgradeConfig curve)
    {
        const int safeLevels = CalculateUpgradeProbabilitiesController.EFOffset;
        NeedOfPage(curve.Ln > safeLevels, SettingsPage, $"the Ln of an upgrade curve must be above {safeLevels}");
        // UpgradeMaths.Pow hands Exp the exponent times the logarithm of the base, so this bounds
        // that product for the larger of the two levels. With an Intrp of 2 and a larger level of
        // 50 it is about 7.8 and passes; with an Intrp of 3 it is about 11.7 and fails.
        bool canBeComputed = (double)curve.Intrp * Math.Log((double)Math.Max(curve.Lmax, curve.Ln)) <= MaxExponent;
        NeedOfPage(canBeComputed, SettingsPage, $"an Intrp of {curve.Intrp} makes the upgrade curve too steep to compute");
    }
}
