namespace TamberLib.Fleet.Upgrades;

/// <summary>The keys of the page "Configs" that price upgrades and give their odds.</summary>
public static class UpgradeSettings
{
    public const string BaseUpgradeConstMultKey = "BaseUpgradeConstMult";
    public const string LevelCostGrowthMultKey = "LevelCostGrowthMult";
    public const string UpgradeBoostCostKey = "UpgradeBoostCost";
    public const string UpgradeBoostCostMultKey = "UpgradeBoostCostMult";
    public const string UltraSuccessKey = "UltraSuccess";

    /// <summary>Units that merge share one curve, and all other items another.</summary>
    public static UpgradeConfig ReadCurve(bool mergeable, Func<string, decimal> read)
    {
        string curve = mergeable ? "UpgradeMergeableItem" : "UpgradeUnMergeableItem";
        return new UpgradeConfig(
            UltraSuccessValue: read(UltraSuccessKey),
            UpgradeItemSuccessStart: read(curve + "SuccessStart"),
            UpgradeItemSuccessFinish: read(curve + "SuccessFinish"),
            Lmax: read(curve + "Lmax"),
            Intrp: read(curve + "Intrp"),
            Ln: read(curve + "Ln"));
    }
}
