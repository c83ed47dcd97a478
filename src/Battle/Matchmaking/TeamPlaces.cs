using Vantor.Interface;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Matchmaking;

/// <summary>The places of one team on the search screen: open, then taken, and finally with each player and their ship.</summary>
public sealed class TeamPlaces : Widget
{
    const float Width = 420, HeadHeight = 48, RowHeight = 68, OpenAlpha = 0.4f;

    public required Text Count { get; init; }
    public required Color Colour { get; init; }
    public required IReadOnlyList<Place> Places { get; init; }
    public int Taken { get; private set; }

    public static TeamPlaces Build(IElement parent, string titleKey, Color colour)
    {
        var column = parent.Panel().Sized(Width, 0).AsColumn(8, padding: 20);
        var head = column.Row(8).Sized(0, HeadHeight);
        head.Label("", TextStyle.WindowTitle, colour).Says(titleKey).Grow();
        var team = column.Add(new TeamPlaces
        {
            Count = head.Label("", TextStyle.Figure(28)),
            Colour = colour,
            Places = [.. Enumerable.Range(0, MatchmakerDataToolService.PlayerInTeam).Select(_ => BuildPlace(column))],
        });
        team.ShowTaken(0);
        return team;
    }

    public void ShowTaken(int count)
    {
        Taken = count;
        Count.Says("Matchmaking/Count", count, Places.Count);
        foreach (var (index, place) in Places.Index())
        {
            bool isTaken = index < count;
            place.Stripe.Color = isTaken ? Colour : Palette.Line;
            place.Icon.Color = isTaken ? Colour : Palette.TextLow;
            place.Name.Says(isTaken ? "Matchmaking/PlaceTaken" : "Matchmaking/PlaceOpen");
        }
    }

    /// <summary>Hides the places that nobody has taken.</summary>
    public void ShowCrews(IReadOnlyList<RosterEntry> crews)
    {
        ShowTaken(crews.Count);
        Count.Says("Matchmaking/Count", crews.Count, crews.Count);
        foreach (var (index, place) in Places.Index())
        {
            place.Group.Object.Active = index < crews.Count;
            if (index < crews.Count)
                ShowCrew(place, crews[index]);
        }
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < Places.Count; i++)
        {
            var group = Places[i].Group;
            group.Alpha = Maths.MoveTowards(group.Alpha, i < Taken ? 1 : OpenAlpha, FrameSeconds / Motion.PanelIn);
        }
    }

    void ShowCrew(Place place, RosterEntry crew)
    {
        var ship = ItemCatalogue.Shipped.Get<ShipItem>(crew.ShipItemId);
        place.Icon.IconName = ship.ClassIcon();
        place.Icon.Color = place.Stripe.Color = crew.IsLocal ? Palette.Self : Colour;
        place.Name.Literal = crew.Nickname;
        place.Ship.Shown(true).Says("Matchmaking/Ship", HudKit.NameOfItem(ship.Id), ship.ClassName());
    }

    static Place BuildPlace(IElement column)
    {
        var row = column.Plate(Palette.Abyss.WithAlpha(0.6f)).Sized(0, RowHeight).AsRow(16, new Insets(12, 0));
        var stripe = row.Plate(Palette.Line).Sized(4, RowHeight - 24);
        var icon = row.Icon("anchor", 36);
        var words = row.Column(0, across: Align.Stretch).Grow();
        var name = words.Label("", TextStyle.PanelTitle).Shortened();
        var ship = words.Label("", TextStyle.Label, Palette.TextMid).Shown(false);
        return new Place(row.Add(new CanvasGroup { Alpha = OpenAlpha }), stripe, icon, name, ship);
    }

    public sealed record Place(CanvasGroup Group, Shape Stripe, Icon Icon, Text Name, Text Ship);
}
