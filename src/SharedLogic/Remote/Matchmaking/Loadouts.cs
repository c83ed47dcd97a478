namespace TamberLib.Remote.Matchmaking;

/// <summary>A ship as it goes into a match.</summary>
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

/// <summary>One slot with what is in it.</summary>
public sealed class EquipmentItem
{
    public string SlotId { get; set; } = "";
    public EquipmentItemData ItemData { get; set; } = new();
}

/// <summary>An item template with its upgrades.</summary>
public sealed class EquipmentItemData
{
    /// <summary>Empty for an empty slot, which only the hangar is told about.</summary>
    public string ItemId { get; set; } = "";

    /// <summary>0 for what does not merge.</summary>
    public int MergeTier { get; set; }

    public List<BuffData> Buffs { get; set; } = [];
}

/// <summary>Upgrade points on one stat.</summary>
public sealed class BuffData
{
    public string StatId { get; set; } = "";
    public int BuffPoints { get; set; }
}
