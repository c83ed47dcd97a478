using Vantor.Interface;
using Zeph.Cards.Info;
using Zeph.Hangar.Widgets;

namespace Zeph.Hangar;

/// <summary>The figures of the ship that is chosen in fleet or shipyard. That screen's buttons stand below them.</summary>
public sealed class ItemInfoPanel : HangarPanel
{
    public ItemInfoWidget ItemInfoWidget { get; private set; } = null!;

    protected override void Build(RectTransform body) => ItemInfoWidget =
        Pane(body, NarrowPane, ShipRowPanel.ButtonsBottom + ButtonHeight + Gap).ItemInfo(ItemInfoWidgetShowConfig.Choose).Grow();
}
