namespace Zeph.Weapons.Availability;

/// <summary>A weapon that belongs to a sector fires only while its pawn's crosshair is in that sector.</summary>
public sealed class UpdateAvailableSectorRestrictionWeaponSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each<SectorRestrictionData, OwnerData>())
        {
            if (World.TryGet(World.CarrierOf(weapon), out CurrentActiveSectorData active))
                World.Enable<WeaponAvailableTag>(weapon, World.Get<SectorRestrictionData>(weapon).ActiveSectorId == active.ActiveSectorId);
        }
    }
}
