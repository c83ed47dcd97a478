using Quill.Signals;
using Zeph.Core;

namespace Zeph.Hud.Zooming;

/// <summary>Says which unit the small picture shows while the view is zoomed past it: only ever the player's ship.</summary>
public sealed class ZoomPawnOrientationService : HudService
{
    bool _ZoomEnabled;

    public Entity ActiveZoomPawn { get; set; }

    /// <summary>Whether the zoomed view goes right through the ship, which the small picture shows instead.</summary>
    public bool LooksThrough(Entity ship) => !ship.IsNull && ship == ActiveZoomPawn;

    protected override void OnLoad() => Listen<ZoomChangedSignal>(OnZoomChanged);

    protected override void Update() => ActiveZoomPawn = _ZoomEnabled ? Controlled : Entity.Null;

    void OnZoomChanged(ZoomChangedSignal signal)
    {
        _ZoomEnabled = signal.ZoomEnabled && World.Has<MainPawnTag>(Controlled);
        SignalBus.FireSignal(new ZoomPawnOrientationEnableSignal(_ZoomEnabled));
    }
}
