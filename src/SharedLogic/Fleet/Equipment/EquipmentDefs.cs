namespace TamberLib.Fleet.Equipment;

/// <summary>The kind of slot that an item fits.</summary>
public sealed class EquipmentItemDef
{
    public string Id = "";
    public EquipmentSlotType EquipmentSlotType;
}

/// <summary>One slot of one ship template.</summary>
public sealed class EquipmentSlotDef
{
    public string Id = "";

    /// <summary>The ship.</summary>
    public string PawnId = "";

    public int Index;
    public EquipmentSlotType SlotType;

    /// <summary>How many copies of the fitted item are mounted on the ship.</summary>
    public int SocketCount;

    /// <summary>The fitted item cannot be removed.</summary>
    public bool Lock;

    /// <summary>The item that a new ship comes with; may be empty.</summary>
    public string DefaultItem = "";

    /// <summary>A weapon whose model is shown, whatever is fitted; may be empty.</summary>
    public string OverrideSpawnItem = "";

    public bool CanEmpty;

    public bool CanBeEmpty => CanEmpty || string.IsNullOrEmpty(DefaultItem);
}
