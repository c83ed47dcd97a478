using Quill.Toolbox;

namespace Zeph.Cards.Info;

/// <summary>A stat as a bar, with what a change would gain or lose.</summary>
public sealed class ItemStatView : Widget
{
    const float BarHeight = 6;

    Text _StatNameText = null!, _StatValueText = null!, _DeltaText = null!, _ExternalText = null!;
    Shape _Fill = null!, _Change = null!, _External = null!, _DeltaChip = null!;
    Icon _Icon = null!;

    public StatRow? Row { get; private set; }

    public static ItemStatView Build(IElement parent)
    {
        var view = parent.Row(14, new Insets(0, 5)).Named("stat").Add(new ItemStatView());
        view._Icon = view.Icon("info", 24, Palette.TextMid);
        var lines = view.Column(5).Grow();
        var words = lines.Row(8).Sized(0, 26);
        view._StatNameText = words.Label("").Shortened().Grow();
        view._StatValueText = words.Label("", TextStyle.Figure(18));
        view._ExternalText = words.Label("", TextStyle.Figure(16), Palette.Warn).WithHint("Menu/ItemInfo/FromEscorts");
        view._DeltaChip = words.Plate(Color.Clear, Metrics.KeyCorner).Sized(0, 26).AsRow(padding: new Insets(8, 0));
        view._DeltaText = view._DeltaChip.Label("", TextStyle.Figure(16));

        var track = lines.Plate(Palette.Line.WithAlpha(0.14f), BarHeight / 2).Sized(0, BarHeight);
        view._External = track.Plate(Palette.Warn, BarHeight / 2).Stretch();
        view._Change = track.Plate(Color.Clear, BarHeight / 2).Stretch();
        view._Fill = track.Plate(Palette.Info, BarHeight / 2).Stretch();
        return view;
    }

    public static string WithMultiplier(string value, string? multiplier) =>
        string.IsNullOrEmpty(multiplier) ? value : $"{value}<size=80%> {multiplier}</size>";

    public void Setup(StatRow row)
    {
        Row = row;
        bool changes = row.DeltaValue != 0 && row.NewDisplayValue != row.CurrentDisplayValue;
        var verdict = row.IsBetter ? Palette.Good : Palette.Bad;
        _Icon.IconName = GameIcons.OfStat(row.StatId);
        _StatNameText.Value = row.StatName;
        _StatValueText.Value = row.CurrentDisplayValue;
        _StatValueText.Color = changes ? Palette.TextMid : Palette.TextHi;
        _ExternalText.Shown(row.ExternalValue > 0).Value = "+" + row.ExternalValue.ToSpacedString();
        _DeltaChip.Shown(changes).Color = verdict.WithAlpha(0.16f);
        _DeltaText.Value = row.NewDisplayValue.AsNewValue(row.IsBetter);
        _DeltaText.Color = verdict;

        // The shorter bar lies over the longer one, so only the difference remains visible.
        float now = Share(row.CurrentValue), then = Share(row.CurrentValue + row.DeltaValue);
        _Fill.Fill = Math.Min(now, then);
        _Change.Shown(changes).Fill = Math.Max(now, then);
        _Change.Color = verdict;
        _External.Shown(row.ExternalValue > 0).Fill = Share(row.CurrentValue + row.ExternalValue);

        float Share(float value) => row.MinValue == row.MaxValue ? 0 : (value - row.MinValue) / (row.MaxValue - row.MinValue);
    }
}
