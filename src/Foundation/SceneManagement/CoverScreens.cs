using System.Collections;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.SceneManagement;

/// <summary>Something that fades in over the whole window, and keeps the pointer away for as long as any of it shows.</summary>
public abstract class CoverScreen : Widget
{
    public const float FadeSeconds = 0.35f;

    public required CanvasGroup Group { get; init; }

    /// <summary>0 shows nothing, 1 covers all.</summary>
    public float Fraction { get; private set; }
    public float TargetFraction { get; set; }

    /// <summary>Ends when the fraction is reached: at once, if it is there already.</summary>
    public IEnumerator SetFade(float targetFraction)
    {
        TargetFraction = targetFraction;
        while (Fraction != TargetFraction)
            yield return null;
    }

    protected static SceneObject Build(string name, Color color, Func<CanvasGroup, CoverScreen> make, Action<IElement>? dress = null)
    {
        var screen = Ui.Screen(name, ScreenOrder.Cover);
        var plate = screen.Plate(color).Stretch().Solid().Shown(false);
        dress?.Invoke(plate);
        return screen.Add(make(plate.Add(new CanvasGroup()))).Object;
    }

    protected override void OnFrame()
    {
        Fraction = Maths.MoveTowards(Fraction, TargetFraction, FrameSeconds / FadeSeconds);
        Group.Alpha = Maths.SmoothStep(0, 1, Fraction);
        Group.Object.Active = Fraction > 0;
    }
}

/// <summary>Covers with black.</summary>
public sealed class FadeScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/FadeCanvas_Black")]
    static SceneObject Build() => Build("FadeCanvas_Black", Palette.Abyss, group => new FadeScreen { Group = group });
}

/// <summary>Covers with the logo on black.</summary>
public sealed class FadeLogoScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/FadeCanvas_BlackLogo")]
    static SceneObject Build() => Build(
        "FadeCanvas_BlackLogo", Palette.Abyss, group => new FadeLogoScreen { Group = group }, plate => plate.Logo(112).At(Anchor.Center));
}

/// <summary>Covers with white, as if the camera flew through a cloud.</summary>
public sealed class WhiteFadeScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/FadeCanvas_White")]
    static SceneObject Build() => Build("FadeCanvas_White", Palette.TextHi, group => new WhiteFadeScreen { Group = group });
}

/// <summary>Shades the game while a purchase is being processed.</summary>
public sealed class PurchaseProcessScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/PurchaseProcessScreen")]
    static SceneObject Build() =>
        Build("PurchaseProcessScreen", Palette.Abyss.WithAlpha(0.8f), group => new PurchaseProcessScreen { Group = group }, Dress);

    static void Dress(IElement plate)
    {
        var row = plate.Row(16).At(Anchor.Center);
        row.Spinner(32, Palette.Signal);
        row.Label(TextTable.Get("Purchase/InProgress"), TextStyle.PanelTitle);
    }
}
