namespace Vantor.Interface;

/// <summary>Writes a page of the developers' overlay, line by line. The text never counts as markup.</summary>
public sealed class OverlayPage
{
    const float LineHeight = 26;
    const float IndentPerLevel = 16;

    readonly VirtualizedList<Row> _Rows;
    List<Entry> _Written = [];
    List<Entry> _Shown = [];

    internal OverlayPage(ScrollView view) => _Rows = view.Rows(LineHeight, Build, Fill);

    public void Heading(string name, string value = "") => _Written.Add(new Entry(name, value, 0, 0, Palette.Signal, IsHeading: true));

    /// <param name="share">Length of a bar behind the line; beyond 1 it turns red.</param>
    public void Line(string name, string value = "", double share = 0, int depth = 0, Color? color = null) =>
        _Written.Add(new Entry(name, value, (float)share, depth, color ?? Palette.TextMid, IsHeading: false));

    internal void Show()
    {
        (_Shown, _Written) = (_Written, _Shown);
        _Written.Clear();
        _Rows.Count = _Shown.Count;
    }

    static Row Build(RectTransform list)
    {
        var root = list.Row(12, new Insets(8, 0, 20, 0));
        var bar = root.Plate(Color.Clear, 3).Stretch(new Insets(0, 2, 12, 2));
        var indent = root.Box("indent");
        var name = root.Label("").Shortened().Grow();
        return new Row(root, bar, indent, name, root.Label("", TextStyle.SmallLabel with { Tabular = true }));
    }

    void Fill(Row row, int index)
    {
        var entry = _Shown[index];
        row.Name.Literal = entry.Name;
        row.Name.Color = entry.Color;
        row.Value.Literal = entry.Value;
        row.Name.Style = entry.IsHeading ? TextStyle.Label : TextStyle.Small;
        row.Indent.Shown(entry.Depth > 0).Sized(entry.Depth * IndentPerLevel - 12, 1);
        row.Bar.Fill = entry.Share;
        row.Bar.Color = entry.Share > 1 ? Palette.Bad.WithAlpha(0.35f) : Palette.Info.WithAlpha(0.2f);
    }

    readonly record struct Entry(string Name, string Value, float Share, int Depth, Color Color, bool IsHeading);

    sealed record Row(RectTransform RectTransform, Shape Bar, RectTransform Indent, Text Name, Text Value) : IElement;
}
