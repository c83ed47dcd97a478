using Vantor.Interface;

namespace Quill.UI.DebugTools;

/// <summary>
/// Shows the frame rate and the window's size in the text on its object. The colour depends on how close the rate is to its target.
/// </summary>
public sealed class FPSCounter : Component
{
    FPSCounterObject _FPSCounter = null!;
    (int Rate, Vector2 Size)? _Shown;

    public float MeasurePeriod { get; init; } = FPSCounterObject.DefaultPeriod;

    /// <summary>The placeholders are the frame rate, the width and the height.</summary>
    public string FormatText { get; init; } = "Res:{1}x{2} | FPS:{0}";
    public Text Text { get; private set; } = null!;
    public int CurrentFPS { get; set; }

    public Color GetTextColor() => App.TargetFrameRate < 1 ? new Color(0.5f, 0.5f, 0.5f) : ((float)CurrentFPS / App.TargetFrameRate) switch
    {
        < 0.25f => new Color(1, 0, 0),
        < 0.75f => Color.FromBytes(255, 235, 4),
        _ => new Color(0, 1, 0),
    };

    protected override void OnCreated() => (_FPSCounter, Text) = (new FPSCounterObject(MeasurePeriod), Object.Require<Text>());

    protected override void OnFrame()
    {
        _FPSCounter.Update();
        CurrentFPS = _FPSCounter.CurrentFPS;
        Text.Color = GetTextColor();
        if (_Shown == (CurrentFPS, App.ScreenSize))
            return;
        _Shown = (CurrentFPS, App.ScreenSize);
        Text.Literal = string.Format(FormatText, CurrentFPS, App.ScreenSize.X, App.ScreenSize.Y);
    }
}
