/*
 * Plays at most one effect and one sound where a dead pawn strikes the sea or the ground.
 * InitializeView subscribes to the collision signal, and OnPawnDeath drops signals about other
 * entities, then picks the cue by what was struck. The subscription itself is the only record that
 * the crash is still to come.
 */
using Quill.Rendering.Effects;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation;

/// <summary>The crash of a wreck that falls into the sea or on land; only its first counts.</summary>
public sealed class VFXCollisionView : ViewPart
{
    public required CrashCues Cues;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly AudioService _AudioService = null!;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _SignalBus.Subscribe<CollisionDeadPawnSignal>(OnPawnDeath, this);
    }

    void OnPawnDeath(CollisionDeadPawnSignal signal)
    {
        if (signal.Entity != Owner)
            return;

        // Comes before the switch, so a hit on any other category also uses up the crash, though
        // it has no cue and plays nothing.
        _SignalBus.UnSubscribeFromAll(this);
        var crash = signal.PhysicsCategoryCollidesWith switch
        {
            PhysicsCategoryConfig.Ocean => Cues.Water,
            PhysicsCategoryConfig.Ground => Cues.Ground,
            _ => null,
        };
        if (crash?.Vfx is { } effect)
            _VisualEffectService.PlayAt(effect, Transform.Position, scale: crash.Scale);
        if (crash?.Sfx is { } track)
            _AudioService.PlaySound3D(track, forceSingle: false, rise: false, Transform.Position);
    }
}
