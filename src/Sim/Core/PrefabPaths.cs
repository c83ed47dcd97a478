using Quill.Protocol;

namespace Zeph.Core;

/// <summary>The paths of the entity templates.</summary>
public static class PrefabPaths
{
    public const string Root = "Assets/Prefabs/";

    /// <summary>Followed by the main item id of a pawn of any kind.</summary>
    public const string Ships = Root + "Ships/";

    /// <summary>Followed by the main item id of a weapon or launcher.</summary>
    public const string Weapons = Root + "Weapons/";

    /// <summary>Followed by the id of a family of projectiles.</summary>
    public const string Projectiles = Root + "Projectiles/";

    /// <summary>Followed by the main item id of an ability, or by one of the names below.</summary>
    public const string Others = Root + "Others/";

    public const string Squadron = Others + "Squadron";
    public const string LandingGroup = Others + "LandingGroup";
    public const string SatelliteGroup = Others + "SatelliteGroup";
    public const string ShootIntention = Others + "ShootIntention";
    public const string StartShipCameraTarget = Others + "StartShipCameraTarget";

    public static string SocketGroup(EquippedSocketType type) => $"{Others}{type}SocketGroup";

    public static string StatusEffect(StatusEffectType type) => $"{Others}{type}StatusEffect";
}
