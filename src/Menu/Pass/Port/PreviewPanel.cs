namespace Zeph.Pass.Port;

/// <summary>A dark panel of the home screen with a title and a count. All of it is one button.</summary>
sealed record PreviewPanel(Button Button, Text Title, Text Note, Text Count, Badge Badge) : IElement
{
    public RectTransform RectTransform => Button.RectTransform;

    public static PreviewPanel Build(IElement place, string name)
    {
        var plate = place.Panel().AsColumn(10, new Insets(18, 14, 18, 12)).Named(name);
        var light = plate.Plate(Color.Clear, Metrics.PanelCorner).Stretch();
        var button = plate.Add(new Button()).WithFocusRing(Metrics.PanelCorner);
        button.Look += state => light.Bordered(Palette.Line.WithAlpha(0.55f * state.Hover)).Color =
            Palette.Line.WithAlpha(0.1f * (state.Hover - state.Press));
        var head = plate.Row(8);
        var title = head.Label("", TextStyle.Row).Shortened().Grow();
        var note = head.Label("", TextStyle.Label, Palette.TextMid);
        return new PreviewPanel(button, title, note, head.Label("", TextStyle.Figure(16), Palette.Signal), plate.Badge(0));
    }
}
