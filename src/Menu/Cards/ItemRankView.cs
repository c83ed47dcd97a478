using Quill.Toolbox;

namespace Zeph.Cards;

/// <summary>A rank and, while a change is tried out, the new one beside it.</summary>
public sealed class ItemRankView : Widget
{
    readonly Text _RankText;
    readonly Text _NewRankText;

    public ItemRankView(IElement parent, float size = 18)
    {
        parent.Row(size / 3).Named("rank").Add(this);
        _RankText = this.Label("", TextStyle.Figure(size)).Rimmed();
        _NewRankText = this.Label("", TextStyle.Figure(size)).Shown(false);
    }

    /// <param name="newRank">0 shows none.</param>
    public void Setup(float rank, float newRank = 0)
    {
        _RankText.Value = rank.ToSpacedStringWith2DecimalPoints();
        bool isBetter = newRank > rank;
        _NewRankText.Shown(newRank > 0).Value = newRank.ToSpacedStringWith2DecimalPoints().AsNewValue(isBetter);
        _NewRankText.Color = isBetter ? Palette.Good : Palette.Bad;
    }
}
