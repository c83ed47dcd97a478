namespace Zeph.Rendering.Cameras;

/// <summary>The ways in which the camera can follow a target, each with its own arm.</summary>
public enum CameraMode
{
    None = 0,
    Default = 1,
    HeavyRocket = 2,
    Airbomb = 3,
    Overview = 4,
    RotatedOverview = 5,
    UnguidedTorpedo = 6,
    StartBattle = 7,
    HomeMenu = 8,
    ShopMenu = 9,
    InventoryMenu = 10,
    StraightLanding = 11,
    LandingGroup = 12,
    LandingProcess = 13,
    StartShipsGroup = 14,
    StartShipSelectedShip = 15,
    WeaponMenu = 16,
    CamouflageMenu = 17,
    Offseted = 18,
    OffsetedCamouflageMenu = 19,
    OffsetedWeaponMenu = 20,
    SatelliteMenu = 21,
}
