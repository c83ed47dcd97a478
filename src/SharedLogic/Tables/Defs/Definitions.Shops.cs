/*
 * Declares the tables for the shop, offers and roulettes. BaseOffersModule works on lists and maps
 * of the offer classes: contents are grouped by offer, groups limit which offers show together,
 * and slots set the priorities they accept. Each list needs its GooglePageRef, since
 * DefinitionTable reads the page from it; a list without one makes the building of
 * DefinitionTable.All fail.
 */
using TamberLib.Serialization;
using TamberLib.Tables.Conditions;
using TamberLib.Trade.Offers;
using TamberLib.Trade.Roulettes;
using TamberLib.Trade.Shop;

namespace TamberLib.Tables.Defs;

// All that is sold or won. An item with a price in its own file is a shop item without a row here.
public sealed partial class Definitions
{
    [GooglePageRef("ShopItems")] public readonly List<ShopItemDef> ShopItemDefs = [];
    [GooglePageRef("ShopItems")] public readonly Dictionary<string, ShopItemDef> ShopItemDefDict = [];
    [GooglePageRef("ShopItemPacks")] public readonly List<ShopItemPackDef> ShopItemPackDefs = [];
    [GooglePageRef("GenerateShopItems")] public readonly List<GenerateShopItemDef> GenerateShopItemDefs = [];
    [GooglePageRef("ItemBuyRequirements")] public readonly List<ItemBuyRequirementDef> ItemBuyRequirementDefs = [];
    /// <summary>
    /// The file is CurrencyShopItems.json, while a package names this table IAPShopItemDef.
    /// </summary>
    [GooglePageRef("CurrencyShopItems")] public readonly List<IAPShopItemDef> IAPShopItemDefs = [];
    [GooglePageRef("CurrencyShopItems")] public readonly Dictionary<string, IAPShopItemDef> IAPShopItemDefDict = [];
    [GooglePageRef("IapRealPoints")] public readonly List<IapRealPointsDef> IapRealPointsDefs = [];
    [GooglePageRef("IapRealPoints")] public readonly Dictionary<string, IapRealPointsDef> IapRealPointsDefDict = [];
    [GooglePageRef("CurrencyCodes")] public readonly List<CurrencyCodeDef> CurrencyCodeDefs = [];
    [GooglePageRef("CurrencyCodes")] public readonly Dictionary<string, CurrencyCodeDef> CurrencyCodeDefDict = [];

    [GooglePageRef("RotatableShopSlots")] public readonly List<RotatableShopSlotDef> RotatableShopSlotDefs = [];
    [GooglePageRef("RotatableShopSlots")] public readonly Dictionary<string, RotatableShopSlotDef> RotatableShopSlotDefDict = [];
    [GooglePageRef("RotatableShopSlotPools")] public readonly List<RotatableShopSlotPoolDef> RotatableShopSlotPoolDefs = [];

    [GooglePageRef("RotatableShopSlotPools")]
    public readonly Dictionary<string, RotatableShopSlotPoolDef> RotatableShopSlotPoolDefDict = [];

    /// <summary>
    /// Row order decides ties in OfferCooldownTimerExpired, whose sort is stable: of two fitting
    /// offers with priority 5, the earlier row wins. RefreshOffers shuffles first, so there a tie
    /// falls at random.
    /// </summary>
    [GooglePageRef("Offers")] public readonly List<OfferDef> OfferDefs = [];
    [GooglePageRef("Offers")] public readonly Dictionary<string, OfferDef> OfferDefDict = [];
    [GooglePageRef("Offers")] public readonly List<ZephOfferDef> ZephOfferDefs = [];
    [GooglePageRef("Offers")] public readonly Dictionary<string, ZephOfferDef> ZephOfferDefDict = [];
    /// <summary>
    /// An offer without a row here is never placed, since CanBeDelivered needs at least one
    /// content.
    /// </summary>
    [GooglePageRef("OfferContents")] public readonly List<OfferContentDef> OfferContentDefs = [];
    [GooglePageRef("OfferGroups")] public readonly List<OfferGroupDef> OfferGroupDefs = [];
    /// <summary>
    /// GroupOf indexes by GroupId without a fallback, so an offer that names a group absent here
    /// throws; an empty GroupId means no group.
    /// </summary>
    [GooglePageRef("OfferGroups")] public readonly Dictionary<string, OfferGroupDef> OfferGroupDefDict = [];
    /// <summary>
    /// Both ends of a slot's range count: MinPriority 10 and MaxPriority 20 accept 10 and 20 but
    /// not 21. The row order is also the order in which empty slots are filled.
    /// </summary>
    [GooglePageRef("OfferSlots")] public readonly List<OfferSlotDef> OfferSlotDefs = [];
    [GooglePageRef("OfferSlots")] public readonly Dictionary<string, OfferSlotDef> OfferSlotDefDict = [];
    [GooglePageRef("Conditions")] public readonly List<ConditionDef> ConditionDefs = [];

    [GooglePageRef("DropRoulettes")] public readonly List<DropRouletteDef> DropRouletteDefs = [];
    [GooglePageRef("DropRoulettes")] public readonly Dictionary<string, DropRouletteDef> DropRouletteDefDict = [];
    [GooglePageRef("DropRoulettePools")] public readonly List<DropRoulettePoolDef> DropRoulettePoolDefs = [];
    [GooglePageRef("DropRoulettePools")] public readonly Dictionary<string, DropRoulettePoolDef> DropRoulettePoolDefDict = [];
}
