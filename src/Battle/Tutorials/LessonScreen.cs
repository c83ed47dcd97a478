using Zeph.Hud.Abilities;
using Zeph.Hud.Hull;
using Zeph.Hud.Results;
using Zeph.UI.Helpers;

namespace Zeph.Tutorials;

/// <summary>
/// What a lesson adds to the battle's screen: the skip button, the outline of the control to use, and the banner at its end.
/// </summary>
public sealed class LessonScreen : Widget, ISceneSetting
{
    /// <summary>Above the battle's panels and below its menu.</summary>
    public const int Order = 40;

    const float OutlineGap = 10, OutlineWidth = 5, PulseSeconds = 1.4f, FaintestOutline = 0.65f;

    readonly Shape _Outline;

    /// <param name="skipInset">Units from the right edge to the skip button.</param>
    public LessonScreen(SceneObject parent, float skipInset)
    {
        var screen = Ui.Screen("Lesson", Order, parent);
        screen.Add(this);
        screen.MaxWidth = Metrics.MaxCanvasWidth;
        Skip = new TutorialSkipWidget(screen).At(Anchor.TopRight, skipInset, 24);

        // While the mouse turns the view, skipping is done through the battle's menu.
        Skip.FoldButton.WithKey("Esc");
        Skip.FoldButton.Navigable = false;
        Skip.SkipButton.Navigable = false;
        Banner = new VerdictBanner(Ui.Screen("Lesson's end", Order, parent));

        // Behind the controls, so that it does not run across the names of their keys.
        var behind = Ui.Screen("Outline", order: -1, parent);
        behind.MaxWidth = Metrics.MaxCanvasWidth;
        _Outline = behind.Plate(Color.Clear).Shown(false);
    }

    /// <summary>The control that the lesson points at, if any.</summary>
    public IElement? Outlined { get; set; }
    public TutorialSkipWidget Skip { get; }
    public VerdictBanner Banner { get; }

    protected override void OnLateFrame()
    {
        _Outline.Shown(Outlined is not null);
        if (Outlined?.RectTransform is not { } control)
            return;

        // Of the controls at sea only the abilities and the hull have corners.
        bool isRound = Outlined is not (AbilityButton or HealthbarWidget);
        float pulse = 0.5f + 0.5f * MathF.Cos((float)App.Clock.RealTime * MathF.Tau / PulseSeconds);
        _Outline.Contour = isRound ? Contour.Round : Metrics.WindowCorner;
        _Outline.Bordered(Palette.Signal.WithAlpha(Maths.Lerp(FaintestOutline, 1, pulse)), OutlineWidth);
        _Outline.Sized(control.Size.X + 2 * OutlineGap, control.Size.Y + 2 * OutlineGap);
        _Outline.Transform.Position = new Vector3(control.WorldRect.Center, 0);
    }
}
