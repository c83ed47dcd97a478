using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.UI;

/// <summary>The game's emblem and name.</summary>
public static class Emblem
{
    /// <param name="size">The height of the emblem; the name is scaled to match.</param>
    public static RectTransform Logo(this IElement parent, float size)
    {
        var row = parent.Row(size * 0.2f, along: Align.Center);
        var sign = row.Plate(Palette.SignalHi, Contour.Raked(size * 0.08f)).BlendedTo(Palette.Signal).Sized(size * 1.25f, size);
        sign.Icon("anchor", size * 0.66f, Palette.OnSignal).At(Anchor.Center);
        row.Label("", TextStyle.Verdict with { Size = size * 1.05f }, Palette.TextHi).Says("Game/Title");
        return row;
    }

    /// <summary>The logo in the same position on all screens that cover the window, so that one can fade into another.</summary>
    public static RectTransform CoverLogo(this IElement screen) => screen.Logo(128).At(Anchor.Center, 0, 84);
}
