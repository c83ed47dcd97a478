using Quill.UI.Interpolators;

namespace Zeph.Cards.Info;

/// <summary>One cell of an upgrade bar. Its interpolator makes it pulse towards a lighter colour.</summary>
public sealed class UpgradeSegmentWidget : Widget
{
    const float BlinkDepth = 0.55f;

    public static Contour Contour => Contour.Raked(1.5f);

    public required UIGraphicColorInterpolator GraphicColorInterpolator { get; init; }
    public Color MainColor => GraphicColorInterpolator.StartColor;

    public static UpgradeSegmentWidget Build(IElement parent, float height)
    {
        var plate = parent.Plate(Color.Clear, Contour).Sized(0, height).Grow().Named("step");
        return plate.Add(new UpgradeSegmentWidget { GraphicColorInterpolator = plate.Add(new UIGraphicColorInterpolator()) });
    }

    public void Setup(Color mainColor, Color accentColor)
    {
        GraphicColorInterpolator.StartColor = mainColor;
        GraphicColorInterpolator.FinishColor = Color.Lerp(mainColor, accentColor, BlinkDepth);
        GraphicColorInterpolator.SetFraction(0);
    }
}
