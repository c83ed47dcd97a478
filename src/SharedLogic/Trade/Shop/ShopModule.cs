using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;

namespace TamberLib.Trade.Shop;

/// <summary>The catalogue of all shops, and purchases with the game's own currencies.</summary>
/// <remarks> It sells any of its items as often as the player can pay: the screens enforce levels and daily limits. Free items are given
/// only as long as a shop still has them.
/// </remarks>
public sealed class ShopModule(ISharedLogic logic) : SharedLogicModule<ShopModuleState>(logic), ILoadableModule
{
    /// <summary>Passes the shop item, the instances that have received something, and how much.</summary>
    public readonly ScheduledAction<string, List<(string ItemId, int Count)>> OnPurchased = new(logic);

    [Dependency] readonly List<ShopItemDef> _ShopItemDefs = null!;
    [Dependency] readonly List<ShopItemPackDef> _Packs = null!;
    [Dependency] readonly Dictionary<string, IapRealPointsDef> _IapRealPointsDefsDict = null!;
    [Dependency] readonly Dictionary<string, CurrencyCodeDef> _CurrencyCodeDefsDict = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly RotatableShopModule _RotatableShopModule = null!;
    [Dependency] readonly ZephShopModule _ZephShopModule = null!;

    /// <summary>Raised inside the command, before <see cref="OnPurchased"/>, with the same values.</summary>
    public event Action<string, List<(string ItemId, int Count)>>? OnPurchasedItems;

    /// <summary>In the order of their page, followed by the generated ones.</summary>
    public IReadOnlyDictionary<string, PreparedShopDef> PreparedShopDefs => field ??= Prepare();

    public IReadOnlyDictionary<string, IapRealPointsDef> IapRealPointsDefsDict => _IapRealPointsDefsDict;

    /// <summary>The offers use the catalogue whenever an item arrives, so without this it would be built during the first reward.</summary>
    public void Load() => _ = PreparedShopDefs;

    /// <summary>
    /// Never sells items for real money, nor a pack from which the player would receive nothing, such as a ship they already own.
    /// </summary>
    [SharedCommand]
    public PurchaseResult PurchaseItem(string id)
    {
        if (GetPurchaseDef(id) is not { ShopDef: var item, PackDefs: var pack } || !string.IsNullOrEmpty(item.IAPId))
            return PurchaseResult.Error;
        if (!EnoughCurrency(id))
            return PurchaseResult.NotEnoughCurrency;
        if (string.IsNullOrEmpty(item.PriceItemId) && !_RotatableShopModule.PurchaseAvailable(id) && !_ZephShopModule.HasFreePack(id))
            return PurchaseResult.Error;
        if (pack.Count > 0 && !pack.Any(line => _InventoryModule.CanAdd(line.ItemId)))
            return PurchaseResult.Error;

        if (!string.IsNullOrEmpty(item.PriceItemId))
            _InventoryModule.RemoveItemByType(item.PriceItemId, item.PriceItemCount);
        return AddShopItemPack(id);
    }

    /// <summary>Delivers a shop item without charging its price.</summary>
    public PurchaseResult AddShopItemPack(string id)
    {
        if (GetPurchaseDef(id) is not { } def)
            return PurchaseResult.Error;

        var responses = _InventoryModule.AddItems(def.PackDefs.Select(line => new AddItemRequest(line.ItemId, line.Count)));
        var received = responses.ConvertAll(response => (response.ItemId, response.Count));
        OnPurchasedItems?.Invoke(id, received);
        OnPurchased.Schedule(id, received);
        return PurchaseResult.Success;
    }

    public PreparedShopDef? GetPurchaseDef(string id) => PreparedShopDefs.GetValueOrDefault(id);

    public bool EnoughCurrency(string id)
    {
        if (GetPurchaseDef(id)?.ShopDef is not { } item)
            return false;
        return string.IsNullOrEmpty(item.PriceItemId)
            || _InventoryModule.GetTemplateItemState<InventoryItemState>(item.PriceItemId)?.Count >= item.PriceItemCount;
    }

    /// <summary>The sign of a real currency; empty when its code is unknown.</summary>
    public string GetCurrencySymbol(string currency) => _CurrencyCodeDefsDict.GetValueOrDefault(currency)?.UnicodeArialSymbol ?? "";

    OrderedDictionary<string, PreparedShopDef> Prepare()
    {
        var packs = _Packs.ToLookup(line => line.PackId);
        var catalogue = new OrderedDictionary<string, PreparedShopDef>();
        foreach (var item in _ShopItemDefs)
            catalogue.Add(item.Id, new PreparedShopDef(item, [.. packs[item.Id]]));

        var doubler = new GenerateShopItemsDoubleRewardProcessor();
        Container.Inject(doubler);
        doubler.Modify(catalogue);
        return catalogue;
    }
}
