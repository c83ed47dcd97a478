/*
 * Turns a given tile into a button with a plus icon and a caption, which runs the action last
 * passed to Setup.
 */
namespace Zeph.Hangar.Widgets;

/// <summary>The berth behind the last ship of the fleet, which leads to the next ship to get.</summary>
public sealed class AddShipWidget : Widget
{
    Action? _Action;

    public AddShipWidget(Shape tile)
    {
        tile.Add(this);
        tile.AsColumn(8, along: Align.Center, across: Align.Center).Named("add ship").Dash = 6;
        tile.Icon("plus", 44, Palette.Signal);
        tile.Label("", TextStyle.Row).Says("Hangar/AddShip");
        Button = tile.Add(new Button()).WithFocusRing(Contour.Card);
        // The field is read at the click, so Setup may replace the action at any time; before the
        // first Setup a click does nothing.
        Button.Clicked += () => _Action?.Invoke();
        Button.Look += state =>
        {
            tile.Color = Color.Lerp(Palette.Ink900, Palette.Ink700, state.Hover * (1 - state.Press)).WithAlpha(0.7f);
            tile.BorderColor = Palette.Line.WithAlpha(0.45f + 0.3f * state.Hover);
        };
    }

    public Button Button { get; }

    public void Setup(Action action) => _Action = action;
}
