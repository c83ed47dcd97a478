namespace TamberLib.Remote.Matchmaking;

/// <summary>A ship as it is sent into a match.</summary>
public sealed class EquippedShip
{
    public string ShipItemId { get; set; } = "";
    public int MergeTier { get; set; }
    public Equipment Equipment { get; set; } = new();

    /// <summary>The upgrades of the hull itself.</summary>
    public List<BuffData> Buffs { get; set; } = [];
}

/// <summary>What a ship carries, in the order of its slots.</summary>
public sealed class Equipment
{
    public List<EquipmentItem> EquipmentItems { get; set; } = [];
}

/// <summary>One slot and its item.</summary>
public sealed class EquipmentItem
{
    public string SlotId { get; set; } = "";
    public EquipmentItemData ItemData { get; set; } = new();
}

/// <summary>An item template with its upgrades.</summary>
public sealed class EquipmentItemData
{
    /// <summary>Empty for an empty slot, which is reported only to the hangar.</summary>
    public string ItemId { get; set; } = "";

    /// <summary>0 for items that do not merge.</summary>
    public int MergeTier { get; set; }

    public List<BuffData> Buffs { get; set; } = [];
}

/// <summary>Upgrade points on one stat.</summary>
public sealed class BuffData
{
    public string StatId { get; set; } = "";
    public int BuffPoints { get; set; }
}
