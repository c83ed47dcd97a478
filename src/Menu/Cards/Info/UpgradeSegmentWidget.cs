using Vantor.Interface;

namespace Zeph.Cards.Info;

/// <summary>One cell of an upgrade bar. All cells that blink do so in step, since they follow one clock.</summary>
public sealed class UpgradeSegmentWidget : Widget
{
    const float FlashSeconds = 0.7f;
    const float FlashBlur = 12;
    const float BlinkDepth = 0.55f;

    Shape _Plate = null!;
    Color _AccentColor;
    float _Flash;

    public Color MainColor { get; private set; }

    /// <summary>Whether it pulses towards its accent, once a second.</summary>
    public bool Loop { get; set; }

    public static UpgradeSegmentWidget Build(IElement parent, float height)
    {
        var plate = parent.Plate(Color.Clear, Contour.Raked(1.5f)).Sized(0, height).Grow().Named("step");
        return plate.Add(new UpgradeSegmentWidget { _Plate = plate });
    }

    public void Setup(Color mainColor, Color accentColor)
    {
        _Plate.Color = MainColor = mainColor;
        _AccentColor = accentColor;
        Loop = false;
    }

    public void Flash() => _Flash = 1;

    protected override void OnFrame()
    {
        _Flash = Maths.MoveTowards(_Flash, 0, FrameSeconds / FlashSeconds);
        float blink = Loop ? BlinkDepth * (0.5f - 0.5f * (float)Math.Cos(Math.Tau * App.Clock.RealTime)) : 0;
        _Plate.Color = Color.Lerp(MainColor, _AccentColor, Math.Max(blink, _Flash));
        _Plate.Shadow = new Shadow(FlashBlur, 0, MainColor.WithAlpha(_Flash));
    }
}
