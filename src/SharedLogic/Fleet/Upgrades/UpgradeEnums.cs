namespace TamberLib.Fleet.Upgrades;

/// <summary>The result of an attempt to upgrade an item.</summary>
public enum UpgradeResult
{
    Failure = 0,
    EpicFailure = 1,
    Success = 2,
    UltraSuccess = 3,
    NotEnoughCurrency = 4,
    MaxUpgrades = 5,
    Error = 6,
}

/// <summary>The result of buying a better chance for the next attempt.</summary>
public enum UpUpgradeChanceResult { Success, NotEnoughCurrency, MaxUpgrades, Error }

/// <summary>One step of a stat; the number is what the step is worth in upgrade points.</summary>
public enum UpgradeType { None = 0, Normal = 1, Ultra = 2 }

/// <summary>How the steps of a stat are gained.</summary>
public enum UpgradeMethod
{
    /// <summary>All steps are made normal, then each can be raised to ultra.</summary>
    Default,

    /// <summary>The steps count a level, and an ultra success gives two at once.</summary>
    Level,
}

/// <summary>Whether two items can be merged, or have been.</summary>
public enum MergeResult { Success, Error }
