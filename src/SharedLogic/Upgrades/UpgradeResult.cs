namespace TamberLib.Upgrades;

/// <summary>How an attempt to upgrade an item has ended.</summary>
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
