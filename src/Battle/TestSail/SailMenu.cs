/*
 * Lists the ships of the roster as cards, one line for each class, with a choice of weather below
 * and the ways out in the footer. It is built once and hidden; Open and Close only switch its
 * root, and IsOpen reads that same switch. SailScreen asks IsOpen to decide whether keys go to the
 * menu or to the ship. Choices go directly to TestSailService, and a click on a card also closes
 * the window.
 */
using Quill.Localization;
using Quill.Toolbox;
using Vantor.Interface;
using Zeph.Contexts;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using static Zeph.TestSail.SailTexts;

namespace Zeph.TestSail;

/// <summary>The window in which the player takes another ship, changes weather and picture, or goes back to port.</summary>
sealed class SailMenu
{
    const float LabelWidth = 166;

    readonly TestSailService _Sail;
    readonly RectTransform _Root;
    /// <summary>
    /// Each ship with the frame that marks its card as the current one; filled by AddCard and read
    /// by Open.
    /// </summary>
    readonly List<(ShipItem Ship, Shape Mark)> _Cards = [];

    public SailMenu(IElement screen, TestSailService sail)
    {
        _Sail = sail;
        _Root = screen.Box("menu").Stretch().Shown(false);
        _Root.Shade();
        var window = _Root.Window(Text("Title"), 1040, Close);
        var fleet = window.Body.Column(8);
        // The classes with the most ships come first. Grouping and sorting both keep the order
        // they are given, so ships stay in rank order within a class, and classes of equal size
        // stand as the roster first names them.
        foreach (var ships in ShipRoster.ByRank.GroupBy(ship => ship.ClassName()).OrderByDescending(ships => ships.Count()))
        {
            var line = Line(fleet, ships.First().ClassIcon(), ships.Key);
            foreach (var ship in ships)
                AddCard(line, ship);
        }

        window.Body.Divider();
        var weathers = SailWeather.All;
        var choices = window.Body.Column(8);
        // The selected segment is read from the service once, here; later it follows only the
        // player's own choice.
        Line(choices, "compass", Text("Weather")).Segments(
            [.. weathers.Select(weather => Text("Weather/" + weather.Name))], weathers.IndexOf(sail.Weather),
            chosen => sail.Weather = weathers[chosen]).Grow();

        window.Footer.Button(LocalizedString.GetValue("Map/ToPort"), sail.ReturnToPort, icon: "anchor");
        window.Footer.Button(Text("SailOn"), Close, ButtonKind.Primary);
    }

    public bool IsOpen => _Root.Object.Active;

    /// <summary>
    /// The frames are set before the window appears, because a click on a card does not move them
    /// itself.
    /// </summary>
    public void Open()
    {
        foreach (var (ship, mark) in _Cards)
            mark.Shown(ship == _Sail.Item);
        _Root.Shown(true);
    }

    public void Close() => _Root.Shown(false);

    static RectTransform Line(IElement column, string icon, string name)
    {
        var line = column.Row(8);
        // The fixed width lets the contents of all lines start at the same place, whatever the
        // length of the name.
        var head = line.Row(10).Sized(LabelWidth, 0);
        head.Icon(icon, 28, Palette.TextMid);
        head.Label(name, TextStyle.Label, Palette.TextMid).Shortened().Grow();
        return line;
    }

    void AddCard(IElement line, ShipItem ship)
    {
        var card = line.Card(Palette.OfRarity($"{ship.Definition.Rarity}")).Sized(154, 62).Named(ship.Name);
        var glare = card.Plate(Color.Clear, Contour.Card).Stretch();
        card.Label("", TextStyle.Row).At(Anchor.TopLeft, 12, 8).Literal = ship.Name;
        string figures = $"{ShownUnits.Knots(ship.Handling.MaxVelocity):0} kn  <icon=health> {ship.Stats.Health.ToWholeString()}";
        card.Label(figures, TextStyle.Small, Palette.TextHi.WithAlpha(0.8f)).At(Anchor.BottomLeft, 12, 11);
        _Cards.Add((ship, card.Plate(Color.Clear, Contour.Card).Stretch(-3).Bordered(Palette.SignalHi, 3)));

        var button = card.Add(new Button()).WithFocusRing(Contour.Card);
        // The glare is strongest, 0.14, under a resting pointer and goes out as the button is
        // pressed, so that a press can be seen.
        button.Look += state => glare.Color = HudKit.White(0.14f * state.Hover * (1 - state.Press));
        button.Clicked += () =>
        {
            _Sail.TakeShip(ship);
            Close();
        };
    }
}
