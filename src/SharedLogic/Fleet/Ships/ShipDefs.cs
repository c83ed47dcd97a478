namespace TamberLib.Fleet.Ships;

/// <summary>The class of a ship or a unit, by name.</summary>
public sealed class PawnTypeDef
{
    public string Id = "";
    public string PawnSubtype = "";
}

/// <summary>A ship that a new player may choose.</summary>
public sealed class StartShipDef
{
    public string Id = "";

    /// <summary>The shop item that sells it; empty for a free ship.</summary>
    public string PremiumPackId = "";
}

/// <summary>An item that comes with a ship if it is the player's first.</summary>
public sealed class StartShipAdditionalItemDef
{
    public string ShipId = "";
    public string ItemId = "";
}
