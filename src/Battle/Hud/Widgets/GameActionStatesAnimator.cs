namespace Zeph.Hud.Widgets;

/// <summary>How a round button looks: the colour of its disc, and its ring.</summary>
public readonly record struct GameActionViewData(Color FillColor, Color LineColor, float LineThickness, float FillFraction = 1)
{
    public static GameActionViewData Lerp(in GameActionViewData from, in GameActionViewData to, float share) => new(
        Color.Lerp(from.FillColor, to.FillColor, share),
        Color.Lerp(from.LineColor, to.LineColor, share),
        Maths.Lerp(from.LineThickness, to.LineThickness, share),
        Maths.Lerp(from.FillFraction, to.FillFraction, share));
}

/// <summary>Eases the disc and the ring of a round button towards the look of its state.</summary>
public sealed class GameActionStatesAnimator : Widget
{
    const float InterpolationDamping = 10;

    GameActionViewData? _Shown;

    public required Shape Disc { get; init; }
    public required Ring Ring { get; init; }
    public GameActionViewData Target { get; set; }

    protected override void OnDisabled() => _Shown = null;

    protected override void OnLateFrame()
    {
        var look = GameActionViewData.Lerp(_Shown ?? Target, Target, Maths.Clamp01(InterpolationDamping * FrameSeconds));
        _Shown = look;
        Disc.Color = look.FillColor;
        Ring.Color = look.LineColor;
        Ring.Thickness = look.LineThickness;
        Ring.Fill = look.FillFraction;
    }
}
