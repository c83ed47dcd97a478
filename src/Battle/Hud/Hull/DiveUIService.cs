using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.Hud.Hull;

/// <summary>Shows dive button and oxygen while the player controls a submarine, and gives it the order.</summary>
public sealed class DiveUIService : HudService
{
    [Dependency] readonly DiveWidget _DiveWidget = null!;

    protected override void OnLoad() => _DiveWidget.DiveButton.Button.Clicked += ToggleDive;

    protected override void Update()
    {
        var unit = Controlled;
        bool canDive = World.TryGet(unit, out ShipDiveData dive);
        _DiveWidget.Show(canDive);
        if (!canDive || !World.TryGet(unit, out OxygenData air))
            return;
        _DiveWidget.OxygenWidget.Refresh(air.CurrentOxygen / air.OxygenMax, air.CurrentOxygen / air.Rate);
        _DiveWidget.DiveButton.Refresh(dive.Dive, dive.Timer.NormalizeTimer, World.IsEnabled<LockDiveTag>(unit));
    }

    void ToggleDive()
    {
        var unit = Controlled;
        if (World.TryGet(unit, out ShipDiveData dive) && !World.Has<DeadTag>(unit))
            World.Get<ShipDiveData>(unit).Dive = !dive.Dive;
    }
}
