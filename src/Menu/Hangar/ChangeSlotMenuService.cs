/*
 * Runs the slot screen around one piece of state, NewItemIdData, the current choice.
 * SlotSelectedSignal sets the ship and the slot, OnEnter fills the lists, and each selection goes
 * through SelectItem, which updates marks, buttons, details and the preview on the ship.
 * Confirming equips an owned item. Buying goes through the shop and comes back by signals: the
 * purchase is kept in _LastPurchase until TakeBoughtItem picks the item that fits the slot. A
 * selected slot is needed before the lists are filled, so OnEnter chooses one if there is none.
 */
using System.Diagnostics.CodeAnalysis;
using Quill.Localization;
using TamberLib.Fleet.Equipment;
using Zeph.Cards;
using Zeph.Hangar.Widgets;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shop;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Hangar;

/// <summary>
/// The screen for filling one slot. The chosen item appears on the ship at once, but only there: the player's state changes when the choice
/// is confirmed or bought, and leaving the screen restores what is really fitted.
/// </summary>
public sealed class ChangeSlotMenuService : MenuScreenService<ChangeSlotUIState>
{
    /// <summary>A smaller change of the ship's rank is not shown.</summary>
    const float NotableRankChange = 0.05f;

    [Dependency] readonly ChangeSlotPanel _Panel = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly Container _Container = null!;

    readonly DefaultChangeSlotStrategy _DefaultStrategy = new();
    readonly CamouflageChangeSlotStrategy _CamouflageStrategy = new();
    string _ShipId = "";
    /// <summary>
    /// Null until a slot is first selected. The members that use Slot rely on it being set.
    /// </summary>
    EquipmentSlotDef? _Slot;
    /// <summary>
    /// Kept from the purchase signal until it is used once. Entering or leaving the screen clears
    /// it, so that an old purchase is not fitted later.
    /// </summary>
    ShopItemPurchasedSignal? _LastPurchase;

    /// <summary>The choice: an owned item, the empty slot (owned, without an id), or a template for sale.</summary>
    public (string? Id, bool Owned) NewItemIdData { get; private set; }

    /// <summary>What is really in the slot.</summary>
    public string? CurrentItemId => _Slot is null ? null : _ShipSlotsEquipmentService.GetEquippedItemId(_Slot.Id);

    EquipmentSlotDef Slot => _Slot!;
    /// <summary>
    /// Owned items come before offers, which is also the order in which Step moves through them.
    /// </summary>
    List<EquipmentItemWidget> Cards => [.. _Panel.InventoryItems.Views, .. _Panel.RecommendedItems.Views];
    /// <summary>
    /// The choice as a template id: an owned item's id has to be translated, while an offer's id
    /// already is one.
    /// </summary>
    string? SelectedModel => NewItemIdData.Owned ? ModelOf(NewItemIdData.Id) : NewItemIdData.Id;
    HangarAnalytics Analytics => field ??= new HangarAnalytics();

    public override void Load()
    {
        base.Load();
        // The strategies are created here with new, so their dependencies have to be injected by
        // hand.
        _Container.Inject(_DefaultStrategy);
        _Container.Inject(_CamouflageStrategy);
        Listen<SlotSelectedSignal>(OnChangeSelectedSlot);
        Listen<ShopItemPurchasedSignal>(purchase => _LastPurchase = purchase);
        Listen<ItemBoughtSignal>(OnItemBought);
        // The buttons are set up again after a change of money; RefreshButtons itself returns if
        // the screen is not active.
        Listen<CurrencyChangesSignal>(_ => RefreshButtons());
    }

    /// <summary>The first card of an item that is not in the slot and, if a template is named, is of that template.</summary>
    public EquipmentItemWidget? GetFirstFreeInventoryItemView(string? templateId) => !IsActive ? null : _Panel.InventoryItems.Views.Find(
        view => view.ItemId != CurrentItemId && (string.IsNullOrEmpty(templateId) || ModelOf(view.ItemId) == templateId));

    public bool TryGetInventoryItemWidget(string itemId, [NotNullWhen(true)] out EquipmentItemWidget? widget)
    {
        widget = IsActive ? _Panel.InventoryItems.Views.Find(view => view.ItemId == itemId) : null;
        return widget is not null;
    }

    protected override void ConnectControls()
    {
        _Panel.InventoryItems.Clicked += OnCardClick;
        _Panel.RecommendedItems.Clicked += OnCardClick;
        _Panel.ConfirmButton.Clicked += Confirm;
        _Panel.Buy.Clicked += Buy;
        _Panel.ToShopButton.Clicked += ToShop;
        _Panel.CloseButton.Clicked += () => _UIPanelService.SwitchToState<ShipManageUIState>(needSaveHistory: true);
        _Panel.Stepped += Step;
    }

    protected override void OnEnter()
    {
        // Without a selected slot the first one of the current ship is taken. The signal comes
        // back through OnChangeSelectedSlot, which must have run before the next lines use Slot.
        if (_Slot is null && _ShipService.CurrentShipId is { } shipId)
            SelectFirstSlotOf(shipId);

        _LastPurchase = null;
        _Panel.Heading.Says(GetSlotNameKey(Slot.SlotType));
        _Panel.ToShopButton.Shown(ItemShopService.Sells(Slot.SlotType));
        _Panel.ItemsScroll.Offset = Vector2.Zero;
        // Passing the old choice keeps it selected after a detour to another screen, provided it
        // is still in the lists.
        RefreshLists(NewItemIdData);
        if (Cards.Find(view => view.Selected) is { } selected)
            _Panel.ItemsScroll.RevealSoon(selected, atOnce: true);
    }

    protected override void OnExit()
    {
        _LastPurchase = null;
        // Sends out the fitted item again, since the ship may be showing a mere preview.
        Preview(ModelOf(CurrentItemId));
    }

    void SelectFirstSlotOf(string shipId)
    {
        var (slot, itemId) = _ShipSlotsEquipmentService.GetPawnStateByItemId(shipId)[0];
        _SignalBus.FireSignal(new SlotSelectedSignal(shipId, itemId ?? "", slot.Id));
    }

    void OnChangeSelectedSlot(SlotSelectedSignal selection)
    {
        // An unknown slot id changes nothing, so the earlier ship and slot stay selected.
        if (!_ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.TryGetValue(selection.SlotId, out var slot))
            return;
        _ShipId = selection.ShipId;
        _Slot = slot;
        // The default is no id and not owned, which matches no card: the empty slot is no id but
        // owned. RefreshLists therefore falls back to the fitted item.
        NewItemIdData = default;
    }

    string? ModelOf(string? itemId) => itemId is null ? null : _InventoryService.GetTemplateId(itemId);

    /// <summary>
    /// An empty slot counts as rank 0, so filling it shows the item's whole rank as the gain.
    /// </summary>
    float RankOf(string? modelId) => modelId is null ? 0 : _RankService.GetRank(modelId, tryFromItem: true);

    /// <param name="choice">Stays selected while it is in the lists, as when the player has fetched the money for it.</param>
    void RefreshLists((string? Id, bool Owned) choice = default)
    {
        // Models go by rank, the lowest first. The fitted item is kept although it counts as
        // equipped; others must be equipped nowhere and in stock.
        var items =
            from model in _ShipSlotsEquipmentService.ModelItemsForSlot.GetValueOrDefault(Slot.SlotType) ?? []
            orderby _InventoryService.ZephInventoryDefsDict[model].Rank
            from itemId in _InventoryService.GetItemIds(model)
            where itemId == CurrentItemId || (!_ShipSlotsEquipmentService.IsEquipped(itemId) && _InventoryService.GetItemCount(itemId) > 0)
            select itemId;
        // The leading null is the card for the empty slot, offered only where the slot may be
        // empty.
        _Panel.InventoryItems.Show(Slot.CanBeEmpty ? [null, .. items] : [.. items], areInventoryItems: true, Slot.SlotType);

        IChangeSlotStrategy strategy = Slot.SlotType == EquipmentSlotType.Camouflage ? _CamouflageStrategy : _DefaultStrategy;
        var offers = strategy.GetRelevantItems(Slot, _ShipId).Take(strategy.RecommendationsCount);
        _Panel.RecommendedItems.Show([.. offers], areInventoryItems: false);
        foreach (var offer in _Panel.RecommendedItems.Views)
            offer.Card.Mark = _ShopService.CheckAvailability(offer.ItemId!, out _) ? CardMark.None : CardMark.Locked;

        // A choice counts only if both id and ownership match a card. After an offer has been
        // bought, for example, its template id with Owned false may no longer be listed, and the
        // fitted item is selected instead.
        var (id, owned) = Cards.Exists(view => (view.ItemId, view.IsInventoryItem) == choice) ? choice : (CurrentItemId, true);
        SelectItem(id, owned);
    }

    void Step(int places)
    {
        // Goes through OnCardClick, so that stepping scrolls and reports like a click.
        if (Cards.Find(view => view.Selected) is { } selected)
            OnCardClick(Cards.Around(selected, places));
    }

    void OnCardClick(EquipmentItemWidget view)
    {
        if (!IsActive)
            return;
        SelectItem(view.ItemId, view.IsInventoryItem);
        _Panel.ItemsScroll.RevealSoon(view);
        if (!view.IsInventoryItem)
            Analytics.ReportTap(AnalyticsShopCategory.Weapon, view.ItemId!);
    }

    /// <summary>
    /// The one way to change the choice on this screen. NewItemIdData has to be set first, because
    /// the refreshes and SelectedModel below read it.
    /// </summary>
    void SelectItem(string? id, bool owned)
    {
        _SignalBus.FireSignal(new PlaySoundSignal("Click01"));
        NewItemIdData = (id, owned);
        _Panel.InventoryItems.Mark(id, CurrentItemId);
        // Offers are templates, so none of them is marked as the fitted item.
        _Panel.RecommendedItems.Mark(id, equippedId: null);
        RefreshButtons();
        RefreshItemInfo();

        // Only the difference between the two items is added to the ship's rank. With a ship of
        // 5.0 and a fitted item of 2.0, a choice of 2.3 gives 5.3, while one of 2.03 stays below
        // the threshold and gives 0.
        float change = RankOf(SelectedModel) - RankOf(ModelOf(CurrentItemId));
        _Panel.Title.ShowOwned(_ShipId, Math.Abs(change) > NotableRankChange ? RankOf(ModelOf(_ShipId)) + change : 0);
        Preview(SelectedModel);
    }

    /// <summary>
    /// Changes no equipment itself: it only signals which model to show in the slot, with null for
    /// nothing.
    /// </summary>
    void Preview(string? modelId) => _SignalBus.FireSignal(new EquipItemToSlotSignal(_ShipId, modelId, Slot.Id));

    void RefreshButtons()
    {
        if (!IsActive)
            return;

        var (id, owned) = NewItemIdData;
        _Panel.FittedMark.Shown(owned && id == CurrentItemId);
        // Confirming the empty slot takes the fitted item off, so the button then says so.
        _Panel.ConfirmButton.Shown(owned && id != CurrentItemId).Says(id is null ? "Hangar/TakeOff" : "Hangar/Fit");
        // The button is set up only when it has just been shown, as only a choice that is not
        // owned has a template to sell.
        if (_Panel.Buy.Shown(!owned).Object.Active)
            _Panel.Buy.Setup(id!);

        // The note appears for an offer when a carrier of that template is found, and names it.
        string? carrier = owned ? null : _ShipSlotsEquipmentService.FindCarrierOf(id!);
        if (_Panel.AboardNote.Shown(carrier is not null).Object.Active)
            _Panel.AboardNote.Says("Hangar/Aboard", new LocalizedString(GetItemNameKey(carrier!)));
    }

    void RefreshItemInfo()
    {
        var (id, owned) = NewItemIdData;
        // The choice is compared with the fitted item, unless it is that item.
        string? compared = id == CurrentItemId ? null : CurrentItemId;
        if (id is null)
            _Panel.ItemInfoWidget.SetupBySlotType(Slot.SlotType);
        else if (owned)
            _Panel.ItemInfoWidget.SetupByItemId(id, additionalItemId: compared, byChangeSlot: true);
        else
            _Panel.ItemInfoWidget.SetupByModel(id, additionalItemId: compared, byChangeSlot: true);
    }

    void Confirm()
    {
        if (IsActive && NewItemIdData.Owned)
            EquipAndReturn(NewItemIdData.Id);
    }

    void EquipAndReturn(string? itemId)
    {
        // On success the screen closes. On failure the lists are rebuilt without a choice, which
        // selects what is really fitted.
        if (Equip(itemId))
            _UIPanelService.BackToPreviousState();
        else
            RefreshLists();
    }

    bool Equip(string? itemId)
    {
        // The preview follows only after the change has been accepted. It is still needed then,
        // because an item from the item shop may not have been previewed here.
        if (!_ShipSlotsEquipmentService.EquipItemToSlot(Slot.Id, itemId))
            return false;

        Preview(ModelOf(itemId));
        return true;
    }

    void Buy()
    {
        // The pattern lets through only a choice that has an id and is not owned.
        if (NewItemIdData is ({ } model, false))
            _Panel.Buy.Offer(model, () => Analytics.ReportPurchase(AnalyticsShopCategory.Weapon, CurrencyCategory.WeaponReplace, model));
    }

    void OnItemBought(ItemBoughtSignal bought)
    {
        // Only the purchase of the selected offer is fitted. Without a stored purchase the pack id
        // is null and does not match, so the purchase signal has to arrive before this one.
        if (!IsActive || bought.ShopItemId != _LastPurchase?.PackId || bought.ShopItemId != NewItemIdData.Id)
            return;
        if (TakeBoughtItem(bought.ShopItemId) is { } itemId)
            EquipAndReturn(itemId);
        else
            RefreshLists();
    }

    void ToShop()
    {
        _SignalBus.FireSignal(new PlaySoundSignal("Click03"));
        // Hands the shop the slot type and a callback, which brings the player back here after a
        // purchase.
        _SignalBus.FireSignal(new SetItemShopContextSignal(Slot.SlotType, _ => OnBoughtInItemShop()));
        _UIPanelService.SwitchToState<ItemShopUIState>(needSaveHistory: true);
    }

    void OnBoughtInItemShop()
    {
        // Must run before the switch of screens, because OnEnter clears the stored purchase. No
        // model is named, so any bought item of the slot's type will do.
        if (TakeBoughtItem(modelId: null) is { } itemId && !IsSpare(ModelOf(itemId)!))
            Equip(itemId);
        // Drops the choice made before the visit to the shop, so that the screen opens on what is
        // now fitted.
        NewItemIdData = default;
        _UIPanelService.SwitchToState<ChangeSlotUIState>(needSaveHistory: true);
    }

    /// <summary>
    /// Whether a model is a second copy of what is fitted, or a weaker unit, as players buy for merging. It would only replace one that may
    /// be upgraded.
    /// </summary>
    bool IsSpare(string modelId)
    {
        var defs = _InventoryService.ZephInventoryDefsDict;
        // Nothing is spare for an empty slot. With a fitted model of rank 3, a mergeable one of
        // rank 2 is spare, and a different one of rank 4 is not.
        return ModelOf(CurrentItemId) is { } fitted
            && (modelId == fitted || defs[modelId].Mergable && defs[modelId].Rank < defs[fitted].Rank);
    }

    /// <summary>The item of the last purchase that fits the slot; a pack may hold tokens and money as well.</summary>
    string? TakeBoughtItem(string? modelId)
    {
        var items = _LastPurchase?.Items ?? [];
        // Cleared even if no item fits, so that a purchase is examined only once.
        _LastPurchase = null;
        // Takes the first item whose model is known and belongs to the slot's type, and is the
        // named model if there is one. Null if there is no such item or no purchase.
        return items.Select(item => item.ItemId).FirstOrDefault(itemId =>
            ModelOf(itemId) is { } model && (modelId is null || model == modelId)
            && _ShipSlotsEquipmentService.EquipmentItemDefs.GetValueOrDefault(model)?.EquipmentSlotType == Slot.SlotType);
    }
}
