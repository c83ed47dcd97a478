using Zeph.Cards.Info;
using Zeph.Hangar.Widgets;

namespace Zeph.Hangar;

/// <summary>The details of the ship that is chosen in fleet or shipyard, above that screen's buttons.</summary>
public sealed class ItemInfoPanel : HangarPanel
{
    public ItemInfoWidget ItemInfoWidget { get; private set; } = null!;

    protected override void Build(RectTransform body) => ItemInfoWidget =
        Pane(body, NarrowPane, ShipRowPanel.ButtonsBottom + ButtonHeight + Gap).ItemInfo(ItemInfoWidgetShowConfig.Choose).Grow();
}
