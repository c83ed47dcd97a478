using Vantor.Interface;
using Zeph.Hud.Results;
using Zeph.Hud.Widgets;
using Zeph.UI.Helpers;

namespace Zeph.Tutorials;

/// <summary>What a lesson adds to the battle's screen: the way out, and the banner at its end.</summary>
public sealed class LessonScreen : Widget, ISceneSetting
{
    /// <summary>Above the battle's panels and below its menu.</summary>
    public const int Order = 40;

    public required TutorialSkipWidget Skip { get; init; }
    public required VerdictBanner Banner { get; init; }

    /// <param name="skipInset">Units from the right edge to the skip button.</param>
    public static LessonScreen Build(SceneObject parent, float skipInset)
    {
        var screen = Ui.Screen("Lesson", Order, parent);
        screen.MaxWidth = HudKit.WidestCanvas;
        var skip = TutorialSkipWidget.Build(screen).At(Anchor.TopRight, skipInset, 24);

        // While the mouse turns the view, the way to skip leads through the battle's menu.
        skip.FoldButton.WithKey("Esc");
        skip.FoldButton.Navigable = skip.SkipButton.Navigable = false;
        var banner = VerdictBanner.Build(Ui.Screen("Lesson's end", Order, parent));
        return screen.Add(new LessonScreen { Skip = skip, Banner = banner });
    }
}
