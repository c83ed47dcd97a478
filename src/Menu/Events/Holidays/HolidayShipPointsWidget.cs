namespace Zeph.Events.Holidays;

/// <summary>A ribbon beside the tab bar: the holiday tokens that the player's ships can still earn today.</summary>
public sealed class HolidayShipPointsWidget : Widget
{
    readonly Shape _Plate;
    readonly Text _CountText;

    public HolidayShipPointsWidget(IElement place)
    {
        _Plate = place.Plate(Color.Clear, Contour.Raked(Metrics.RakedCorner)).Sized(0, 40).AsRow(padding: new Insets(20, 0))
            .CatchingPointer().WithHint("Menu/BaseEvent/ShipPoints/Hint");
        _Plate.Add(this);
        _CountText = _Plate.Label("");
    }

    /// <param name="tokens">As markup; null hides the ribbon.</param>
    public void Refresh(string? tokens, Color tint)
    {
        this.Shown(tokens is not null);
        _CountText.Says("Menu/BaseEvent/ShipPoints", tokens);
        _Plate.Bordered(tint.WithAlpha(0.6f)).Color = Color.Lerp(Palette.Ink900, tint, 0.2f);
    }
}
