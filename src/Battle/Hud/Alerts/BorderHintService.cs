using Vantor.Entities;
using VantorDI;
using Zeph.Air;
using Zeph.Border;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Physics.Border;
using Zeph.Weapons;

namespace Zeph.Hud.Alerts;

/// <summary>
/// Tells at the edge of the map why a unit no longer obeys. The curtain there is far below aircraft, and not seen by who looks back from
/// beyond it.
/// </summary>
public sealed class BorderHintService : HudService
{
    [Dependency] readonly MapBoundsRoot _Bounds = null!;
    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    protected override void Update() => _Panel.Border.Show(HintFor(Controlled));

    string? HintFor(Entity unit)
    {
        if (World.Has<SquadronParticipantMoveTaskData>(unit))
            return _Bounds.CheckPositionInBounds(World.PositionOf(unit)) ? null : "Game/Border/TurnBack";
        if (!World.Has<ShipControlsData>(unit) || !World.TryGet(unit, out AimRailData rail))
            return null;
        return _Bounds.RoomAt(World.PositionOf(unit)) < BorderApproachSystem.Margin + rail.Length / 2 ? "Game/Border/ShipTurns" : null;
    }
}
