using Zeph.Hud.Widgets;

namespace Zeph.Hud.Teams;

/// <summary>The top of the screen: teams and clock, the compass under them, and the board of teams.</summary>
public sealed class BattleStatsPanelView : Widget, ISceneSetting
{
    /// <summary>Above the other panels of the battle, and below every window.</summary>
    const int BoardOrder = 30;

    public BattleStatsPanelView(IElement panel)
    {
        panel.Add(this);
        Compass = new CompassStrip(panel);
        Compass.Frame.At(Anchor.Top, 0, 84);
        Board = new TeamBoard(panel).At(Anchor.Center, 0, 60).Shown(false);
        Board.Add(new Canvas { Order = BoardOrder });
        Teams = new TeamStrip(panel).At(Anchor.Top, 0, 10);
    }

    public TeamStrip Teams { get; }
    public CompassStrip Compass { get; }
    public TeamBoard Board { get; }
}
