using Zeph.Items.Records;

namespace Zeph.Hud.Desk;

/// <summary>The names under which <c>content/Config/InputControls.json</c> binds what the battle's screen listens to.</summary>
public static class BattleActions
{
    public const string Shoot = "Shoot", Zoom = "Zoom", Reload = "Reload", Sector = "Sector", Dive = "Dive";
    public const string Forward = "Forward", Back = "Back", Left = "Left", Right = "Right", StickMovement = "StickMovement";
    public const string MouseLook = "MouseLook", StickLook = "StickLook", FreePointer = "FreePointer";
    public const string NextWeapon = "NextWeapon", PreviousWeapon = "PreviousWeapon", NextGroup = "NextGroup";
    public const string Teams = "Teams", HideInterface = "HideInterface", ViewResult = "ViewResult", Menu = "Menu";

    public const int WeaponCount = 6, AbilityCount = ShipItem.MaxButtons, GroupCount = 8;

    public static string Weapon(int index) => $"Weapon{index + 1}";

    public static string Ability(int index) => $"Ability{index + 1}";

    public static string Group(int index) => $"Group{index + 1}";
}
