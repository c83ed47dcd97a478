using Quill.Localization;
using Quill.Toolbox;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Hangar;

/// <summary>What the port says about the ship on show.</summary>
static class ShipFacts
{
    /// <summary>Name, rarity and class.</summary>
    public static void WriteTitle(IElement column, ShipItem ship)
    {
        column.Label(ship.Name, TextStyle.Showpiece).Rimmed();
        var row = column.Row(12, along: Align.Center);
        string rarity = ship.Definition.Rarity.ToString();
        var chip = row.Plate(Palette.OfRarity(rarity), Contour.Raked(5)).Sized(0, 32).AsRow(padding: new Insets(18, 0));
        chip.Label("", TextStyle.Label, Palette.Ink900).Says("Rarity/" + rarity);
        var kind = row.Plate(Palette.Ink900.WithAlpha(0.82f), Contour.Raked(5)).Sized(0, 32).AsRow(8, new Insets(18, 0));
        kind.Icon(ship.ClassIcon(), 24);
        kind.Label(ship.ClassName(), TextStyle.Label);
    }

    /// <summary>Its figures against the best of the roster, and its weapons.</summary>
    public static void WriteDetails(IElement column, ShipItem ship, DistanceService distances)
    {
        Figure("health", "Port/Hull", item => item.Stats.Health, health => health.ToWholeString());
        Figure("speed", "Port/Speed", item => item.Handling.MaxVelocity,
            speed => LocalizationService.Current.Format("Units/Knots", MathF.Round(ShownUnits.Knots(speed))));
        Figure("detected", "Port/SeenFrom", item => item.Stats.BaseDetectionDistance, range => distances.GetDistanceText(range, "F1"));
        column.Divider();
        column.Label("", TextStyle.SmallLabel, Palette.TextLow).Says("Port/Armament");

        var list = column.Column(8);
        var fitted = ship.Slots.Where(slot => slot.DefaultItem is not null).GroupBy(slot => ItemCatalogue.Shipped.Find(slot.DefaultItem!));
        foreach (var slots in fitted.Where(slots => slots.Key is WeaponItem or UnitItem))
        {
            var row = list.Row(12);
            row.Label(slots.Key!.Name, TextStyle.Body, Palette.TextHi).Shortened().Grow();
            row.Label($"× {slots.Sum(slot => slot.Sockets.Count)}", TextStyle.Figure(16), Palette.TextMid);
        }

        void Figure(string icon, string key, Func<ShipItem, float> of, Func<float, string> write)
        {
            var block = column.Column(8);
            var row = block.Row(8);
            row.Icon(icon, 20, Palette.TextMid);
            row.Label("", TextStyle.Label, Palette.TextMid).Says(key).Grow();
            row.Label(write(of(ship)), TextStyle.Figure(20));
            var bar = block.Bar(Palette.Info, height: 6);
            bar.Value = of(ship) / ItemCatalogue.Shipped.All<ShipItem>().Max(of);
        }
    }
}
