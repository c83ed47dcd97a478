/*
 * Plays the effect and the sounds of each shot of a weapon, and registers the weapon's hit effects
 * when the view is initialized. InitOverrideData puts the cues to use in _Played, which the shots
 * and the hit effects then read. OnShoot decides once whether the weapon is above the water and
 * hands that to PlayVFX and PlaySFX, so both agree. The muzzles arrive separately through
 * RegisterMuzzles.
 */
using Quill.EcsView;
using Vantor.Drawing;
using Vantor.Sound;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Presentation.Prefabs;
using Zeph.Weapons;

namespace Zeph.Presentation.Mounts;

/// <summary>The flash and the sound of a weapon's shots. It also announces how their hits look and sound.</summary>
public sealed class VFXShootView : BaseVFXShootView, IWeaponSounds
{
    /// <summary>Metres from the camera.</summary>
    const float HeardWithin = 150, ThunderWithin = 600;

    public required WeaponCues Cues;

    [Dependency] readonly WeaponHitEffectInfoService? _WeaponHitEffectInfoService;
    [Dependency] readonly AudioService _AudioService = null!;

    IReadOnlyList<Transform> _Muzzles = [];
    WeaponCues _Played = null!;

    public string? SfxRotate => Cues.SfxRotate;
    public string? MachinegunEndShootSfx => Cues.MachinegunEndShootSfx;
    public string? OverwaterShootSfx => _Played.OverwaterShootSfx;

    public void RegisterMuzzles(IReadOnlyList<Transform> muzzles)
    {
        // One dead muzzle discards the whole list, because PlayVFX looks muzzles up by pivot index
        // and leaving out a single one would shift those after it.
        bool isWhole = muzzles.All(muzzle => muzzle.IsAlive());
        if (!isWhole)
            Log.Error($"vfx shoot view on weapon -={Object.Name}=- has wrong muzzles");
        _Muzzles = isWhole ? muzzles : [];
    }

    public override void InitializeView(World world, Entity entity)
    {
        // The base call comes first, since _Played must be set before its hit effects are read
        // below.
        base.InitializeView(world, entity);
        if (world.TryGet(entity, out GameEntityId weapon))
            _WeaponHitEffectInfoService?.RegisterWeapon(weapon.Id, _Played.HitEffects());
    }

    protected override void InitOverrideData(World world, Entity entity) =>
        _Played = world.TryGet(entity, out SourceItemView source) && ViewItems.Find<WeaponItem>(source.ViewId) is { } item
            ? Cues.FiringAs(ViewCues.Shipped.Of(item))
            : Cues;

    protected override void OnShoot(ShootSignal signal)
    {
        bool overwater = Transform.Position.Y > ShipDiveData.UnderWaterLevel;
        PlayVFX(signal, overwater);
        PlaySFX(signal, overwater);
    }

    void PlayVFX(ShootSignal signal, bool overwater)
    {
        var pivots = World.Buffer<ShootPivotElement>(Owner);
        // As uint, an index of -1 becomes 4294967295, so a single comparison rejects negative
        // indices as well as those past the end.
        if ((overwater ? _Played.VfxName : _Played.UnderwaterShootVfx) is not { } name || (uint)signal.PivotIndex >= pivots.Count)
            return;

        // With no muzzle at this index the effect hangs on the view's own transform, and the
        // offset passed below still places it at the pivot.
        var target = _Muzzles.ElementAtOrDefault(signal.PivotIndex) ?? Transform;
        var pivot = World.Get<TransformViewData>(pivots[signal.PivotIndex].Entity);
        PlayVFX(name, target, pivot.Position, pivot.Rotation, pivot.Position - target.Position, _Played.VfxScale);
    }

    void PlaySFX(ShootSignal signal, bool overwater)
    {
        // Without a main camera the distance is 0, so both range checks pass.
        float distance = Camera.Main is { } camera ? Vector3.Distance(camera.Transform.Position, signal.PositionShoot) : 0;
        // At 400 metres this sound is out of range, but the thunder below can still play. A
        // machine gun skips only this sound.
        if (!Cues.IsMachinegun && distance <= HeardWithin
            && (overwater ? _Played.OverwaterShootSfx : _Played.UnderwaterShootSfx) is { } track)
            Play(track, signal);
        if (overwater && distance <= ThunderWithin && _Played.ThunderSfx is { } thunder)
            Play(thunder, signal)?.Delay = distance / SoundPlayer.SpeedOfSound;
    }

    PlayingSound? Play(string track, ShootSignal signal) =>
        _AudioService.PlaySound3D(World.CarrierOf(Owner).ToString(), track, forceSingle: false, rise: false, signal.PositionShoot);
}
