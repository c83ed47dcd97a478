namespace Zeph.Presentation.Mounts;

/// <summary>On a ship's view: the places under which weapon views can be hung, by the index of their position slot.</summary>
public sealed class WeaponSlotsContainer : Component
{
    public required IReadOnlyList<Transform> Slots;
}
