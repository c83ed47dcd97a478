using Quill.UI.Interpolators;

namespace Zeph.Cards.Info;

/// <summary>One cell of an upgrade bar. Its interpolator makes it pulse towards a lighter colour.</summary>
public sealed class UpgradeSegmentWidget : Widget
{
    const float BlinkDepth = 0.55f;

    public UpgradeSegmentWidget(IElement parent, float height)
    {
        parent.Plate(Color.Clear, Contour).Sized(0, height).Grow().Named("step").Add(this);
        GraphicColorInterpolator = this.Add(new UIGraphicColorInterpolator());
    }

    public static Contour Contour => Contour.Raked(1.5f);

    public UIGraphicColorInterpolator GraphicColorInterpolator { get; }
    public Color MainColor => GraphicColorInterpolator.StartColor;

    public void Setup(Color mainColor, Color accentColor)
    {
        GraphicColorInterpolator.StartColor = mainColor;
        GraphicColorInterpolator.FinishColor = Color.Lerp(mainColor, accentColor, BlinkDepth);
        GraphicColorInterpolator.SetFraction(0);
    }
}
