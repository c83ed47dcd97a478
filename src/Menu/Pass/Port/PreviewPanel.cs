/*
 * Adds a titled panel to the given place and exposes its texts, badge and button for the owner to
 * fill and connect. It holds no game state and handles only its own hover and press look.
 */
namespace Zeph.Pass.Port;

/// <summary>A dark panel of the home screen with a title and a count. All of it is one button.</summary>
sealed class PreviewPanel : Widget
{
    public PreviewPanel(IElement place, string name)
    {
        place.Panel().AsColumn(10, new Insets(18, 14, 18, 12)).Named(name).Add(this);
        var light = this.Plate(Color.Clear, Metrics.PanelCorner).Stretch();
        Button = this.Add(new Button()).WithFocusRing(Metrics.PanelCorner);
        // Full hover gives a border alpha of 0.55 and a fill of 0.1; a full press on top brings
        // the fill back to 0 but leaves the border.
        Button.Look += state => light.Bordered(Palette.Line.WithAlpha(0.55f * state.Hover)).Color =
            Palette.Line.WithAlpha(0.1f * (state.Hover - state.Press));
        var head = this.Row(8);
        Title = head.Label("", TextStyle.Row).Shortened().Grow();
        Note = head.Label("", TextStyle.Label, Palette.TextMid);
        Count = head.Label("", TextStyle.Figure(16), Palette.Signal);
        Badge = this.Badge(0);
    }

    public Button Button { get; }
    public Text Title { get; }
    public Text Note { get; }
    public Text Count { get; }
    public Badge Badge { get; }
}
