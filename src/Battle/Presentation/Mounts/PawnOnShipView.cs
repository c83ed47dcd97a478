using Zeph.Weapons;

namespace Zeph.Presentation.Mounts;

/// <summary>Shows the unit that waits on a ship's deck for as long as the ship has one left.</summary>
public sealed class PawnOnShipView : ViewPart
{
    public required SceneObject Container;

    public override void UpdateView(World world, Entity entity)
    {
        world.TryGet(entity, out WeaponMagasinData magazine);
        // Where rounds are not counted, as in port, the unit is always there.
        Container.Active = !world.TryGet(entity, out AmmunitionData reserve) || reserve.HasAmmunition || magazine.CurrentMagasin > 0;
    }
}
