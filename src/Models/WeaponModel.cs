namespace Zeph.Models;

/// <summary>The root of a weapon's model, with its joints.</summary>
public sealed class WeaponModel : Component
{
    public required Transform YawPart { get; init; }
    public required Transform PitchPart { get; init; }

    /// <summary>Each fires along its forward axis.</summary>
    public required IReadOnlyList<Transform> Muzzles { get; init; }

    /// <summary>Turns the weapon by degrees from its rest, and raises it by degrees above its deck.</summary>
    public void Aim(float yaw, float elevation)
    {
        YawPart.LocalEuler = new Vector3(0, yaw, 0);
        PitchPart.LocalEuler = new Vector3(-elevation, 0, 0);
    }
}
