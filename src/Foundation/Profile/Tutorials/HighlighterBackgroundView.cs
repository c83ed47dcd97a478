using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Profile.Tutorials;

/// <summary>The shade of a lesson, with the backgrounds and outlines that follow the highlighted elements.</summary>
public sealed class HighlighterBackgroundView : Widget
{
    public const string TemplatePath = "Prefabs/UI/Tutorial/TutorialBackgroundView";

    const float Darkness = 0.72f, FadePerSecond = 2;
    const float OutlineDistance = 8, HaloDistance = 8, PulseSeconds = 1.4f;

    readonly List<(CanvasGroup Mark, RectTransform Around, Insets Margins)> _Marks = [];
    Shape _Shade = null!;
    Canvas _Outlines = null!;
    Shape? _Halo;
    float _Alpha;

    public bool IsShown { get; private set; }

    /// <summary>The shade blocks, or stops blocking, input at once.</summary>
    public void Fade(bool show, bool instant)
    {
        IsShown = show;
        _Shade.RectTransform.CatchesPointer = show;
        if (instant)
            _Alpha = show ? Darkness : 0;
    }

    public void AddGround(RectTransform around, Insets margins) =>
        AddMark(_Shade.Plate(Palette.Ink850, Metrics.PanelCorner), around, margins);

    public void AddOutline(RectTransform around)
    {
        var margins = new Insets(OutlineDistance, OutlineDistance);
        AddGround(around, margins);
        var outline = _Outlines.Plate(Color.Clear, Metrics.PanelCorner).Bordered(Palette.Signal, 3);
        _Halo = outline.Plate(Color.Clear, Metrics.PanelCorner + HaloDistance).Stretch(new Insets(-HaloDistance, -HaloDistance));
        AddMark(outline, around, margins);
    }

    public void ClearMarks()
    {
        foreach (var (mark, _, _) in _Marks)
            mark.Shown(false).Object.Destroy();
        _Marks.Clear();
        _Halo = null;
    }

    protected override void OnLateFrame()
    {
        _Alpha = Maths.MoveTowards(_Alpha, IsShown ? Darkness : 0, FadePerSecond * FrameSeconds);
        _Shade.Color = Palette.Abyss.WithAlpha(_Alpha);
        float pulse = (float)Math.Sin(App.Clock.RealTime * Math.Tau / PulseSeconds);
        _Halo?.Bordered(Palette.Signal.WithAlpha(0.3f + 0.2f * pulse), 2);
        foreach (var (mark, around, margins) in _Marks)
        {
            if (mark.Shown(around.Object.IsAlive() && around.Object.ActiveInHierarchy).Object.Active)
                Follow(mark, around, margins);
        }
    }

    [Template(TemplatePath)]
    static SceneObject Build()
    {
        var screen = Ui.Screen("LessonShade", ScreenOrder.LessonShade);
        var view = screen.Add(new HighlighterBackgroundView());
        view._Shade = screen.Plate(Color.Clear).Stretch().Named("shade");
        view._Outlines = screen.Box("outlines").Stretch().Add(new Canvas { Order = ScreenOrder.LessonOutlines, TakesPointer = false });
        return screen.Object;
    }

    void AddMark(Shape mark, RectTransform around, Insets margins) =>
        _Marks.Add((mark.Shown(false).Add(new CanvasGroup()), around, margins));

    /// <summary>The mark also fades with the element it surrounds, whose screen may still be appearing.</summary>
    void Follow(CanvasGroup mark, RectTransform around, Insets margins)
    {
        mark.Alpha = around.Opacity;
        var place = RectTransform.ToLocal(around.WorldRect);
        var corner = place.Min - RectTransform.Rect.Min - new Vector2(margins.Left, margins.Bottom);
        var size = place.Size + new Vector2(margins.Left + margins.Right, margins.Top + margins.Bottom);
        mark.At(Anchor.BottomLeft, corner.X, corner.Y).Sized(size.X, size.Y);
    }
}
