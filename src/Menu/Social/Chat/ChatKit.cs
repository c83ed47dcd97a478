namespace Zeph.Social.Chat;

/// <summary>The looks that the chat's widgets share.</summary>
static class ChatKit
{
    const float MinTargetSize = 48;

    public static Color NameColor(bool isOwn) => isOwn ? Palette.Signal : Palette.Ally;

    public static void PaintAsRow(this Shape plate, float hover, float chosen) =>
        plate.Bordered(Palette.Signal.WithAlpha(chosen), 1.5f).Color =
            Color.Lerp(Palette.Line.WithAlpha(0.1f * hover), Palette.Signal.WithAlpha(0.12f), chosen);

    /// <summary>An icon that looks like a button only under the pointer, since every message has some.</summary>
    public static Button QuietIcon(this IElement parent, string icon, string hintKey)
    {
        var plate = parent.Plate(Color.Clear, Metrics.ButtonCorner).Sized(MinTargetSize).Named(icon);
        var symbol = plate.Icon(icon, 20);
        var button = plate.Add(new Button()).WithFocusRing(Metrics.ButtonCorner).WithHint(hintKey);
        button.Look += state =>
        {
            plate.Color = Palette.Line.WithAlpha(0.12f * state.Hover);
            symbol.Color = Color.Lerp(Palette.TextLow.WithAlpha(0.7f), Palette.TextHi, Math.Max(state.Hover, state.Focus));
        };
        return button;
    }

    /// <summary>A symbol over a sentence, in the middle of an empty page.</summary>
    public static Text Notice(this IElement page, string icon, out RectTransform whole)
    {
        whole = page.Column(16, across: Align.Center).At(Anchor.Center).Named("notice");
        whole.Icon(icon, 56, Palette.Ink600);
        return whole.Paragraph("", new TextStyle(18)).Aligned(TextAlign.Center).Sized(560, 0);
    }
}
