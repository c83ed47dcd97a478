/*
 * Keeps a set of row widgets under an optional heading and refills them from a list at each Show.
 * Views are built through the delegate given to the constructor, and those that are inactive stay
 * in the list but are left out of Views.
 */
namespace Zeph.Cards.Info;

/// <summary>A block of the pane: a heading over reusable rows. Hidden while it has no rows.</summary>
public sealed class InfoList<TView> where TView : Widget
{
    readonly List<TView> _Views = [];
    readonly Func<IElement, TView> _Build;
    readonly RectTransform _Block;
    readonly RectTransform _Rows;

    public InfoList(IElement parent, string? headingKey, Func<IElement, TView> build, float spacing = 0)
    {
        _Build = build;
        // Hidden from the start, so a list that is never filled does not leave a lone heading in
        // the pane.
        _Block = parent.Column(8).Shown(false);
        if (headingKey is not null)
            Heading(_Block, headingKey);
        _Rows = _Block.Column(spacing);
    }

    /// <summary>The rows that are shown.</summary>
    public IEnumerable<TView> Views => _Views.Where(view => view.Object.Active);

    public static void Heading(IElement parent, string key)
    {
        var line = parent.Row(12);
        line.Label("", TextStyle.SmallLabel, Palette.TextLow).Says(key);
        line.Divider().Grow();
    }

    public void Show<TRow>(IReadOnlyList<TRow> rows, Action<TView, TRow> fill)
    {
        _Block.Shown(rows.Count > 0);
        _Views.ShowEach(rows, () => _Build(_Rows), fill);
    }
}
