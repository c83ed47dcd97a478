using System.Diagnostics.CodeAnalysis;
using Quill.Toolbox;
using TamberLib.Fleet.Equipment;
using Zeph.Cards;
using Zeph.Profile.Inventory;
using Zeph.Shell;

namespace Zeph.Shop;

/// <summary>The armoury: which equipment it sells, which piece is chosen, and its purchase.</summary>
public sealed class ItemShopService : MenuScreenService<ItemShopUIState>
{
    /// <summary>What these slots hold is bought where it is fitted.</summary>
    static readonly EquipmentSlotType[] _NotSold = [EquipmentSlotType.Ability, EquipmentSlotType.Consumable, EquipmentSlotType.Camouflage];

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly ItemShopPanel _Panel = null!;

    Action<string>? _ItemBoughtCallback;

    /// <summary>The selection or the filter has changed.</summary>
    public event Action? Changed;

    /// <summary>Each kind of slot for which something is sold, with its models from the weakest to the strongest.</summary>
    public IReadOnlyList<(EquipmentSlotType SlotType, List<string> Models)> Groups => field ??=
    [
        .. from kind in _ShipSlotsEquipmentService.ModelItemsForSlot
           let sold = kind.Value.FindAll(model => _ShopService.TryGetShopItemDef(model, out _))
           where sold.Count > 0 && Sells(kind.Key)
           select (kind.Key, sold),
    ];

    /// <summary>The <see cref="Groups"/>, beginning with those that fit the ship that sails.</summary>
    public IEnumerable<(EquipmentSlotType SlotType, List<string> Models)> GroupsForShip
    {
        get
        {
            var slots = _ShipService.CurrentShipId is { } ship ? _ShipSlotsEquipmentService.GetPawnStateByItemId(ship) : [];
            return Groups.OrderByDescending(group => slots.Exists(place => place.Slot.SlotType == group.SlotType && !place.Slot.Lock));
        }
    }

    /// <summary>Empty when nothing is sold at all.</summary>
    public string SelectedItemModel
    {
        get => field ??= GroupsForShip.FirstOrDefault().Models?[0] ?? "";
        private set;
    }

    /// <summary>The one group that is shown; null for all.</summary>
    public EquipmentSlotType? Filter { get; private set; }

    public static bool Sells(EquipmentSlotType slotType) => !_NotSold.Contains(slotType);

    public override void Load()
    {
        base.Load();
        Listen<SetItemShopContextSignal>(OnSetItemShopContext);
        Listen<ItemBoughtSignal>(OnItemBought);
        Listen<SwitchUIStateCompletedSignal>(OnScreenChanged);
    }

    /// <summary>Selects the item that the player has chosen.</summary>
    public void SelectItemModel(string itemModelId)
    {
        SelectedItemModel = itemModelId;
        _SignalBus.FireSignal(new ItemChooseSoundSignal());
        Report(AnalyticsAction.Tap, _ShopService.GetDescriptor(itemModelId));
        Changed?.Invoke();
    }

    /// <summary>The selection moves into the group, so that the button never buys something that is out of sight.</summary>
    public void SetFilter(EquipmentSlotType? slotType)
    {
        ResetContext();
        Filter = slotType;
        if (Groups.FirstOrDefault(group => group.SlotType == slotType).Models is { } shown && !shown.Contains(SelectedItemModel))
            SelectedItemModel = shown[0];
        Changed?.Invoke();
    }

    public void ScrollItemList(string modelId, bool immediate) => _Panel.Reveal(modelId, immediate);

    /// <summary>False until the screen has been shown.</summary>
    public bool TryGetItemCardView(string modelId, [NotNullWhen(true)] out ItemCardView? cardView) =>
        _Panel.CardViews.TryGetValue(modelId, out cardView);

    public void ResetContext() => _ItemBoughtCallback = null;

    public void BuyItemCall()
    {
        _SignalBus.FireSignal(new ShopBuyButtonSoundSignal());
        if (!_ShopService.CheckAvailability(SelectedItemModel, out string reason))
        {
            _SignalBus.FireSignal(new RequirementsNotPassSignal(reason));
            return;
        }

        var pack = _ShopService.GetDescriptor(SelectedItemModel);
        _ShopService.ShowPurchaseItemWindow(pack.Id, onSuccessCallback: () =>
        {
            Report(AnalyticsAction.Buy, pack);
            _SignalBus.ReportExchange(CurrencyCategory.ItemShop, pack);
        });
    }

    /// <summary>Whoever only fetches money in the shop still buys for the slot that asked.</summary>
    void OnScreenChanged(SwitchUIStateCompletedSignal change)
    {
        if (change.NewState is ShopUIState or ItemShopUIState)
            return;

        // A filter that the player has not set ends with the visit.
        if (_ItemBoughtCallback is not null)
            Filter = null;
        ResetContext();
    }

    void Report(AnalyticsAction action, IAPPurchaseDescriptor pack) =>
        _SignalBus.ReportShopAction(AnalyticsShopType.ItemShop, action, AnalyticsShopCategory.Weapon, pack.Id, pack.PriceDescriptor);

    void OnSetItemShopContext(SetItemShopContextSignal context)
    {
        if (!Groups.Any(group => group.SlotType == context.SlotType))
            return;

        SetFilter(context.SlotType);
        _ItemBoughtCallback = context.ItemBoughtCallback;
    }

    void OnItemBought(ItemBoughtSignal signal)
    {
        // The store may deliver money that was bought for the piece only now.
        if (!IsActive || !Groups.Any(group => group.Models.Contains(signal.ShopItemId)))
            return;

        _ItemBoughtCallback?.Invoke(signal.ShopItemId);
        ResetContext();
    }
}
