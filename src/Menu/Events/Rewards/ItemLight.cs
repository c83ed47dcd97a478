using TamberLib.Inventory;
using Vantor.Interface;
using VantorDI;
using Zeph.Profile.Inventory;
using Zeph.UI;

namespace Zeph.Events;

/// <summary>The colour in which an item shines: goods in their own, all else in that of its rarity.</summary>
public static class ItemLight
{
    public static bool IsGoods(string templateId) => GameIcons.OfGoods(templateId) is not null;

    /// <summary>None for goods.</summary>
    public static Rarity RarityOf(string templateId) =>
        IsGoods(templateId) ? Rarity.None : ContainerHolder.Container.Require<InventoryService>().ZephInventoryDefsDict[templateId].Rarity;

    public static Color Of(string templateId) => GameIcons.OfGoods(templateId) is { } icon
        ? Palette.OfGood(icon) ?? Palette.Signal
        : Palette.OfRarity(RarityOf(templateId).ToString());
}
