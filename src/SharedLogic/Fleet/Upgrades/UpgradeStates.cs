namespace TamberLib.Fleet.Upgrades;

/// <summary>The upgrades of all items, by instance id.</summary>
[MessagePackObject]
public sealed class UpgradeItemModuleState
{
    [Key(0)] public SortedMap<UpgradeItemState> States = [];

    /// <summary>The steps that the player has attempted at least once, on whatever item.</summary>
    [Key(1)] public List<FixedUpgradeState> FixedUpgrades = [];
}

/// <summary>The stats of one item on which an upgrade was ever attempted.</summary>
[MessagePackObject]
public sealed class UpgradeItemState
{
    [Key(0)] public List<UpgradeStatState> Stats = [];

    [IgnoreMember] public int AllUpgradesCount => Stats.Sum(stat => stat.AllUpgradeCount);

    public UpgradeStatState? Find(string statId) => Stats.Find(stat => stat.StatId == statId);

    public UpgradeStatState FindOrAdd(string statId)
    {
        if (Find(statId) is { } known)
            return known;

        var stat = new UpgradeStatState { StatId = statId };
        Stats.Add(stat);
        return stat;
    }
}

/// <summary>The steps of one stat.</summary>
[MessagePackObject]
public sealed class UpgradeStatState
{
    [Key(0)] public string StatId = "";

    /// <summary>May be shorter than the item's maximum.</summary>
    [Key(1)] public List<UpgradeType> Upgrades = [];

    /// <summary>Boosts bought for the next attempt.</summary>
    [Key(2)] public int UpUpgradeBoostCount;

    /// <summary>The upgrade points: one for a normal step, two for an ultra one.</summary>
    [IgnoreMember] public int AllUpgradeCount => Upgrades.Sum(step => (int)step);

    /// <summary><see cref="UpgradeType.None"/> for steps beyond the end of the list.</summary>
    public UpgradeType StepAt(int index) => Upgrades.ElementAtOrDefault(index);

    /// <summary>Does nothing for a step that the item does not have.</summary>
    public void SetUpgrade(int index, int maxUpgradeCount, UpgradeType type)
    {
        if (index < 0 || index >= maxUpgradeCount)
            return;
        while (Upgrades.Count <= index)
            Upgrades.Add(UpgradeType.None);
        Upgrades[index] = type;
    }
}

/// <summary>A step that was attempted, which uses up its fixed result if it has one.</summary>
[MessagePackObject]
public sealed class FixedUpgradeState
{
    [Key(0)] public int Level;
}

[MessagePackObject]
public sealed class ItemMergeModuleState;
