using System.Diagnostics.CodeAnalysis;
using Quill.Analytics;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Shop;
using Zeph.Events;
using Zeph.Events.Holidays;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;
using Confirmation = Zeph.Shop.ConfirmPurchaseItemsWindow;

namespace Zeph.Shop;

/// <summary>Sells packs: checks who may buy, asks, pays, and shows everything that has arrived.</summary>
public sealed class ShopService : ILoadableService, IUnloadableService
{
    /// <summary>If several requirements are not met, the player is told the one that lasts longest.</summary>
    static readonly RequirementType[] _RequirementsPriorityOrder = [RequirementType.Lock, RequirementType.AvailabilityLevel];

    [Dependency] readonly List<GenerateShopItemDef> _GenerateShopItemDefs = null!;
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly IAPShopDataService _IAPShopDataService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IapErrorHandleService _LateDeliveries = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly ABTestingService _ABTestingService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly CurrencyModule _CurrencyModule = null!;
    [Dependency] readonly ZephShopModule _ZephShopModule = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>How to show the purchases of this frame. Their events follow at its end.</summary>
    readonly List<RewardWish> _ShopItemShowRewardStatus = [];
    readonly Dictionary<string, string> _X2RewardPackToOriginPack = [];

    /// <summary>The packs of the currency shop, in the order of their page.</summary>
    public List<IAPPurchaseDescriptor> CurrencyShopDescriptors =>
        [.. _ZephShopModule.CurrencyShopItemDefs.Select(row => GetDescriptor(GetActualShopItemId(row.Id)))];

    public List<(string SlotId, IAPPurchaseDescriptor Descriptor)> RotatableDescriptors =>
        _RotatableShopService.Items.ConvertAll(slot => (slot.SlotId, _IAPShopDataService.GetDescriptor(slot.Pack)));

    /// <summary>The tab of each pack that the shop still gives away today.</summary>
    public List<string> TabsOfFreePacks =>
    [
        .. from slot in RotatableDescriptors
           where slot.Descriptor.PriceDescriptor.Free
           from tab in Enumerable.Repeat(ShopPanel.DailyTab, _RotatableShopService.GetCanPurchaseCount(slot.Descriptor.Id))
           select tab,
        .. from pack in CurrencyShopDescriptors
           where pack.PriceDescriptor.Free && !IsKeys(pack) && GetPurchaseCurrencyItemAvailable(pack)
           select OpenShopSignal.GetShopTabId(pack.MainItem.ItemId),
    ];

    /// <summary>When the free packs of the currency shop can be taken again.</summary>
    public DateTime NextRotation => new(_ZephShopModule.NextCurrencyShopRotation, DateTimeKind.Utc);

    public void Load()
    {
        foreach (string origin in _GenerateShopItemDefs.Select(def => def.OriginShopItemId))
        {
            _X2RewardPackToOriginPack[Doubled(origin)] = origin;
            _IAPMapService.TryAddCustomShopPack(Doubled(origin), _IAPMapService.GetPackIAPId(origin, getOriginIAPId: true));
        }

        _ShopModule.OnPurchased.Subscribe(OnPurchased);
        TryToRotateCurrencyShop();
        _IAPShopService.OnIAPComplete += OnIAPComplete;
        _LateDeliveries.IsPortOpen = true;
        _SignalBus.Subscribe<GameReadySignal>(_ => ShowLateDeliveries(), this);
    }

    public void Unload()
    {
        _ShopModule.OnPurchased.Unsubscribe(OnPurchased);
        _IAPShopService.OnIAPComplete -= OnIAPComplete;
        _LateDeliveries.IsPortOpen = false;
    }

    public PreparedShopDef? GetPurchaseDef(string id) => _ShopModule.GetPurchaseDef(id);

    /// <summary>Ships and equipment are sold under their own template ids.</summary>
    public bool TryGetShopItemDef(string itemTypeId, [NotNullWhen(true)] out ShopItemDef? shopItemDef)
    {
        shopItemDef = GetPurchaseDef(itemTypeId)?.ShopDef;
        return shopItemDef is not null;
    }

    /// <summary>A pack with its price.</summary>
    public IAPPurchaseDescriptor GetDescriptor(string packId) => _IAPShopDataService.GetDescriptor(RequirePack(packId));

    public int GetCurrencyCount(string currencyId) => _CurrencyModule.GetCurrencyCount(currencyId);

    public bool EnoughCurrency(string shopItemId) => _ShopModule.EnoughCurrency(shopItemId);

    /// <summary>Whether the player may own all that is in the pack; if not, the message says why.</summary>
    public bool CheckAvailability(string shopItemId, out string message)
    {
        message = "";
        foreach (var line in GetPurchaseDef(shopItemId)?.PackDefs ?? [])
        {
            if (!IsConditionsBeenMet(line.ItemId, out message))
                return false;
        }

        return true;
    }

    /// <summary>Whether the item is sold, this player may own it, and they would not get it anyway.</summary>
    public bool IsWorthBuying(string itemTypeId) => TryGetShopItemDef(itemTypeId, out _) && CheckAvailability(itemTypeId, out _)
        && !_ZephShopModule.MayComeFree(itemTypeId);

    /// <inheritdoc cref="ZephShopModule.StillGives"/>
    public bool StillGives(string itemTypeId) => _ZephShopModule.StillGives(itemTypeId);

    public bool IsConditionsBeenMet(string templateId, out string reason)
    {
        bool met = _ZephShopModule.CheckBuyConditions(templateId, out var unmet);
        reason = _RequirementsPriorityOrder
            .SelectMany(type => unmet.Where(requirement => requirement.Type == type))
            .Select(requirement => GetRequirementsLocalization(requirement.Type, requirement.Value))
            .FirstOrDefault("");
        return met;
    }

    public string GetRequirementsLocalization(RequirementType type, string value) =>
        _Localization.Format(MenuStringKeys.GetRequirementTypeKey(type == RequirementType.Lock ? value : type.ToString()), value);

    /// <summary>The tokens of a holiday stay out of sight while there is nothing to win with them.</summary>
    public bool CanShowItemTemplate(string templateId) =>
        templateId != CurrencyConstants.HolidayCurrencyItemId || _HolidayEventService.TakesTokens;

    /// <summary>The doubled pack for a player who has never paid and takes part in that trial, otherwise the pack itself.</summary>
    public string GetActualShopItemId(string shopItemId)
    {
        bool doubles = !_AccountInfoService.IsPaying
            && _ABTestingService.IsFeatureAvailable(TestedFeature.x2CurrencyAmountForFirstPurchase);
        return doubles && GetPurchaseDef(Doubled(shopItemId)) is not null ? Doubled(shopItemId) : shopItemId;
    }

    /// <summary>A free pack can be taken once in each rotation.</summary>
    public bool GetPurchaseCurrencyItemAvailable(IAPPurchaseDescriptor pack) =>
        !pack.PriceDescriptor.Free || _ZephShopModule.HasFreePack(pack.Id);

    public bool IsHit(string shopItemId) => CurrencyRowOf(shopItemId) is { Hit: true };

    public bool IsBest(string shopItemId) => CurrencyRowOf(shopItemId) is { Best: true };

    public bool IsX2Reward(string shopItemId) => _X2RewardPackToOriginPack.ContainsKey(shopItemId);

    /// <summary>Buys for the game's money without asking. A failure is explained in a window, unless the pack is not available.</summary>
    public PurchaseResult PurchaseItem(string shopItemId, bool rewardWindow = true)
    {
        if (!CheckAvailability(shopItemId, out _))
            return PurchaseResult.Error;

        // The daily shop may have rotated while the player made up their mind.
        var result = _RotatableShopService.Withholds(shopItemId)
            ? PurchaseResult.Error
            : SharedLogicCommand.ShopModule.PurchaseItem(shopItemId);
        if (result == PurchaseResult.Success)
            _ShopItemShowRewardStatus.Add(new RewardWish(shopItemId, rewardWindow));
        else
            _UIWindowsService.ShowPurchaseFailed(_ShopModule, shopItemId);
        return result;
    }

    /// <summary>Asks the player, and buys for the game's money or in the store.</summary>
    /// <param name="onSuccessCallback">Runs only when the pack has been bought.</param>
    /// <param name="goToShopCallback">Runs instead of the dialog for a player who is short of money.</param>
    public void ShowPurchaseItemWindow(
        string packId, bool rewardWindow = true, Action? onSuccessCallback = null, Action? goToShopCallback = null)
    {
        if (_IAPShopService.IsOnItsWay(packId))
        {
            _IAPShopService.ShowOnItsWay();
            return;
        }

        string product = _IAPMapService.GetPackIAPId(packId);
        if (product.Length == 0 && !EnoughCurrency(packId))
        {
            if (goToShopCallback is null)
                ShowNotEnoughMoney(packId);
            else
                goToShopCallback();
            return;
        }

        _UIWindowsService.ScheduleWindowOpening<Confirmation, Confirmation.WindowResult, Confirmation.SetupData>(
            WindowsParameters.Default with { Cache = true }, new(packId), OnAnswer);

        void OnAnswer(Confirmation.WindowResult answer)
        {
            if (answer != Confirmation.WindowResult.Ok)
                return;

            if (product.Length > 0)
                _IAPShopService.Purchase(product, packId, OnEnd, rewardWindow);
            else
                OnEnd(PurchaseItem(packId, rewardWindow) == PurchaseResult.Success);
        }

        void OnEnd(bool bought)
        {
            if (bought)
                onSuccessCallback?.Invoke();
        }
    }

    public void ShowNotEnoughMoney(string packId)
    {
        var item = RequirePack(packId).ShopDef;
        ShowNotEnoughMoney(item.PriceItemId, item.PriceItemCount);
    }

    /// <param name="goToShopCallback">If null, a player who agrees is led to the tab that sells the currency.</param>
    public void ShowNotEnoughMoney(string priceId, int priceCount, Action? goToShopCallback = null)
    {
        string currency = _Localization.Get(SharedStringKeys.GetItemNameKey(priceId));
        string missing = (priceCount - GetCurrencyCount(priceId)).ToSpacedString();

        // A new player might think that the shop is the only place to get what every battle pays.
        bool isEarned = priceId is CurrencyConstants.SoftCurrencyItemId or CurrencyConstants.UpgradeCurrencyItemId;
        var question = new DialogWindow.SetupData(
            _Localization.Format(SharedStringKeys.NotEnough, currency),
            _Localization.Format(SharedStringKeys.NotEnoughMoney, currency, missing),
            isEarned ? _Localization.Get(MenuStringKeys.GetItemHistoryDescriptionKey(priceId)) : "",
            OkText: _Localization.Get(SharedStringKeys.GoToShop));
        goToShopCallback ??= () => _SignalBus.FireSignal(new OpenShopSignal(OpenShopSignal.GetShopTabId(priceId)));
        DialogWindow.Ask(_UIWindowsService, WindowsParameters.Default, question, goToShopCallback);
    }

    public void TryToRotateCurrencyShop()
    {
        if (_ZephShopModule.CheckFreeRotationAvailable(_SharedTime.Now.Ticks))
            SharedLogicCommand.ZephShopModule.TryFreeRotateShop();
    }

    /// <summary>The roulettes have a shop of their own.</summary>
    static bool IsKeys(IAPPurchaseDescriptor pack) =>
        pack.MainItem.ItemId is CurrencyConstants.NormalRouletteKeyId or CurrencyConstants.PremiumRouletteKey;

    static string Doubled(string packId) => packId + GenerateShopItemsDoubleRewardProcessor.Suffix;

    PreparedShopDef RequirePack(string packId) =>
        GetPurchaseDef(packId) ?? throw new ArgumentException($"There is no shop item '{packId}'.", nameof(packId));

    IAPShopItemDef? CurrencyRowOf(string packId) =>
        _ZephShopModule.CurrencyShopItemDefs.FirstOrDefault(row => row.Id == _X2RewardPackToOriginPack.GetValueOrDefault(packId, packId));

    void OnIAPComplete(
        string packId, PurchaseResult result, bool showNotification, IReadOnlyList<(string ItemId, int Count)>? displayTemplates)
    {
        _SignalBus.FireSignal(new AnalyticsIAPCompleteSignal());
        if (result == PurchaseResult.Success)
            _ShopItemShowRewardStatus.Add(new RewardWish(packId, showNotification, displayTemplates));
    }

    void ShowLateDeliveries()
    {
        while (_LateDeliveries.Unseen.TryDequeue(out var delivery))
            OnPurchased(delivery.PackId, delivery.Items);
    }

    void OnPurchased(string packId, List<(string ItemId, int Count)> items)
    {
        var ships = items.Select(item => item.ItemId).Where(IsOwnedShip).ToList();
        if (ships is [var firstShip, ..])
            EquipBoughtShip(firstShip);
        _SignalBus.FireSignal(new ShopItemPurchasedSignal(packId, items));
        foreach (var (itemId, _) in items.Where(item => _InventoryService.GetItemCount(item.ItemId) > 0))
            _SignalBus.FireSignal(new ItemBoughtInShopSignal(_InventoryService.GetTemplateId(itemId)));
        ShowPackSuccessPurchased(packId, items, ships);
    }

    bool IsOwnedShip(string itemId) =>
        _InventoryService.GetItemCount(itemId) > 0 && _ShipService.CheckCompatability(_InventoryService.GetTemplateId(itemId));

    void EquipBoughtShip(string shipId)
    {
        string template = _InventoryService.GetTemplateId(shipId);
        int rank = (int)_RankService.GetRank(template, tryFromItem: true);
        _SignalBus.ReportShip(InventoryActionType.Equip, _InventoryService.ZephInventoryDefsDict[template], rank);
        _SignalBus.FireSignal(
            new AnalyticsShipPurchasedSignal(template, rank, _ShipService.GetPawnSubType(template), _AccountInfoService.BattlesCount));
        _ShipService.EquipShip(shipId);
    }

    void ShowPackSuccessPurchased(string packId, List<(string ItemId, int Count)> items, List<string> ships)
    {
        var wish = _ShopItemShowRewardStatus.Find(each => each.PackId == packId) ?? new RewardWish(packId, ShowWindow: true);
        _ShopItemShowRewardStatus.Remove(wish);
        if (!wish.ShowWindow)
            return;

        if (wish.DisplayTemplates is { } templates)
        {
            _RewardWindowService.ShowRewardItemTemplates(templates, () => _SignalBus.FireSignal(new ItemBoughtSignal(packId)));
            return;
        }

        _RewardWindowService.ShowRewardItems(items, () =>
        {
            foreach (string ship in ships)
                _SignalBus.FireSignal(new SelectOwnedShipSignal(ship, AddToHistory: true, ShowCamera: true));
            _SignalBus.FireSignal(new ItemBoughtSignal(packId));
        });
    }

    /// <param name="DisplayTemplates">What the window shows; null for all that has arrived.</param>
    sealed record RewardWish(string PackId, bool ShowWindow, IReadOnlyList<(string ItemId, int Count)>? DisplayTemplates = null);
}
