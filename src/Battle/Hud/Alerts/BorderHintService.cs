using VantorDI;
using Zeph.Air;
using Zeph.Border;
using Zeph.Lifecycle;

namespace Zeph.Hud.Alerts;

/// <summary>Tells who leads aircraft off the map why they no longer follow: the curtain at its edge is far below them.</summary>
public sealed class BorderHintService : HudService
{
    [Dependency] readonly MapBoundsRoot _Bounds = null!;
    [Dependency] readonly AlertsPanelSettings _Panel = null!;

    protected override void Update()
    {
        var unit = Controlled;
        bool isOutside = World.Has<SquadronParticipantMoveTaskData>(unit) && !_Bounds.CheckPositionInBounds(World.PositionOf(unit));
        _Panel.Border.Show(isOutside ? "Game/Border/TurnBack" : null);
    }
}
