namespace Zeph.Events.Daily;

/// <summary>The line above the Battle button that names a bonus.</summary>
public sealed class BattleRewardView : Widget
{
    Text _BonusText = null!;

    public string Text => _BonusText.Value;

    public static BattleRewardView Build(IElement place)
    {
        var row = place.Row(along: Align.End).Named("bonus");
        var plate = row.Plate(Palette.Ink900.WithAlpha(0.86f), Contour.Raked(6)).Sized(0, 36).AsRow(padding: new Insets(18, 0)).Solid()
            .WithHint("Port/BattleBonus/Hint");
        var text = plate.Label("", TextStyle.SmallLabel, Palette.Signal);
        return row.Add(new BattleRewardView { _BonusText = text });
    }

    /// <param name="goods">As markup; if empty, the line is hidden.</param>
    public void Refresh(string goods)
    {
        this.Shown(goods != "");
        _BonusText.Says("Port/BattleBonus", goods);
    }
}
