/*
 * Plays the dive or rise sound and fires a DiveSignal once for each change in a living submarine's
 * state. The enabled bit of DiveSoundTag is the memory between updates: enabled means last
 * announced as up, disabled as down.
 */
using Quill.EcsView;
using Quill.Signals;
using Zeph.Audio;
using Zeph.Signals;

namespace Zeph.Physics.Underwater;

/// <summary>Announces a dive once the hull is really under, and a rise as soon as it is ordered.</summary>
public sealed class DiveAudioSystem : EntitySystem
{
    /// <summary>
    /// Present and not All, because a submarine that is down has its tag disabled and must still be
    /// matched.
    /// </summary>
    static readonly Query _Living = Query.All<ShipDiveData, WorldMatrix>().Present<DiveSoundTag>().None<DeadTag>();

    [Dependency] readonly ECSViewService? _ECSViewService;
    [Dependency] readonly AudioService? _AudioService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var submarine in World.Each(_Living))
        {
            bool isDown = World.Get<ShipDiveData>(submarine) is { IsUnderWater: true, Dive: true };
            bool wasDown = !World.IsEnabled<DiveSoundTag>(submarine);
            if (isDown == wasDown)
                continue;

            // Stored before the view is looked up, so a submarine without a view is not tried
            // again at the next update.
            World.Enable<DiveSoundTag>(submarine, !isDown);
            if (_ECSViewService?.GetEntityView(submarine) is { } view && view.Object.Get<IDiveSounds>() is { } sounds)
            {
                string track = isDown ? sounds.DiveSFXName : sounds.RiseSFXName;
                _AudioService?.PlaySound3D(track, forceSingle: false, rise: false, World.PositionOf(submarine));
            }

            _SignalBus.FireSignal(new DiveSignal(submarine, HasDived: wasDown));
        }
    }
}
