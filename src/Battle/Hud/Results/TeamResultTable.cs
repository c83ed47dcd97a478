using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Results;

/// <summary>One player in a team's table.</summary>
/// <param name="Shape">The icon of the ship's class.</param>
/// <param name="Hull">The share of the ship's health that is left.</param>
public readonly record struct ResultWidgetPlayerData(
    string Nickname, Side Side, string ShipName, string Shape, float ItemRank, float Hull,
    int Damage, int ShipKills, int AssistShipKills, int PawnKills);

/// <summary>One team on the result screen; its rows come in one after another.</summary>
public sealed class TeamResultTable : RevealedView
{
    const int RowCount = 5;

    readonly TeamMemberResultWidget[] _Rows;

    public TeamResultTable(IElement parent, Side side)
    {
        var color = HudKit.ColorOf(side);
        parent.Panel(0.9f).AsColumn(4, new Insets(8, 4, 8, 8)).Sized(0, 364).Add(this);
        this.Plate(color, 2).Sized(5, 24).At(Anchor.TopLeft, 0, 14);
        var head = this.Row(TeamMemberResultWidget.Spacing, TeamMemberResultWidget.Padding).Sized(0, 42);
        head.Label("", TextStyle.PanelTitle, color).Says(side is Side.Enemy ? "Game/Hud/Enemies" : "Game/Hud/Allies").Grow();
        TeamMemberResultWidget.BuildHeads(head);
        var rows = Enumerable.Range(1, RowCount).Select(place => new TeamMemberResultWidget(this, place, side));
        _Rows = [.. rows];
    }

    public override float Duration => RowCount * Motion.RewardStep + Motion.Reward;

    /// <summary>From the top.</summary>
    public IReadOnlyList<ResultWidgetPlayerData> Players { get; private set; } = [];

    /// <summary>Shows the players with the most damage first, as far as there are rows.</summary>
    public void Show(IEnumerable<ResultWidgetPlayerData> players)
    {
        Players = [.. players.OrderByDescending(player => player.Damage).Take(RowCount)];
        foreach (var (index, row) in _Rows.Index())
        {
            row.Shown(index < Players.Count);
            if (index < Players.Count)
                row.Setup(Players[index]);
        }
    }

    protected override void Draw(float seconds)
    {
        foreach (var (index, row) in _Rows.Index())
            row.Group.Alpha = ProgressOf(seconds, index * Motion.RewardStep, Motion.Reward);
    }
}
