namespace Zeph.Events;

/// <summary>How large a heap the picture of an amount shows: as large as that of the shop's pack which comes nearest below it.</summary>
public static class Heaps
{
    const int Largest = 5;

    /// <summary>1 for all that the shop does not sell by the pack.</summary>
    public static int Of(string templateId, int count)
    {
        var shop = ContainerHolder.Container.Require<ShopModule>();
        var packs = ContainerHolder.Container.Require<ZephShopModule>().CurrencyShopItemDefs
            .Select(row => shop.GetPurchaseDef(row.Id)!.PackDefs[0])
            .Where(goods => goods.ItemId == templateId)
            .ToList();
        int reached = packs.Count(goods => goods.Count <= count);
        return reached <= 1 ? 1 : 1 + (Largest - 1) * (reached - 1) / (packs.Count - 1);
    }
}
