using Quill.Toolbox;

namespace Zeph.Cards;

/// <summary>A rank and, while a change is tried out, the new one beside it.</summary>
public sealed class ItemRankView : Widget
{
    Text _RankText = null!;
    Text _NewRankText = null!;

    public static ItemRankView Build(IElement parent, float size = 18)
    {
        var view = parent.Row(size / 3).Named("rank").Add(new ItemRankView());
        view._RankText = view.Label("", TextStyle.Figure(size)).Rimmed();
        view._NewRankText = view.Label("", TextStyle.Figure(size)).Shown(false);
        return view;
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
