using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>A light that flashes once and fades.</summary>
public class FlashFX : DrivenLook
{
    public required Graphic Graphic { get; init; }
    public new bool IsRunning => Driver.IsRunning;

    /// <summary>Shows a graphic, and everything on it, only while it flashes.</summary>
    public static FlashFX AddTo(Graphic light, float seconds)
    {
        light.Add(new CanvasGroup { BlocksPointer = false });
        light.DrivenBy(Fading(seconds), new UICanvasGroupInterpolator { StartAlpha = 1, FinishAlpha = 0, DisableOnZero = false });
        return light.Add(new FlashFX { Graphic = light });
    }

    public void Play() => Driver.Steer(on: true);

    public void Reset() => Driver.Steer(on: false, immediate: true);

    public void Flash()
    {
        Reset();
        Play();
    }

    public void SetColor(Color color) => Graphic.Color = color;

    /// <summary>A driver that rests at its end, where the light is off.</summary>
    protected static UICurveInterpolatorDriver Fading(float seconds) => new() { TransitionTime = seconds, TargetFraction = 1 };
}

/// <summary>A text that flashes when it changes.</summary>
public sealed class FlashFXText : FlashFX
{
    const float HaloMargin = 24;

    public required Text Text { get; init; }
    public required Graphic Galo { get; init; }
    public required UIGraphicColorInterpolator ColorInterpolator { get; init; }

    /// <summary>How far the text's colour changes towards the accent, 0 to 1.</summary>
    public float AccentColorIntensity { get; init; } = 1;

    /// <summary>A text in front of a halo that is visible only during the flash.</summary>
    public static FlashFXText Build(IElement parent, TextStyle style, float seconds)
    {
        var place = parent.Row().Named("flashing text");
        var halo = place.Plate(Color.Clear).Stretch(new Insets(-HaloMargin, -HaloMargin)).With(light => light.Blend = Blend.Glow);
        var text = place.Label("", style);
        var tint = new UIGraphicColorInterpolator { TargetOverride = text, Inverted = true };
        var shine = new UICanvasGroupInterpolator { TargetOverride = halo.Add(new CanvasGroup()), Inverted = true, DisableOnZero = false };
        place.DrivenBy(Fading(seconds), tint, shine);
        return place.Add(new FlashFXText { Graphic = text, Text = text, Galo = halo, ColorInterpolator = tint });
    }

    public void SetupColor(Color main, Color accent)
    {
        ColorInterpolator.StartColor = main;
        ColorInterpolator.FinishColor = Color.Lerp(main, accent, Maths.Clamp01(AccentColorIntensity));
        SetColor(main);
        Galo.Color = main;
    }

    public void Refresh(string text, bool animate)
    {
        Text.Value = text;
        if (animate)
            Flash();
    }
}
