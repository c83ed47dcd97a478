namespace Zeph.Events.Daily;

/// <summary>The line above the Battle button that names a bonus.</summary>
public sealed class BattleRewardView : Widget
{
    readonly Text _BonusText;

    public BattleRewardView(IElement place)
    {
        place.Row(along: Align.End).Named("bonus").Add(this);
        var plate = this.Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Raked(6)).Sized(0, 36).AsRow(padding: new Insets(18, 0))
            .CatchingPointer().WithHint("Port/BattleBonus/Hint");
        _BonusText = plate.Label("", TextStyle.SmallLabel, Palette.Signal);
    }

    public string Text => _BonusText.Value;

    /// <param name="goods">As markup; if empty, the line is hidden.</param>
    public void Refresh(string goods)
    {
        this.Shown(goods != "");
        _BonusText.Says("Port/BattleBonus", goods);
    }
}
