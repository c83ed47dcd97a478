using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models.Shapes;
using Zeph.Models.Units;

namespace Zeph.Models;

/// <summary>One call for the scene objects of each visible thing. Without a window they are only names and places.</summary>
public static class ModelObjects
{
    /// <summary>A ship without its weapons.</summary>
    public static ShipModel Ship(ShipShape shape, SceneObject? parent = null)
    {
        var layout = new ShipLayout(shape);
        var root = new SceneObject("Ship", parent);
        return root.Add(new ShipModel
        {
            Layout = layout,
            Body = root.Add(new ModelView { Source = () => ModelLibrary.Of(shape) }),
            Bow = Point("Bow", root, layout.Bow),
            Stern = Point("Stern", root, layout.Stern),
            Funnels = [.. layout.Funnels.Select(mouth => Point("Funnel", root, mouth))],
        });
    }

    /// <summary>A ship with its default weapons and helicopter, for where it is only looked at.</summary>
    public static ShipModel FittedShip(ShipItem item, SceneObject? parent = null)
    {
        var catalogue = ItemCatalogue.Shipped;
        var ship = Ship(item.Model, parent);
        ship.Object.Name = item.Id;
        foreach (var (mount, (slot, _)) in item.AllSockets().Index())
        {
            var kind = item.Model.Mounts[mount].Kind;
            if (kind == MountKind.None || item.Model.Style == ShipStyle.Submarine
                || (slot.OverrideSpawnItem ?? slot.DefaultItem) is not { } id)
                continue;
            if (catalogue.Find(id) is WeaponItem weapon)
                Weapon(weapon.Model, item.Model.Livery, ship.AddSeat(mount));
            else if (catalogue.Find(id) is UnitItem unit && catalogue.BodyOf(unit) is { } body)
                Park(body.Model, ship.AddSeat(mount));
        }

        return ship;
    }

    public static WeaponModel Weapon(WeaponLook look, Livery livery = default, SceneObject? parent = null)
    {
        var rig = WeaponRig.Of(look);
        var root = new SceneObject("Weapon", parent);
        var yaw = Point("Yaw", root, Vector3.Zero);
        var pitch = Point("Pitch", yaw.Object, rig.PitchPivot);
        var weapon = root.Add(new WeaponModel
        {
            YawPart = yaw,
            PitchPart = pitch,
            Muzzles = [.. rig.Muzzles.Select(muzzle => Point("Muzzle", pitch.Object, muzzle))],
        });
        weapon.Aim(0, rig.RestElevation);
        if (look.Form != WeaponForm.Hidden)
            yaw.Object.Add(new ModelView { Source = () => ModelLibrary.Of(look, livery).YawPart });
        if (look.Form is not (WeaponForm.Hidden or WeaponForm.Cells or WeaponForm.Silo))
            pitch.Object.Add(new ModelView { Source = () => ModelLibrary.Of(look, livery).PitchPart });
        return weapon;
    }

    public static ModelView Unit(UnitShape shape, SceneObject? parent = null) =>
        new SceneObject(shape.Form.ToString(), parent).Add(new ModelView { Source = () => ModelLibrary.Of(shape) });

    public static ModelView Projectile(ProjectileForm form, SceneObject? parent = null) =>
        new SceneObject(form.ToString(), parent).Add(new ModelView { Source = () => ModelLibrary.Of(form) });

    static void Park(UnitShape aircraft, SceneObject seat)
    {
        var view = Unit(aircraft, seat);
        view.IsPowered = false;
        view.Transform.LocalPosition = Vector3.UnitY * UnitBuilder.GroundClearance(aircraft);
        view.Transform.LocalRotation = seat.Transform.LocalRotation.Inverse();
    }

    static Transform Point(string name, SceneObject parent, Vector3 place)
    {
        var point = new SceneObject(name, parent).Transform;
        point.LocalPosition = place;
        return point;
    }
}
