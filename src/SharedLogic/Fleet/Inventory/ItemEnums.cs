namespace TamberLib.Fleet.Inventory;

/// <summary>What kind of thing an item is; definitions hold the name, not the number.</summary>
public enum InventoryItemType
{
    None,
    Currency,
    Ship,
    Shard,
    Slot,
    ShipSlot,
    Weapon,
    Pawn,
    RotateShop,
    Experience,
    Camouflage,
    BattlePassExperience,
    BattlePass,
    BattlePassLevel,
    BattlePassElite,
    Satellite,
}

/// <summary>The family whose upgrades an item gets.</summary>
public enum InventoryItemSubtype
{
    None = 0,
    Turret = 1,
    Cannon = 2,
    Mortar = 3,
    Torpedo = 4,
    GuidedMissile = 5,
    StrategicMissile = 6,
    AntiAirMissile = 7,
    AntiAirTurret = 8,
    AutoCannon = 9,
    Helicopter = 10,
    Fighter = 11,
    Drone = 12,
    Bomber = 13,
    Ship = 14,
    UnguidedTorpedo = 15,
    Ability = 16,
    Consumable = 17,
    Landing = 18,
    Camouflage = 19,
    Vtol = 20,
    Satellite = 21,
    NavalMine = 22,
    SupportSatellite = 23,
    ScoutSatellite = 24,
    FlamethrowerSatellite = 25,
}

public enum Rarity
{
    None,
    Common,
    Uncommon,
    Rare,
    Mythical,
    Legendary,
}
