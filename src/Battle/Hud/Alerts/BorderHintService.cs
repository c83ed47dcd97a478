using Zeph.Air;
using Zeph.Border;
using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.Hud.Alerts;

/// <summary>
/// Explains at the edge of the map why a unit no longer obeys. The curtain there is far below aircraft, and out of sight for a player who
/// looks back from beyond it.
/// </summary>
public sealed class BorderHintService : HudService
{
    [Dependency] readonly MapBoundsRoot _MapBounds = null!;
    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    protected override void Update() => _Panel.Border.Show(HintFor(Controlled));

    string? HintFor(Entity unit)
    {
        if (World.Has<SquadronParticipantMoveTaskData>(unit))
            return _MapBounds.CheckPositionInBounds(World.PositionOf(unit)) ? null : "Game/Border/TurnBack";
        return World.TryGet(unit, out ShipControlsData controls) && controls.IsTurnedByBorder ? "Game/Border/ShipTurns" : null;
    }
}
