using System.Collections;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.UI;
using Zeph.UI.Loading;

namespace Zeph.Contexts.Transitions;

/// <summary>Something that fades in over the whole window, and blocks the pointer while any of it is visible.</summary>
public abstract class CoverScreen : Widget
{
    public const float FadeSeconds = 0.35f;

    /// <summary>
    /// The most seconds by which one frame moves the fade. The first picture of a new scene takes long, and must not use it up.
    /// </summary>
    const float MaxStep = 1 / 15f;

    Shape _Plate = null!;
    CanvasGroup _Group = null!;
    float _TargetFraction;

    /// <summary>0 shows nothing, 1 covers all.</summary>
    public float Fraction { get; private set; }

    public bool IsLeaving => _TargetFraction == 0;

    /// <summary>Of the plate and of all that fades with it.</summary>
    public float Alpha => Maths.SmoothStep(0, 1, Fraction);

    public Color Color
    {
        get => _Plate.Color;
        protected set => _Plate.Color = value;
    }

    protected float StepSeconds => Math.Min(FrameSeconds, MaxStep);

    /// <summary>Begins to fade at once. A routine may yield the result, which ends when the fraction is reached.</summary>
    public IEnumerator SetFade(float targetFraction)
    {
        _TargetFraction = targetFraction;
        return UntilReached();

        IEnumerator UntilReached()
        {
            while (Fraction != _TargetFraction)
                yield return null;
        }
    }

    protected static SceneObject Build(string name, Color color, CoverScreen cover, Action<IElement>? dress = null)
    {
        var screen = Ui.Screen(name, ScreenOrder.Cover);
        var plate = screen.Plate(color).Stretch().CatchingPointer().Shown(false);
        dress?.Invoke(plate);
        cover._Plate = plate;
        cover._Group = plate.Add(new CanvasGroup());
        return screen.Add(cover).Object;
    }

    /// <summary>
    /// For a cover that can last seconds on a slow machine: the same activity as on the loading screen, in the same place.
    /// </summary>
    protected static LoaderWidget AddLoader(IElement plate)
    {
        const float Height = 134;
        return new LoaderWidget(plate.Column(0).At(Anchor.Bottom, 0, Height));
    }

    protected override void OnFrame()
    {
        Fraction = Maths.MoveTowards(Fraction, _TargetFraction, StepSeconds / FadeSeconds);
        _Group.Alpha = Alpha;
        _Group.Object.Active = Fraction > 0;
        if (Fraction == 1 && _Plate.Color.A == 1)
            App.Graphics.Curtains.Add(this);
        else
            App.Graphics.Curtains.Remove(this);
    }
}

/// <summary>Covers with black.</summary>
public sealed class FadeScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/FadeCanvas_Black")]
    static SceneObject Build() => Build("FadeCanvas_Black", Palette.Abyss, new FadeScreen());
}

/// <summary>Covers with the logo on black.</summary>
public sealed class FadeLogoScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/FadeCanvas_BlackLogo")]
    static SceneObject Build() =>
        Build("FadeCanvas_BlackLogo", Palette.Abyss, new FadeLogoScreen(), Dress);

    static void Dress(IElement plate)
    {
        plate.CoverLogo();
        AddLoader(plate);
    }
}

/// <summary>
/// Covers as if the camera flew through a cloud. It is no brighter than the sky and sea around it, so that it does not flash.
/// </summary>
public sealed class WhiteFadeScreen : CoverScreen
{
    /// <summary>Degrees above the horizon from which on the sun lights up the whole cloud.</summary>
    const float HighSun = 30;

    LoaderWidget _Loader = null!;

    /// <summary>Shows that the game is at work. On a cover that is soon gone, this would only flash up.</summary>
    public bool ShowsActivity
    {
        set => _Loader.Shown(value);
    }

    [Template("Prefabs/UI/Transitions/FadeCanvas_White")]
    static SceneObject Build()
    {
        var cover = new WhiteFadeScreen();
        return Build("FadeCanvas_White", Palette.Ink800, cover, plate => cover._Loader = AddLoader(plate));
    }

    /// <summary>The cloud keeps the light of the scene that it covered.</summary>
    protected override void OnFrame()
    {
        if (Fraction == 0 && Seascape.Current?.Mood is { } mood)
        {
            float daylight = Maths.InverseLerp(0, HighSun, mood.Sky.SunHeight) * (1 - mood.NightLights);
            Color = Color.Lerp(Palette.Ink800, Palette.TextLow, daylight);
        }

        base.OnFrame();
    }
}

/// <summary>Dims the game while a purchase is being processed.</summary>
public sealed class PurchaseProcessScreen : CoverScreen
{
    [Template("Prefabs/UI/Transitions/PurchaseProcessScreen")]
    static SceneObject Build() =>
        Build("PurchaseProcessScreen", Palette.Abyss.WithAlpha(0.8f), new PurchaseProcessScreen(), Dress);

    static void Dress(IElement plate)
    {
        var row = plate.Row(16).At(Anchor.Center);
        row.Spinner(32, Palette.Signal);
        row.Label("", TextStyle.PanelTitle).Says("Purchase/InProgress");
    }
}
