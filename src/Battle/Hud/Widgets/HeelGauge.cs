/*
 * Shows a heel angle as a leaning hull and as a figure. The ticks and the waterline belong to the
 * fixed dial and the parts of the hull to a box inside it, so Show only has to turn that box. The
 * constructor calls Show last, once the hull and the figure exist.
 */
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>The inclinometer: a hull seen from astern that leans against the waterline, and by how many degrees.</summary>
public sealed class HeelGauge : IElement
{
    /// <summary>From so many degrees on the figure warns.</summary>
    const float SteepHeel = 15;

    readonly RectTransform _Hull;
    readonly Text _Figure;

    public HeelGauge(IElement parent, string title)
    {
        RectTransform = parent.HudPlate(14).Sized(84, 108).Named("heel").RectTransform;
        var dial = this.Box("dial").At(Anchor.Top, 0, 44, Anchor.Center);
        // Each plate sits 34 units from the centre of a turned box, which spreads the five ticks
        // along an arc.
        for (int degrees = -30; degrees <= 30; degrees += 15)
            dial.Box("tick").Turned(degrees).Plate(HudKit.White(degrees == 0 ? 1 : 0.5f)).At(Anchor.Center, 0, 34).Sized(2, 6);
        dial.Plate(Palette.Info.WithAlpha(0.7f), 1).Sized(62, 2);

        _Hull = dial.Box("hull");
        _Hull.Plate(Palette.Signal, 1).At(Anchor.Center, 0, 18).Sized(2.5f, 22);
        _Hull.Plate(Color.White, 2).At(Anchor.Center, 0, 9).Sized(14, 10);
        _Hull.Plate(Color.White, new Contour(3, -0.3f, 0.3f)).Sized(28, 12);

        _Figure = this.Label("", TextStyle.Figure(20)).At(Anchor.Bottom, 0, 27);
        this.Label(title, TextStyle.SmallLabel, Palette.TextMid).At(Anchor.Bottom, 0, 7);
        Show(0);
    }

    public RectTransform RectTransform { get; }

    /// <param name="degrees">Positive to starboard.</param>
    public void Show(float degrees)
    {
        // Not limited to the 30 degrees that the ticks cover.
        _Hull.Turned(degrees);
        _Figure.Write($"{MathF.Abs(degrees):0.0}°");
        // The side doesn't matter: -15 warns just as 15 does.
        _Figure.Color = MathF.Abs(degrees) < SteepHeel ? Palette.TextHi : Palette.Warn;
    }
}
