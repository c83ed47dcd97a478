/*
 * Draws a rudder gauge whose bar grows from the middle towards a pointer. The constructor builds
 * the parts once, and Show then only moves and resizes bar and pointer.
 */
using Zeph.Localization;

namespace Zeph.Hud.Widgets;

/// <summary>How far the rudder lies over.</summary>
public sealed class RudderScale : Widget
{
    const float Half = 120;

    readonly Shape _Laid;
    readonly Icon _Pointer;

    public RudderScale(IElement parent, string titleKey)
    {
        parent.Plate(Palette.Abyss.WithAlpha(0.7f), 3).Sized(2 * Half, 6).Named("rudder").Add(this);
        _Laid = this.Plate(Palette.Signal, 3);
        for (int tick = -2; tick <= 2; tick++)
            this.Plate(HudKit.White(tick == 0 ? 1 : 0.65f)).At(Anchor.Center, tick * Half / 2).Sized(2, 16);
        _Pointer = this.Icon("triangle", 20, Color.White).Rimmed().Turned(180);
        this.SeaLabel("", TextStyle.SmallLabel).Says(titleKey).At(Anchor.TopLeft, -4, -10, Anchor.BottomLeft);
        Show(0);
    }

    /// <param name="share">-1 hard to port, 1 hard to starboard.</param>
    public void Show(float share)
    {
        // A share of -0.5 gives x = -60: the bar is 60 wide around -30, so it spans from the
        // middle to the pointer.
        float x = Maths.Clamp(share, -1, 1) * Half;
        _Laid.At(Anchor.Center, x / 2).Sized(MathF.Abs(x), 6);
        _Pointer.At(Anchor.Center, x, 5);
    }
}
