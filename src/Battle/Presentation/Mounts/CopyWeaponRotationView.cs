namespace Zeph.Presentation.Mounts;

/// <summary>Turns a vehicle's own turret as its weapon group stands.</summary>
[NotBuilt]
public sealed class CopyWeaponRotationView : ViewPart
{
    public (Transform? Rotation, Transform? Elevation) Roots { get; set; }
}
