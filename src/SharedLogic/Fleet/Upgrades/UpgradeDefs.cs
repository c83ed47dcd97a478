using TamberLib.Fleet.Inventory;

namespace TamberLib.Fleet.Upgrades;

/// <summary>A stat that can be upgraded on one family of items.</summary>
public sealed class UpgradeDef
{
    public string StatId = "";
    public InventoryItemSubtype ItemSubtype;
    public UpgradeMethod UpgradeMethod;
}

/// <summary>The fixed result of a player's very first attempt at a step.</summary>
public sealed class FixedUpgradeDef
{
    public int TargetLevel;
    public UpgradeResult Result;
}

/// <summary>The highest level of units of one tier, which is also the level from which they merge.</summary>
public sealed class MergeLevelDef
{
    public int MergeTier;
    public int MaxLevel;
}

/// <summary>What a template merges into.</summary>
public sealed class MergeMapDef
{
    public string Source = "";
    public string Result = "";
}
