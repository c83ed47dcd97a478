using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.Hud.Hull;

/// <summary>Shows dive button and oxygen while the player controls a submarine, and gives it the order.</summary>
public sealed class DiveUIService : HudService
{
    [Dependency] readonly DiveWidget _DiveWidget = null!;

    /// <summary>The player's unit; on the way from one that cannot dive, already the next one.</summary>
    Entity Unit => World.Has<ShipDiveData>(Controlled) ? Controlled : World.First<DesiredCameraTargetTag>();

    protected override void OnLoad() => _DiveWidget.DiveButton.Button.Clicked += ToggleDive;

    protected override void Update()
    {
        var unit = Unit;
        bool canDive = World.TryGet(unit, out ShipDiveData dive);
        _DiveWidget.Show(canDive);
        if (!canDive || !World.TryGet(unit, out OxygenData air))
            return;
        _DiveWidget.OxygenWidget.Refresh(air.CurrentOxygen / air.OxygenMax, air.CurrentOxygen / air.Rate);
        _DiveWidget.DiveButton.Refresh(dive.Dive, dive.Timer.NormalizeTimer, World.IsEnabled<LockDiveTag>(unit));
    }

    void ToggleDive()
    {
        var unit = Unit;
        if (World.TryGet(unit, out ShipDiveData dive) && !World.Has<DeadTag>(unit))
            World.Get<ShipDiveData>(unit).Dive = !dive.Dive;
    }
}
