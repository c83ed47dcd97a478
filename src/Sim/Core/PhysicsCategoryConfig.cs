namespace Zeph.Core;

/// <summary>The collision categories, of which each body has exactly one, and the masks of the battle's queries.</summary>
public static class PhysicsCategoryConfig
{
    public const uint Projectile = 1 << 0;
    public const uint Ship = 1 << 1;
    public const uint Ground = 1 << 3;
    public const uint Ocean = 1 << 4;
    public const uint Helicopter = 1 << 5;
    public const uint Airplane = 1 << 6;
    public const uint LandingVehicle = 1 << 7;
    public const uint Smoke = 1 << 9;

    /// <summary>Buoys and drifting ice: hulls push them aside, and everything else ignores them.</summary>
    public const uint Floating = 1 << 10;

    /// <summary>The ray that finds the target under the crosshair.</summary>
    public const uint TargetsCast = Ship | Helicopter | Airplane | LandingVehicle;

    /// <summary>The ray that finds a free aim point.</summary>
    public const uint TargetWithGroundCast = TargetsCast | Ground;

    /// <summary>The line of sight.</summary>
    public const uint DetectionCast = TargetWithGroundCast | Projectile | Smoke;

    /// <summary>Splash damage and proximity fuses.</summary>
    public const uint SplashCast = TargetsCast | Projectile;

    /// <summary>The ray that asks whether an island hides an outlined ship.</summary>
    public const uint GroundAndShipsCast = Ship | Ground;

    /// <summary>Whether the category is that of something that takes damage; false for every combination.</summary>
    public static bool IsHitableTarget(uint category) => category is Projectile or Ship or Helicopter or Airplane or LandingVehicle;

    /// <summary>A category as hit reports carry it: the index of its lowest bit.</summary>
    public static byte Comperpess(uint category) => (byte)(category == 0 ? 0 : BitOperations.TrailingZeroCount(category));

    public static uint DeComperpess(byte index) => 1u << index % 32;
}
