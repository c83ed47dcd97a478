using Quill.EcsView;
using Vantor.Sound;
using Zeph.Audio;

namespace Zeph.Weapons.Aiming;

/// <summary>A turret is heard for as long as it turns.</summary>
public sealed class RotationAudioSystem : EntitySystem
{
    /// <summary>Just long enough not to click.</summary>
    const float FadeSeconds = 0.08f;

    static readonly Query _Turrets = Query.All<RotationData>().None<RocketLauncherTag>();

    [Dependency] readonly ECSViewService? _ECSViewService;
    [Dependency] readonly AudioService? _AudioService;

    /// <summary>Null for a turret that turns without a sound, so that the sound is requested only once per turn.</summary>
    readonly Dictionary<Entity, PlayingSound?> _AudioEffects = [];

    protected override void OnUpdate()
    {
        foreach (var (turret, sound) in _AudioEffects)
        {
            if (IsTurning(turret))
                continue;
            _AudioEffects.Remove(turret);
            if (sound is null)
                continue;
            sound.Stop(FadeSeconds);
            App.Current.Sound.Release(sound);
        }

        foreach (var turret in World.Each(_Turrets))
        {
            if (IsTurning(turret) && !_AudioEffects.ContainsKey(turret))
                _AudioEffects[turret] = Play(turret);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var sound in _AudioEffects.Values)
            sound?.Stop();
    }

    /// <summary>When the match ends or its ship is lost, a turret stops without its flag being cleared.</summary>
    bool IsTurning(Entity turret) => World.TryGet(turret, out RotationData traverse)
        && traverse.IsMoved
        && World.Any<GameInProgressTag>()
        && World.IsLiving(World.CarrierOf(turret));

    /// <summary>
    /// The sound fades in, since bots correct their aim several times a second, and each short turn would be heard as a click.
    /// </summary>
    PlayingSound? Play(Entity turret) =>
        _ECSViewService?.GetEntityView(turret) is { } view && view.Object.Get<IWeaponSounds>()?.SfxRotate is { } track
            ? _AudioService?.PlaySound3D(track, forceSingle: false, rise: true, view.Transform)
            : null;
}
