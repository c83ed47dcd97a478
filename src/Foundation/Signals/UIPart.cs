/*
 * Names the targets of SetUIPartStateSignal, which shows or hides a part, and of
 * SetUIPartInteractableStateSignal, which makes a control usable or not.
 */
namespace Zeph.Signals;

/// <summary>The parts of the battle screen that a tutorial can hide.</summary>
public enum UIPart
{
    Radar = 0,
    Ping = 1,
    DistanceOfView = 2,
    CameraInput = 3,
    ShipMovementControl = 4,
    HelicopterMovementControl = 5,
    BattleStats = 6,
    FireButton = 7,
    WeaponGroups = 8,
    ZoomButton = 9,
    DiveButton = 10,
    RechargeButton = 11,
    Achievement = 12,
    DamagePanel = 13,
    Crosshair = 14,
    ShipHealthBar = 15,
    PawnHealthBar = 16,
    Alerts = 17,
    Abilities = 18,
    Ability1 = 19,
    Ability2 = 20,
    StatusEffects = 21,
    OpenMenuButton = 22,
    ControlGroups = 23,
    SpottedWidget = 24,
    HideButton = 25,
    /// <summary>
    /// Group n has the value 25 + n, so group 6 is 31; WeaponGroups is a separate value, 8.
    /// </summary>
    WeaponGroup1 = 26,
    WeaponGroup2 = 27,
    WeaponGroup3 = 28,
    WeaponGroup4 = 29,
    WeaponGroup5 = 30,
    WeaponGroup6 = 31,
    StartTimer = 32,
}

/// <summary>The controls that a tutorial can lock.</summary>
public enum UIInteractablePart
{
    Forward = 0,
    Back = 1,
    Right = 2,
    Left = 3,
    WeaponGroup1 = 4,
    WeaponGroup2 = 5,
    WeaponGroup3 = 6,
    WeaponGroup4 = 7,
    WeaponGroup5 = 8,
    WeaponGroup6 = 9,
    /// <summary>
    /// Numbered independently of UIPart, where FireButton is 7; a cast from there would give
    /// WeaponGroup4 here.
    /// </summary>
    FireButton = 10,
}
