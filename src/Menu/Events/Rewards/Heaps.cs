using TamberLib.Trade.Shop;
using Zeph.Cards;
using Zeph.Rendering.Previews;

namespace Zeph.Events;

/// <summary>Chooses the picture for an amount: money and keys look like the largest shop pack that does not exceed it.</summary>
public static class Heaps
{
    /// <summary>The id of the picture for an amount.</summary>
    public static string Of(string templateId, int count)
    {
        var shop = ContainerHolder.Container.Require<ShopModule>();
        string heap = ContainerHolder.Container.Require<ZephShopModule>().CurrencyShopItemDefs
            .Select(row => shop.GetPurchaseDef(row.Id)!.PackDefs[0])
            .Where(goods => goods.ItemId == templateId && goods.Count <= count && ValuableLooks.Shipped.HeapOf(goods.PackId) is not null)
            .MaxBy(goods => goods.Count)?.PackId ?? ShownIdOf(templateId);
        return ValuableLooks.Shipped.HeapLike(heap, ShownIdOf(templateId));
    }

    /// <summary>The id of the icon for goods.</summary>
    public static string ShownIdOf(string templateId) =>
        ContainerHolder.Container.Require<ItemCardViewService>().Names.GetTextureName(templateId);

    public static string LargestOf(string templateId) => Of(templateId, int.MaxValue);
}
