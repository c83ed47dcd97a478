using Quill.Signals;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Physics;
using Zeph.Signals;

namespace Zeph.Hud.Zooming;

/// <summary>Says which unit the small picture shows while the view is zoomed past it: only ever the player's ship.</summary>
public sealed class ZoomPawnOrientationService : HudService
{
    bool _ZoomEnabled;

    public Entity ActiveZoomPawn { get; set; }

    /// <summary>
    /// Whether the zoomed view goes right through the ship. Under water the camera stands so low behind a boat that she would fill it.
    /// </summary>
    public bool LooksThrough(World world, Entity ship) =>
        ship == ActiveZoomPawn && world.TryGet(ship, out ShipDiveData diving) && diving.IsUnderWater;

    protected override void OnLoad() => Listen<ZoomChangedSignal>(OnZoomChanged);

    protected override void Update() => ActiveZoomPawn = _ZoomEnabled ? Controlled : Entity.Null;

    void OnZoomChanged(ZoomChangedSignal signal)
    {
        _ZoomEnabled = signal.ZoomEnabled && World.Has<MainPawnTag>(Controlled);
        SignalBus.FireSignal(new ZoomPawnOrientationEnableSignal(_ZoomEnabled));
    }
}
