using Quill.UI.Interpolators;
using Quill.UI.Parts;
using Vantor.Interface;

namespace Zeph.UI.Animations;

/// <summary>A light that flares up once.</summary>
public class FlashFX : DrivenLook
{
    public required Graphic Graphic { get; init; }
    public new bool IsRunning => Driver.IsRunning;

    public void Play() => Drive(toEnd: true);

    public void Reset() => Drive(toEnd: false, immediate: true);

    public void SetColor(Color color) => Graphic.Color = color;
}

/// <summary>A text that flares up when it changes.</summary>
public sealed class FlashFXText : FlashFX
{
    public required Text Text { get; init; }
    public required Graphic Galo { get; init; }
    public required UIGraphicColorInterpolator ColorInterpolator { get; init; }
    public required PaletteColor MainColor { get; init; }
    public required PaletteColor AccentColor { get; init; }

    /// <summary>How far towards the accent the text turns, 0 to 1.</summary>
    public float AccentColorIntensity { get; init; } = 1;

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
        if (!animate)
            return;
        Reset();
        Play();
    }

    protected override void OnCreated() => SetupColor(MainColor, AccentColor);
}
