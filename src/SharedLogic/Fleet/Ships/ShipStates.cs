namespace TamberLib.Fleet.Ships;

/// <summary>One record for each ship of the player, by instance id.</summary>
[MessagePackObject]
public sealed class ShipModuleState
{
    [Key(0)] public SortedMap<ShipState> States = [];
}

/// <summary>Marks an instance as a ship.</summary>
[MessagePackObject]
public sealed class ShipState;

/// <summary>A ship with the templates of what it carries.</summary>
[MessagePackObject]
public sealed class ShipConfiguration
{
    [Key(0)] public string ShipId = "";
    [Key(1)] public List<string> ItemsModelIds = [];
}

/// <summary>The choice of the first ship.</summary>
[MessagePackObject]
public sealed class StartShipModuleState
{
    /// <summary>Null until the first ship arrives; never changes afterwards.</summary>
    [Key(0)] public string? StartShipModelId;

    [Key(1)] public string? SelectedCamouflageModelId;
}
