/*
 * Plays one effect at a registered pivot for each shot. InitOverrideData settles the name of the
 * effect, and OnShoot plays nothing if that name is null or RegisterRoot has not supplied a live
 * pivot.
 */
using Quill.EcsView;
using Zeph.Items.Records;
using Zeph.Presentation.Prefabs;

namespace Zeph.Presentation.Mounts;

/// <summary>Throws out a casing with every shot.</summary>
public sealed class VFXBulletCasingsView : BaseVFXShootView
{
    public string? _VfxName;

    Transform? _Pivot;
    string? _Played;

    public void RegisterRoot(Transform root) => _Pivot = root;

    /// <summary>
    /// An item that is found decides alone: a null CasingsVfx does not fall back to _VfxName.
    /// </summary>
    protected override void InitOverrideData(World world, Entity entity) =>
        _Played = world.TryGet(entity, out SourceItemView source) && ViewItems.Find<WeaponItem>(source.ViewId) is { } item
            ? ViewCues.Shipped.Of(item).CasingsVfx
            : _VfxName;

    protected override void OnShoot(ShootSignal signal)
    {
        if (_Played is not null && _Pivot.IsAlive())
            PlayVFX(_Played, _Pivot, _Pivot.Position, _Pivot.Rotation, Vector3.Zero);
    }
}
