using TamberLib.Fleet.Inventory;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.RookiePath;
using TamberLib.State.Commands;

namespace TamberLib.Trade.Shop;

/// <summary>Counts the day's purchases in the currency shop, and knows what prevents a template from being bought.</summary>
public sealed class ZephShopModule(ISharedLogic logic) : SharedLogicModule<ZephShopModuleState>(logic),
    IDependent, ILoadableModule, IWaiting
{
    public const int RotationRateSec = RotatableShopModule.RotationRateSec;

    public readonly OrderedScheduledAction ShopRotated = new(logic);

    [Dependency] readonly List<IAPShopItemDef> _CurrencyShopItemDefs = null!;
    [Dependency] readonly List<ItemBuyRequirementDef> _BuyRequirementDefs = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly BattlePassModule _BattlePassModule = null!;
    [Dependency] readonly DailyRewardModule _DailyRewardModule = null!;
    [Dependency] readonly HolidayEventModule _HolidayEventModule = null!;
    [Dependency] readonly RookiePathModule _RookiePathModule = null!;

    readonly Dictionary<RequirementType, ICheckBuyCondition> _BuyConditions = new()
    {
        [RequirementType.AvailabilityLevel] = new CheckBuyConditionAvailabilityLevel(),
        [RequirementType.Lock] = new CheckBuyConditionLock(),
    };

    public IReadOnlyList<IAPShopItemDef> CurrencyShopItemDefs => _CurrencyShopItemDefs;

    /// <summary>In ticks.</summary>
    public long NextCurrencyShopRotation => State.CurrencyShopItems.LastRefreshTimestamp + RotationRateSec * TimeSpan.TicksPerSecond;

    ILookup<string, ItemBuyRequirementDef> Requirements =>
        field ??= _BuyRequirementDefs.OrderBy(def => def.RequirementType).ToLookup(def => def.TemplateId);

    public void OnInjected()
    {
        foreach (var condition in _BuyConditions.Values)
            Container.Inject(condition);
    }

    /// <summary>Packs that were added to the shop since the last reset are available at once.</summary>
    public void Load()
    {
        var items = State.CurrencyShopItems;
        if (items.LastRefreshTimestamp > 0)
            items.Items.AddRange(_CurrencyShopItemDefs.Where(def => FindItem(def.Id) is null).Select(Unsold));
        _ShopModule.OnPurchasedItems += (shopId, _) => FindItem(shopId)?.PurchaseCount += 1;
    }

    public void LimitWaits(DateTime now) =>
        State.CurrencyShopItems.LastRefreshTimestamp = Math.Min(State.CurrencyShopItems.LastRefreshTimestamp, now.Ticks);

    /// <summary>Resets the counts if a day has passed.</summary>
    [SharedCommand]
    public void TryFreeRotateShop()
    {
        if (!CheckFreeRotationAvailable(CommandTimestamp.Ticks))
            return;

        State.CurrencyShopItems.Items = _CurrencyShopItemDefs.ConvertAll(Unsold);
        State.CurrencyShopItems.LastRefreshTimestamp = CommandTimestamp.Ticks;
        ShopRotated.Schedule();
    }

    public bool CheckFreeRotationAvailable(long timestamp) => timestamp >= NextCurrencyShopRotation;

    [UnusedByGame]
    public int PurchaseCount(string shopId) => FindItem(shopId)?.PurchaseCount ?? 0;

    /// <summary>A pack without a price can be taken once between two resets.</summary>
    public bool HasFreePack(string shopId) =>
        _ShopModule.GetPurchaseDef(shopId) is { ShopDef: { PriceItemId: "", IAPId: "" } } && FindItem(shopId) is { PurchaseCount: 0 };

    /// <summary>True when the template may be bought; otherwise <paramref name="reasons"/> says why not.</summary>
    public bool CheckBuyConditions(string templateId, out List<(RequirementType Type, string Value)> reasons)
    {
        reasons =
        [
            .. Requirements[templateId]
                .Where(def => _BuyConditions.TryGetValue(def.RequirementType, out var condition) && condition.CheckBuyCondition(def))
                .Select(def => (def.RequirementType, def.Value)),
        ];
        return reasons.Count == 0;
    }

    /// <summary>Whether the player may still be given such a ship, weapon, unit or paint for free.</summary>
    public bool StillGives(string templateId) => !_InventoryModule.GetDef(templateId).Stackable
        && (_HolidayEventModule.StillGives(templateId)
            || _DailyRewardModule.StillGives(templateId)
            || _BattlePassModule.StillGives(templateId)
            || _RookiePathModule.StillGives(templateId));

    /// <summary>Whether the player may still be given the only one that they can have, so that nobody should pay for it now.</summary>
    public bool MayComeFree(string templateId) => !_InventoryModule.GetDef(templateId).UnlimitedCount && StillGives(templateId);

    static CurrencyShopItemState Unsold(IAPShopItemDef def) => new() { ShopItemId = def.Id };

    CurrencyShopItemState? FindItem(string shopId) => State.CurrencyShopItems.Items.Find(item => item.ShopItemId == shopId);
}
