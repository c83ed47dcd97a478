/*
 * Shows an offer and runs its purchase. Build makes the empty layout, InitializeWindow fills it
 * from the setup data, and OnFrame closes it once the offer has ended or its pack is on its way.
 * Purchase sets _WaitsForStore and hands over to the store, which calls OnStoreAnswered; that
 * reports a shop sale and closes the window with a Purchase result. Without a successful purchase,
 * the Cancel result set at the start remains.
 */
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Backend;
using Zeph.Analytics;
using Zeph.Cards;
using Zeph.Cards.Info;
using Zeph.Profile.Inventory;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>One offer in full: its picture, all that is in it, the details of the selected item, and the button that buys it.</summary>
[Window("OfferWindow")]
public sealed class OfferWindow : ZephWindowBase<OfferWindowResult, OfferWindowSetupData>
{
    const float Width = 1380, Height = 880, InfoWidth = 440, Margin = 32, ItemHeight = 141, IncludedHeight = 96;
    const float IncludedWidth = 160;

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>
    /// The goods of the pack come first, then the included items. InitializeWindow selects the
    /// first card, and all go back to the pool after the fade.
    /// </summary>
    readonly List<ItemCardView> _CardViews = [];
    OfferArt _Art = null!;
    Text _Title = null!, _Description = null!;
    OfferTerms _Terms = null!;
    OfferPrice _Price = null!;
    RectTransform _OfferItems = null!, _Included = null!, _IncludedItems = null!;
    ItemInfoWidget _Info = null!;
    Offer _Offer = null!;
    OfferSourceType _Source;
    /// <summary>
    /// True from the click on the buy button until the store's answer; meanwhile OnFrame does not
    /// close the window.
    /// </summary>
    bool _WaitsForStore;

    public Button BuyButton => _Price.Button;

    public IReadOnlyList<ItemCardView> CardViews => _CardViews;

    protected override void Build()
    {
        var frame = this.Box("offer").Sized(Width, Height).CatchingPointer().AsRow(12, across: Align.Stretch);
        var poster = frame.Column(10, Margin).Sized(Width - InfoWidth - 12, 0);
        _Art = new OfferArt(poster, Metrics.WindowCorner);
        _Title = poster.Label("", TextStyle.Showpiece).Rimmed().Fitted();
        _Description = poster.Paragraph("", new TextStyle(20), Palette.TextHi).Rimmed();
        _Terms = new OfferTerms(poster, 24);
        _Art.Stage.Object.SetParent(poster.Spacer().Object, keepWorld: false);
        _OfferItems = poster.Row(12);
        _Included = poster.Column(2);
        _Included.Label("", color: Palette.TextMid).Says("Offer/Included");

        // The frame of a chosen card reaches beyond the column's edge.
        _IncludedItems = _Included.Box("included").Sized(0, IncludedHeight + 24).Scroll(Axis.Horizontal).Stretch(new Insets(-8, 0, 0, 0))
            .Content.AsRow(8, 8, across: Align.Start);

        var side = frame.Panel(opacity: 0.98f).Sized(InfoWidth, 0).AsColumn(16, 24);
        var closing = side.Row(12, along: Align.End);
        closing.KeyCap("Esc");
        closing.IconButton("close", CloseWindow, 52).WithHint(Constants.SharedStringKeys.CloseText);
        _Info = side.ItemInfo(ItemInfoWidgetShowConfig.Reward).Grow();
        _Price = new OfferPrice(side, Purchase, InfoWidth - 48);
    }

    protected override void InitializeWindow(OfferWindowSetupData setup)
    {
        _Offer = _OffersService.GetOffer(setup.OfferId);
        _Source = setup.OfferSource;
        // The opener gets this result unless a purchase succeeds, so it must be set before
        // anything can close the window.
        Result = new OfferWindowResult(_Offer.Pack.Id, OfferWindowResultType.Cancel);

        _Art.Show(_Offer);
        _Title.Says(_Offer.Def.TitleLocalizationKey);
        _Description.Says(_Offer.Def.DescriptionLocalizationKey);
        _Terms.Show(_Offer);
        _Price.Show(_Offer);

        var goods = _Offer.Goods.ConvertAll(line => line.ItemId);
        foreach (var (templateId, count) in _Offer.Goods)
            AddCard(_ItemCardViewService.Pop(templateId, _OfferItems, count: count, delivery: goods).WithHeight(ItemHeight));
        var included = IncludedItems();
        _Included.Shown(included.Count > 0);
        foreach (string templateId in included)
        {
            var card = _ItemCardViewService.Pop(templateId, _IncludedItems, type: ItemCardType.ItemViewSmall);
            AddCard(card.Sized(IncludedWidth, IncludedHeight));
        }

        // Needs at least one card, so the pack must contain goods.
        SelectItem(_CardViews[0]);
    }

    /// <summary>An offer that ends while the store is processing a purchase stays open until the store has responded.</summary>
    protected override void OnFrame()
    {
        if (!_WaitsForStore && (_SharedTime.Now > _Offer.End || _IAPShopService.IsOnItsWay(_Offer.Pack.Id)))
            CloseWindow();
    }

    /// <summary>
    /// Waits for the end of the fade, because the cards can be seen until then.
    /// </summary>
    protected override void OnFadedOut() => _ItemCardViewService.PushAll(_CardViews);

    /// <summary>The items fitted to the ships in the pack, except those replaced by equipment that follows the ship in the pack.</summary>
    List<string> IncludedItems()
    {
        // The list latest holds the slots of the ship met last, which equipment can still replace;
        // earlier holds those of the ships before it, which are settled.
        List<EquipmentSlotDef> earlier = [], latest = [];
        foreach (var (templateId, _) in _Offer.Goods)
        {
            // For a pack of ship A, a gun and ship B, the gun removes A's default gun, and A's
            // other items stay. Equipment listed before any ship finds latest empty and replaces
            // nothing.
            if (_ShipSlotsEquipmentService.EquipmentItemDefs.GetValueOrDefault(templateId) is { } equipment
                && latest.Find(slot => slot.SlotType == equipment.EquipmentSlotType) is { } replaced)
            {
                latest.Remove(replaced);
            }

            if (!_ShipSlotsEquipmentService.ModelsHasEquipmentSlots.Contains(templateId))
                continue;

            // A new ship settles the one before it, so later equipment affects only the new ship.
            earlier.AddRange(latest);
            latest = [.. _ShipSlotsEquipmentService.GetPawnStateByModelId(templateId, tryGetState: false)
                .Select(place => place.Slot).Where(ComesFitted)];
        }

        return [.. earlier.Concat(latest).Select(slot => slot.DefaultItem)];

        // Leaves out slots that are not shown and default items that are not known equipment.
        bool ComesFitted(EquipmentSlotDef slot) =>
            ShipSlotsEquipmentService.CanShowSlot(slot.SlotType)
            && _ShipSlotsEquipmentService.EquipmentItemDefs.ContainsKey(slot.DefaultItem);
    }

    void AddCard(ItemCardView card)
    {
        card.ClickCallback = () => SelectItem(card);
        _CardViews.Add(card);
    }

    void SelectItem(ItemCardView chosen)
    {
        // Goes through all cards, so the previous choice is cleared without being remembered.
        foreach (var card in _CardViews)
            card.Select(card == chosen);
        _Info.SetupByModel(chosen.TemplateId!, chosen.SetupData.Count);
    }

    void Purchase()
    {
        // Set before the call, so that even an immediate answer finds the flag set and can clear
        // it.
        _WaitsForStore = true;
        BuyButton.Busy = true;
        _IAPShopService.Purchase(_IAPMapService.GetPackIAPId(_Offer.Pack.Id), _Offer.Pack.Id, OnStoreAnswered);
    }

    void OnStoreAnswered(bool bought)
    {
        // Comes before the check for a closed window, so a sale counts even if the player has
        // left. Sales from other sources are not reported here.
        if (bought && _Source == OfferSourceType.shop)
        {
            _SignalBus.ReportShopAction(
                AnalyticsShopType.MainShop, AnalyticsAction.Buy, AnalyticsShopCategory.Offers, _Offer.Id, _Offer.Price);
            foreach (var (templateId, count) in _Offer.Goods)
                _SignalBus.ReportMoney(CurrencyCategory.Offer, _Offer.Id, templateId, count);
        }

        // The player may have closed the window while the store was slow.
        if (WindowIsClosing || !this.IsAlive())
            return;

        // After a refusal the window stays open for another try, though OnFrame can close it again
        // if the offer has ended.
        _WaitsForStore = false;
        BuyButton.Busy = false;
        if (bought)
            CloseWith(Result with { ResultType = OfferWindowResultType.Purchase });
    }
}
