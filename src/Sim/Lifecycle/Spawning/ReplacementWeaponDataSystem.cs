/*
 * Handles each OverrideWeaponData once: the item's own muzzle entities are tagged for removal, the
 * built-in gun's are given to it, and the joints follow through TakeOver. The built-in gun is left
 * without muzzles or joints.
 */
namespace Zeph.Lifecycle.Spawning;

/// <summary>Where a gun is built into the hull, a new weapon hides its own model and takes over that gun's muzzles and joints.</summary>
public sealed class ReplacementWeaponDataSystem : EntitySystem
{
    [Dependency] readonly IVisionService? _VisionService;

    protected override void OnUpdate()
    {
        foreach (var item in World.Each<OverrideWeaponData>())
        {
            var builtIn = World.Get<OverrideWeaponData>(item).Entity;
            // Removed before the checks, so an item without muzzle buffers is skipped for good and
            // not looked at every frame.
            World.Remove<OverrideWeaponData>(item);
            if (!World.TryGetBuffer<ShootPivotElement>(item, out var own)
                || !World.TryGetBuffer<ShootPivotElement>(builtIn, out var muzzles))
                continue;

            foreach (var muzzle in own)
                World.Add<RemoveTag>(muzzle.Entity);
            foreach (var muzzle in muzzles)
                World.Add(muzzle.Entity, new OwnerData { Entity = item });
            // The order matters: the built-in gun's list is copied before it is cleared.
            own.Clear();
            own.AddRange(muzzles.Span);
            muzzles.Clear();

            TakeOver<RotationData>(builtIn, item);
            TakeOver<ElevationData>(builtIn, item);
            _VisionService?.SetWeaponHide(item);
            World.Add<HideWeaponViewTag>(item);
        }
    }

    void TakeOver<T>(Entity builtIn, Entity item) where T : struct, IComponent
    {
        // If the built-in gun lacks this joint, the item loses its own.
        if (World.TryGet(builtIn, out T joint))
            World.Add(item, joint);
        else
            World.Remove<T>(item);
        World.Remove<T>(builtIn);
    }
}
