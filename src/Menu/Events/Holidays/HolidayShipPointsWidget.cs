namespace Zeph.Events.Holidays;

/// <summary>A ribbon beside the tab bar: the holiday tokens that the player's ships can still earn today.</summary>
public sealed class HolidayShipPointsWidget : Widget
{
    Shape _Plate = null!;
    Text _CountText = null!;

    public static HolidayShipPointsWidget Build(IElement place)
    {
        var plate = place.Plate(Color.Clear, Contour.Raked(Metrics.RakedCorner)).Sized(0, 40).AsRow(padding: new Insets(20, 0)).Solid()
            .WithHint("Menu/BaseEvent/ShipPoints/Hint");
        return plate.Add(new HolidayShipPointsWidget { _Plate = plate, _CountText = plate.Label("") });
    }

    /// <param name="tokens">As markup; null hides the ribbon.</param>
    public void Refresh(string? tokens, Color tint)
    {
        this.Shown(tokens is not null);
        _CountText.Says("Menu/BaseEvent/ShipPoints", tokens);
        _Plate.Bordered(tint.WithAlpha(0.6f)).Color = Color.Lerp(Palette.Ink900, tint, 0.2f);
    }
}
