/*
 * Builds the scene objects for ships, weapons, units and projectiles, each with a component that
 * callers keep as their handle. A model view gets only a function that asks the model library for
 * its model, so without a window nothing is built, while the objects and transforms exist all the
 * same. Weapons are the one nested case: yaw, pitch and muzzle points form a chain below the root.
 */
namespace Zeph.Models;

/// <summary>Creates the scene objects of each visible thing. Without a window they are only names and places.</summary>
public static class ModelObjects
{
    /// <summary>A ship without its weapons.</summary>
    /// <param name="onDemand">Whether the caller decides when its body is shown.</param>
    public static ShipModel Ship(ShipShape shape, SceneObject? parent = null, bool onDemand = false)
    {
        var layout = new ShipLayout(shape);
        var root = new SceneObject("Ship", parent);
        return root.Add(new ShipModel
        {
            Layout = layout,
            Body = root.Add(new ModelView { Source = () => ModelLibrary.Of(shape), OnDemand = onDemand }),
        });
    }

    public static WeaponModel Weapon(WeaponLook look, Livery livery = default, SceneObject? parent = null)
    {
        var rig = WeaponRig.Of(look);
        var root = new SceneObject("Weapon", parent);
        var yaw = Point("Yaw", root, Vector3.Zero);
        // Each muzzle hangs below the pitch point, and that below the yaw point, so turning either
        // carries the muzzles along. Their places count from the pitch pivot.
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
        // Cells and silos show only the yaw part, and hidden weapons show neither. The points
        // exist for every form, so code that uses them needs no special case.
        if (look.Form is not (WeaponForm.Hidden or WeaponForm.Cells or WeaponForm.Silo))
            pitch.Object.Add(new ModelView { Source = () => ModelLibrary.Of(look, livery).PitchPart });
        return weapon;
    }

    /// <inheritdoc cref="Ship"/>
    public static ModelView Unit(UnitShape shape, SceneObject? parent = null, bool onDemand = false) => new SceneObject(
        shape.Form.ToString(), parent).Add(new ModelView { Source = () => ModelLibrary.Of(shape), OnDemand = onDemand });

    public static ModelView Projectile(ProjectileForm form, SceneObject? parent = null) =>
        new SceneObject(form.ToString(), parent).Add(new ModelView { Source = () => ModelLibrary.Of(form) });

    static Transform Point(string name, SceneObject parent, Vector3 place)
    {
        var point = new SceneObject(name, parent).Transform;
        point.LocalPosition = place;
        return point;
    }
}
