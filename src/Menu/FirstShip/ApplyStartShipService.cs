using Quill.Services;
using Quill.Signals;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Ships;
using TamberLib.State.Commands;
using Zeph.Cards;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using Zeph.Shop;

namespace Zeph.FirstShip;

/// <summary>Shows the ship that the player has picked, tries camouflages on her, and makes her the player's own: free or bought.</summary>
public sealed class ApplyStartShipService : ILoadableService, IUnloadableService
{
    [Dependency] readonly ApplySelectedShipPanel _Panel = null!;
    [Dependency] readonly StartShipsPoolService _StartShipsPoolService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly StartShipModule _StartShipModule = null!;
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly List<ItemCardView> _CamouflageViews = [];
    StartShipDef? _Ship;
    string? _Camouflage;

    public bool SelectStartShipCompleted { get; private set; }

    /// <summary>
    /// A purchase that the store delivers late may have brought the first ship already; nobody should then pay for another.
    /// </summary>
    bool MustBuy => _Ship!.PremiumPackId != "" && !_StartShipModule.HasStartShip;

    public void Load()
    {
        _SignalBus.Subscribe<SelectShipSignal>(OnSelectShip, this);
        _StartShipModule.OnInitStartShip.Subscribe(OnInitStartShip);
        _Panel.Confirmed += OnConfirmed;
    }

    public void Unload()
    {
        _StartShipModule.OnInitStartShip.Unsubscribe(OnInitStartShip);
        _Panel.Confirmed -= OnConfirmed;
        _ItemCardViewService.PushAll(_CamouflageViews);
    }

    void OnSelectShip(SelectShipSignal selection)
    {
        if (_StartShipsPoolService.FirstShipsPool.FirstOrDefault(each => each.Id == selection.ShipModelId) is not { } ship)
            SelectCamouflage(null);
        else if (ship != _Ship)
            Show(ship);
    }

    void Show(StartShipDef ship)
    {
        _Ship = ship;
        var camouflages = (_StartShipModule.StartShipAdditionalItems.GetValueOrDefault(ship.Id) ?? [])
            .FindAll(id => ItemCatalogue.Shipped.Find(id) is CamouflageItem);
        _StatsService.TryGetItemPeculiarities(ship.Id, out var peculiarities);

        _Panel.EnsureBuilt();
        _Panel.ShowShip(ship.Id, peculiarities ?? [], camouflages.Count > 0);
        ShowCamouflages(camouflages.Count > 0 ? [null, .. camouflages] : []);
        if (MustBuy)
            ShowPack(_ShopService.GetDescriptor(ship.PremiumPackId));
        else
            _Panel.ShowPrice(null, bonus: "");
    }

    void ShowPack(IAPPurchaseDescriptor pack)
    {
        var extras = pack.Def.PackDefs.Where(item => item.ItemId != _Ship!.Id).Select(item => _TextIcons.Price(item.ItemId, item.Count));
        _Panel.ShowPrice(pack.PriceDescriptor.PriceText, string.Join("  ", extras));
    }

    void ShowCamouflages(List<string?> camouflages)
    {
        _ItemCardViewService.PushAll(_CamouflageViews);
        foreach (string? id in camouflages)
        {
            var card = id is null
                ? _ItemCardViewService.Pop(EquipmentSlotType.Camouflage, _Panel.CamosHost)
                : _ItemCardViewService.Pop(id, _Panel.CamosHost);
            card.Sized(ApplySelectedShipPanel.CamouflageSide).ClickCallback = () =>
            {
                SelectCamouflage(id);
                _Panel.LeadKeysToBattle();
            };
            _CamouflageViews.Add(card);
        }

        SelectCamouflage(null);
    }

    void SelectCamouflage(string? camouflage)
    {
        _CamouflageViews.ForEach(card => card.Select(card.TemplateId == camouflage));
        if (_Camouflage == camouflage)
            return;

        _Camouflage = camouflage;
        var slot = _ShipSlotsEquipmentService.GetPawnStateByModelId(_Ship!.Id, tryGetState: false)
            .First(entry => entry.Slot.SlotType == EquipmentSlotType.Camouflage);
        _SignalBus.FireSignal(new EquipItemToSlotSignal(ShipId: _Ship.Id, ItemModelId: camouflage, SlotId: slot.Slot.Id));
    }

    void OnConfirmed()
    {
        if (_StartShipModule.HasStartShip)
        {
            SelectStartShipCompleted = true;
            return;
        }

        string modelId = _Ship!.Id;
        SharedLogicCommand.StartShipModule.SelectedStartCamouflage(_Camouflage);
        if (MustBuy)
        {
            // The battle follows at once, so there is no time for the reward window.
            string product = _IAPMapService.GetPackIAPId(_Ship.PremiumPackId);
            _IAPShopService.Purchase(product, _Ship.PremiumPackId, Report, showSuccessNotification: false);
        }
        else
        {
            Report(SharedLogicCommand.StartShipModule.AddStartShip(modelId));
        }

        void Report(bool isOwned)
        {
            if (isOwned)
                _SignalBus.FireSignal(new AnalyticsInitialShipSelected(modelId));
        }
    }

    void OnInitStartShip(string shipId) => SelectStartShipCompleted = true;
}
