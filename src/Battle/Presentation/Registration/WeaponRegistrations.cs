/*
 * Passes the moving parts, muzzles and casing outlet of a weapon's model to the view parts above
 * it when the model is created. Each component's fields must be set beforehand, as OnCreated reads
 * them just once.
 */
using Zeph.Presentation.Mounts;

namespace Zeph.Presentation.Registration;

public sealed class RegisterMuzzleView : ModelRegistration
{
    public required IReadOnlyList<Transform> _Muzzles;

    protected override void OnCreated() => FindAbove<VFXShootView>()?.RegisterMuzzles(_Muzzles);
}

public sealed class RegisterBulletCasingsView : ModelRegistration
{
    public required Transform _Root;

    protected override void OnCreated() => FindAbove<VFXBulletCasingsView>()?.RegisterRoot(_Root);
}

public sealed class RegisterWeaponRootsView : ModelRegistration
{
    public Transform? _RotationRoot, _ElevationRoot;

    protected override void OnCreated() => FindAbove<WeaponView>()?.RegisterWeaponRoots(_RotationRoot, _ElevationRoot);
}

public sealed class RegisterCopyWeaponRotationView : ModelRegistration
{
    public Transform? _RotationRoot, _ElevationRoot;

    /// <summary>
    /// Both roots are handed over as one pair, and either may be null.
    /// </summary>
    protected override void OnCreated() => FindAbove<CopyWeaponRotationView>()?.Roots = (_RotationRoot, _ElevationRoot);
}
