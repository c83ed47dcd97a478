/*
 * Turns the burst changes that MachinegunStatusSystem marks into sound. A start plays a loop, kept
 * per group in _AudioEffects; a stop merely sets a deadline in _EndsAt, and the loop ends when
 * that passes.
 */
using Quill.EcsView;
using Vantor.Sound;
using Zeph.Audio;

namespace Zeph.Weapons.Firing;

/// <summary>One loop follows a pawn for as long as a group of its machine guns or flamethrowers fires, and a closing sound ends it.</summary>
public sealed class MachinegunAudioSystem : EntitySystem
{
    /// <summary>Guns that lose their aim for a moment sound on, or they would stutter.</summary>
    const double MaxGapSeconds = 0.25;

    [Dependency] readonly ECSViewService? _EcsView;
    [Dependency] readonly AudioService? _AudioService;

    readonly Dictionary<Entity, PlayingSound> _AudioEffects = [];
    readonly Dictionary<Entity, double> _EndsAt = [];

    static double Now => Clock.Current.GameTime;

    protected override void OnUpdate()
    {
        foreach (var group in World.Each<MachinegunShootingStatusChanged, MachinegunShootingData>())
        {
            // Left enabled, the mark would bring a stopped group back here and move its deadline
            // on in each frame.
            World.Disable<MachinegunShootingStatusChanged>(group);
            if (World.Get<MachinegunShootingData>(group).IsShooting)
                BeginBurst(group);
            else
                _EndsAt[group] = Now + MaxGapSeconds;
        }

        // A group that has lost its data ends without a closing sound; a deadline left in _EndsAt
        // then finds no loop.
        foreach (var (group, loop) in _AudioEffects)
        {
            if (World.Has<MachinegunShootingData>(group))
                continue;
            _AudioEffects.Remove(group);
            End(loop);
        }

        foreach (var (group, end) in _EndsAt)
        {
            if (Now < end)
                continue;
            _EndsAt.Remove(group);
            EndBurst(group);
        }
    }

    protected override void OnDestroy()
    {
        foreach (var loop in _AudioEffects.Values)
            loop.Stop();
    }

    void BeginBurst(Entity group)
    {
        // Cancels a pending end: a stop at 10.0 sets 10.25, so firing again at 10.1 keeps the same
        // loop running.
        _EndsAt.Remove(group);
        if (!_AudioEffects.ContainsKey(group) && Play(group, SoundsOf(group)?.OverwaterShootSfx) is { } loop)
            _AudioEffects[group] = loop;
    }

    void EndBurst(Entity group)
    {
        // If no loop was started, there is no closing sound either.
        if (!_AudioEffects.Remove(group, out var loop))
            return;

        End(loop);
        if (Play(group, SoundsOf(group)?.MachinegunEndShootSfx) is { } closing)
            App.Current.Sound.Release(closing);
    }

    static void End(PlayingSound loop)
    {
        loop.Stop();
        App.Current.Sound.Release(loop);
    }

    IWeaponSounds? SoundsOf(Entity group) => _EcsView?.GetEntityView(World.FirstWeaponOf(group))?.Object.Get<IWeaponSounds>();

    /// <summary>
    /// Null without a track, a view of the pawn or the service; BeginBurst then stores nothing, and
    /// the group stays silent until its next start.
    /// </summary>
    PlayingSound? Play(Entity group, string? track) =>
        track is not null && _EcsView?.GetEntityView(World.OwnerOf(group)) is { } pawn
            ? _AudioService?.PlaySound3D(track, forceSingle: false, rise: false, pawn.Transform)
            : null;
}
