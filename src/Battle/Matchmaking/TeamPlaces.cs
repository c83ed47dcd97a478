/*
 * Lays out a team's column once, in the constructor: a heading with a title and a crew count, then
 * one row for each place a team can have. ShowCrews later writes a roster into these rows through
 * ShowCrew, hides the rows left over and steers the fade on. No row is created after construction,
 * so another roster can be shown by calling ShowCrews again.
 */
using Quill.Toolbox;
using Quill.UI.Interpolators;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Matchmaking;

/// <summary>One team on the search screen, with each player and their ship. The team is invisible until they are known.</summary>
public sealed class TeamPlaces : Widget
{
    const float Width = 420, HeadHeight = 48, RowHeight = 68;

    public TeamPlaces(IElement parent, string titleKey, Color colour)
    {
        parent.Panel().Sized(Width, 0).AsColumn(8, padding: 20).Add(this);
        var head = this.Row(8).Sized(0, HeadHeight);
        head.Label("", TextStyle.WindowTitle, colour).Says(titleKey).Grow();
        Count = head.Label("", TextStyle.Figure(28));
        Colour = colour;
        Places = [.. Enumerable.Range(0, MatchmakerDataToolService.PlayerInTeam).Select(_ => BuildPlace(this))];
        Fade = UIFade.AddTo(this, Motion.PanelIn);
    }

    public Text Count { get; }
    public Color Colour { get; }
    public IReadOnlyList<Place> Places { get; }
    public UIInterpolatorDriver Fade { get; }

    public void ShowCrews(IReadOnlyList<RosterEntry> crews)
    {
        Count.Value = crews.Count.ToSpacedString();
        // The loop runs over the rows, not the crews, so that rows without a crew are hidden. With
        // three crews, rows 0 to 2 are filled and those from index 3 on are hidden, keeping their
        // old contents. The number of rows limits how many crews are drawn, while the count above
        // shows the whole roster.
        foreach (var (index, place) in Places.Index())
        {
            place.Row.Shown(index < crews.Count);
            if (index < crews.Count)
                ShowCrew(place, crews[index]);
        }

        Fade.Steer(on: true);
    }

    void ShowCrew(Place place, RosterEntry crew)
    {
        var ship = ItemCatalogue.Shipped.Get<ShipItem>(crew.ShipItemId);
        place.Icon.IconName = ship.ClassIcon();
        // The local player's row stands out from the team's colour on both the icon and the
        // stripe.
        var colour = crew.IsLocal ? Palette.Self : Colour;
        place.Icon.Color = colour;
        place.Stripe.Color = colour;
        place.Name.Literal = crew.Nickname;
        place.Ship.Says("Matchmaking/Ship", HudKit.NameOfItem(ship.Id), ship.ClassName());
    }

    static Place BuildPlace(IElement column)
    {
        var row = column.Plate(Palette.Abyss.WithAlpha(0.6f)).Sized(0, RowHeight).AsRow(16, new Insets(12, 0));
        var stripe = row.Plate(Palette.Line).Sized(4, RowHeight - 24);
        var icon = row.Icon("anchor", 36);
        var words = row.Column(0, across: Align.Stretch).Grow();
        var name = words.Label("", TextStyle.PanelTitle).Shortened();
        var ship = words.Label("", TextStyle.Label, Palette.TextMid);
        return new Place(row, stripe, icon, name, ship);
    }

    public sealed record Place(IElement Row, Shape Stripe, Icon Icon, Text Name, Text Ship);
}
