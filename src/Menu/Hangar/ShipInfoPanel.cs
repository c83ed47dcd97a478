using Zeph.Hangar.Widgets;

namespace Zeph.Hangar;

/// <summary>The slots of the displayed ship: small above the row of ships in fleet and shipyard, large where they can be changed.</summary>
public sealed class ShipInfoPanel : HangarPanel
{
    const float SmallCardHeight = 104;

    public ShipEquipmentsWidget ShipEquipmentsWidget { get; private set; } = null!;

    public void PlaceAboveShips() => Place(SmallCardHeight, NarrowPane, AboveShips);

    public void PlaceAtFoot() => Place(ItemCardHeight, WidePane, Foot);

    protected override void Build(RectTransform body) => ShipEquipmentsWidget = new ShipEquipmentsWidget(body);

    void Place(float cardHeight, float paneWidth, float bottom) =>
        BesidePane(ShipEquipmentsWidget, paneWidth, bottom, cardHeight + EquipmentSlotItemWidget.CaptionHeight + CardRowPadding)
            .CardHeight = cardHeight;
}
