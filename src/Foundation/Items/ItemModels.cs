using Zeph.Items.Records;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Units;

namespace Zeph.Items;

/// <summary>Models that are put together from several items.</summary>
public static class ItemModels
{
    /// <summary>A ship with its default weapons and helicopter, for where it is only looked at.</summary>
    public static ShipModel FittedShip(ShipItem item, SceneObject? parent = null)
    {
        var catalogue = ItemCatalogue.Shipped;
        var ship = ModelObjects.Ship(item.Model, parent);
        ship.Object.Name = item.Id;
        foreach (var (mount, (slot, _)) in item.AllSockets().Index())
        {
            var kind = item.Model.Mounts[mount].Kind;
            if (kind == MountKind.None || item.Model.Style == ShipStyle.Submarine
                || (slot.OverrideSpawnItem ?? slot.DefaultItem) is not { } id)
                continue;
            if (catalogue.Find(id) is WeaponItem weapon)
                ModelObjects.Weapon(weapon.Model, item.Model.Livery, ship.AddSeat(mount));
            else if (catalogue.Find(id) is UnitItem unit && catalogue.BodyOf(unit) is { } body)
                Park(body.Model, ship.AddSeat(mount));
        }

        return ship;
    }

    /// <summary>Makes the models of a ship and of her default fit, so that showing her holds up no frame. For a worker thread.</summary>
    public static void Prepare(ShipItem ship)
    {
        var catalogue = ItemCatalogue.Shipped;
        foreach (var (slot, _) in ship.AllSockets())
        {
            var fitted = catalogue.Find(slot.OverrideSpawnItem ?? slot.DefaultItem ?? "");
            if (fitted is WeaponItem { Model.Form: not WeaponForm.Hidden } weapon)
                ModelLibrary.Of(weapon.Model, ship.Model.Livery);
            else if (fitted is UnitItem unit && catalogue.BodyOf(unit) is { } body)
                ModelLibrary.Of(body.Model);
        }

        ModelLibrary.Of(ship.Model);
    }

    static void Park(UnitShape aircraft, SceneObject seat)
    {
        var view = ModelObjects.Unit(aircraft, seat);
        view.IsPowered = false;
        view.Transform.LocalPosition = Vector3.UnitY * UnitBuilder.GroundClearance(aircraft);
        view.Transform.LocalRotation = seat.Transform.LocalRotation.Inverse();
    }
}
