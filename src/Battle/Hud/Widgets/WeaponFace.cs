namespace Zeph.Hud.Widgets;

/// <summary>The ways in which a weapon's button can look.</summary>
public enum WeaponLight
{
    Ready,
    Reloading,

    /// <summary>Turning towards the target or locking on.</summary>
    Aiming,
    InUse,

    /// <summary>Also when it needs a target and has none.</summary>
    OutOfRange,
    Empty,
    Blocked,
}

/// <summary>What a weapon's dial and the fire button show.</summary>
/// <param name="Progress">Of reloading or aiming.</param>
/// <param name="Ammunition">Null when it never runs out.</param>
/// <param name="Magazine">With more than one shot, the ring has a piece for each, of which <c>Loaded</c> are lit.</param>
public readonly record struct WeaponFace(
    string Icon, WeaponLight Light, float Progress = 1, float SecondsLeft = 0, int? Ammunition = null, int Loaded = 0, int Magazine = 0)
{
    internal bool ShowsMagazine => Magazine > 1 && Light is WeaponLight.Ready or WeaponLight.InUse;

    internal float Fill =>
        ShowsMagazine ? (float)Loaded / Magazine : Light is WeaponLight.Reloading or WeaponLight.Aiming ? Progress : 1;
}
