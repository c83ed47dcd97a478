namespace Zeph.Shell.Port;

/// <summary>The looks that the widgets of the home screen share.</summary>
static class PortKit
{
    /// <summary>A dark plate that leads somewhere.</summary>
    public static Button AsPortButton(this Shape plate)
    {
        var button = plate.Add(new Button()).WithFocusRing(plate.Contour);
        button.Look += state => plate.Bordered(Palette.Line.WithAlpha(0.16f + 0.44f * state.Hover)).Color =
            Color.Lerp(Palette.Ink900.WithAlpha(0.86f), Palette.Ink700, state.Hover - state.Press);
        return button;
    }
}
