using Zeph.Hud.Widgets;

namespace Zeph.Hud.Teams;

/// <summary>The top of the screen: teams and clock, the compass under them, and the board of teams.</summary>
public sealed class BattleStatsPanelView : Widget, ISceneSetting
{
    /// <summary>Above the other panels of the battle, and below every window.</summary>
    const int BoardOrder = 30;

    public required TeamStrip Teams { get; init; }
    public required CompassStrip Compass { get; init; }
    public required TeamBoard Board { get; init; }

    public static BattleStatsPanelView Build(IElement panel)
    {
        var compass = CompassStrip.Build(panel);
        compass.Frame.At(Anchor.Top, 0, 84);
        var board = new TeamBoard(panel).At(Anchor.Center, 0, 60).Shown(false);
        board.Add(new Canvas { Order = BoardOrder });
        return panel.Add(new BattleStatsPanelView { Teams = new TeamStrip(panel).At(Anchor.Top, 0, 10), Compass = compass, Board = board });
    }
}
