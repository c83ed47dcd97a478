using Vantor.Devices;
using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>Keeps a panel clear of a notch at one side and of a bar at the bottom. A desktop has neither, so there it fills all.</summary>
[UnusedByGame]
public sealed class ScreenSafeArea : Widget
{
    /// <summary>The share of each inset that is kept clear.</summary>
    const float Mult = 0.7f;

    ScreenOrientation _ScreenOrientation;

    /// <summary>Stretched children, such as a backdrop, that must still cover the whole screen.</summary>
    public List<RectTransform> IgnoreTransforms { get; } = [];

    public void UpdateOrientation()
    {
        _ScreenOrientation = App.Device.Orientation;
        var screen = App.ScreenSize;
        var safe = App.Device.SafeArea ?? new Rect(Vector2.Zero, screen);
        var isNotchLeft = _ScreenOrientation == ScreenOrientation.LandscapeLeft;
        float bottom = (int)(safe.Y * Mult);
        float side = (int)((isNotchLeft ? safe.X : screen.X - safe.Max.X) * Mult);

        RectTransform.AnchorMin = new Vector2(isNotchLeft ? side : 0, bottom) / screen;
        RectTransform.AnchorMax = new Vector2(isNotchLeft ? 1 : 1 - side / screen.X, 1);

        var scale = RectTransform.Canvas?.ScaleFactor is > 0 and var factor ? factor : 1;
        foreach (var ignored in IgnoreTransforms)
        {
            ignored.SizeDelta = new Vector2(side, bottom) / scale;
            ignored.AnchoredPosition = new Vector2(isNotchLeft ? -side : side, -bottom) / scale / 2;
        }
    }

    protected override void OnEnabled() => UpdateOrientation();

    protected override void OnFirstFrame() => UpdateOrientation();

    protected override void OnFrame()
    {
        if (App.Device.Orientation != _ScreenOrientation)
            UpdateOrientation();
    }
}
