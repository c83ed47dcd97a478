/*
 * Draws one stat as a name, its value, a chip with the changed value and a bar scaled between the
 * row's minimum and maximum. Setup derives all of this from one StatRow and keeps the row, so that
 * the pane can list what it shows. WithMultiplier is also used by the upgrade rows to append a
 * smaller multiplier to a value.
 */
using Quill.Toolbox;

namespace Zeph.Cards.Info;

/// <summary>A stat as a bar, with what a change would gain or lose.</summary>
public sealed class ItemStatView : Widget
{
    const float BarHeight = 6;

    readonly Text _StatNameText, _StatValueText, _DeltaText, _ExternalText;
    readonly Shape _Fill, _Change, _External, _DeltaChip;
    readonly Icon _Icon;

    public ItemStatView(IElement parent)
    {
        parent.Row(14, new Insets(0, 5)).Named("stat").Add(this);
        _Icon = this.Icon("info", 24, Palette.TextMid);
        var lines = this.Column(5).Grow();
        var words = lines.Row(8).Sized(0, 26);
        _StatNameText = words.Label("").Shortened().Grow();
        _StatValueText = words.Label("", TextStyle.Figure(18));
        _ExternalText = words.Label("", TextStyle.Figure(16), Palette.Warn).WithHint("Menu/ItemInfo/FromEscorts");
        _DeltaChip = words.Plate(Color.Clear, Metrics.KeyCorner).Sized(0, 26).AsRow(padding: new Insets(8, 0));
        _DeltaText = _DeltaChip.Label("", TextStyle.Figure(16));

        var track = lines.Plate(Palette.Line.WithAlpha(0.14f), BarHeight / 2).Sized(0, BarHeight);
        // The order of creation is the order of layers: escorts lowest, then the change, then the
        // plain value on top.
        _External = track.Plate(Palette.Warn, BarHeight / 2).Stretch();
        _Change = track.Plate(Color.Clear, BarHeight / 2).Stretch();
        _Fill = track.Plate(Palette.Info, BarHeight / 2).Stretch();
    }

    public StatRow? Row { get; private set; }

    public static string WithMultiplier(string value, string? multiplier) =>
        string.IsNullOrEmpty(multiplier) ? value : $"{value}<size=80%> {multiplier}</size>";

    public void Setup(StatRow row)
    {
        Row = row;
        // Both tests are needed: a difference too small to alter the displayed text is not
        // presented as a change.
        bool changes = row.DeltaValue != 0 && row.NewDisplayValue != row.CurrentDisplayValue;
        var verdict = row.IsBetter switch { true => Palette.Good, false => Palette.Bad, null => Palette.TextMid };
        _Icon.IconName = GameIcons.OfStat(row.StatId);
        _StatNameText.Value = row.StatName;
        _StatValueText.Value = row.CurrentDisplayValue;
        _StatValueText.Color = changes ? Palette.TextMid : Palette.TextHi;
        _ExternalText.Shown(row.ExternalValue > 0).Value = "+" + row.ExternalValue.ToSpacedString();
        _DeltaChip.Shown(changes).Color = verdict.WithAlpha(0.16f);
        _DeltaText.Value = row.IsBetter is { } isBetter ? row.NewDisplayValue.AsNewValue(isBetter) : row.NewDisplayValue.AsNewValue();
        _DeltaText.Color = verdict;

        // The shorter bar lies over the longer one, so only the difference remains visible.
        float now = Share(row.CurrentValue), then = Share(row.CurrentValue + row.DeltaValue);
        // With a range of 0 to 200, a present value of 120 and a change of -30, the top bar fills
        // 0.45 and the one beneath 0.6. The strip between them shows the loss.
        _Fill.Fill = Math.Min(now, then);
        _Change.Shown(changes).Fill = Math.Max(now, then);
        _Change.Color = verdict;
        // Lies under the other two bars, so only the part that the escorts add beyond them can be
        // seen.
        _External.Shown(row.ExternalValue > 0).Fill = Share(row.CurrentValue + row.ExternalValue);

        // Equal bounds would divide by zero, so such a stat gets an empty bar.
        float Share(float value) => row.MinValue == row.MaxValue ? 0 : (value - row.MinValue) / (row.MaxValue - row.MinValue);
    }
}
