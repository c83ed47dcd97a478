using System.Collections;
using Quill.Toolbox;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.State.Commands;
using TamberLib.Trade.Shop;
using Zeph.Cards;
using Zeph.Events;
using Zeph.Hangar.Widgets;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shop;
using static Zeph.Localization.Constants.MenuStringKeys;

namespace Zeph.Hangar;

/// <summary>The screen for merging a unit at its highest level with a spare one of its kind into one of the next tier.</summary>
public sealed class MergeService : MenuScreenService<MergeUIState>
{
    /// <summary>Seconds in which the bar fills, and after which the reward window opens over it.</summary>
    const float FillSeconds = 0.7f, RewardDelay = 0.4f;

    [Dependency] readonly MergePanel _Panel = null!;
    [Dependency] readonly ItemMergeModule _ItemMergeModule = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly EquipmentService _EquipmentService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    string? _MainItemId, _AdditionalItemId;
    Routine? _Animation;

    ZephInventoryItemDef MainDef => _InventoryService.GetItemDef<ZephInventoryItemDef>(_MainItemId!)!;
    string PriceId => ItemMergeModule.GetMergePriceId(MainDef.Tier);

    public override void Unload()
    {
        base.Unload();
        _Animation?.Stop();
    }

    public void OpenMergePanel(string mainItemId)
    {
        _SignalBus.FireSignal(new AnalyticsMenuMergeWindowOpened());
        _MainItemId = mainItemId;
        _UIPanelService.SwitchToState<MergeUIState>(needSaveHistory: true);
    }

    public void SelectAdditionalItem(string? itemId)
    {
        _AdditionalItemId = itemId;
        _Panel.ShowReady(itemId is not null);
        _Panel.Candidates.Mark(itemId, equippedId: null);
        if (itemId is not null)
            _ItemCardViewService.Refresh(itemId, showOwned: false, _Panel.AdditionalItemView.Card);

        var cashback = itemId is null ? [] : _ItemMergeModule.GetMergeOrder(itemId).GetCashback();
        _Panel.CurrencyBlock.Shown(cashback.Count > 0);
        if (cashback is [var (currency, amount), ..])
            _Panel.CurrencyAmount.Setup(currency, amount);
    }

    public void MergeClick()
    {
        if (_MainItemId is not { } main || _AdditionalItemId is not { } second)
            return;

        // Checked before the price is paid, since a refused merge would not return it.
        if (_ItemMergeModule.MergeAvailable(main, second) != MergeResult.Success)
        {
            _SignalBus.FireSignal(new RequirementsNotPassSignal(_Localization.Get("Hangar/Merge/Refused")));
            return;
        }

        if (!_ShopService.EnoughCurrency(PriceId))
        {
            _ShopService.ShowNotEnoughMoney(PriceId);
            return;
        }

        if (_ShopService.PurchaseItem(PriceId, rewardWindow: false) != PurchaseResult.Success)
            return;
        var merge = SharedLogicCommand.ItemMergeModule.MergeItems(main, second);
        if (merge.Result != MergeResult.Success)
            return;

        // Both units are gone, but their cards stay for the animation.
        _MainItemId = _AdditionalItemId = null;
        if (merge.ResultItems is [var result, ..])
            _SignalBus.FireSignal(new AnalyticsMenuMergeCompleted(result.Request.TemplateId));
        _Animation = _VantorEventProvider.Start(Animate([.. merge.ResultItems.Select(item => (item.ItemId, item.Request.Count))]));
    }

    public void DisableMergeClick() => _SignalBus.FireSignal(new MergeAdditionalItemNullSignal());

    public void CloseAction()
    {
        if (IsActive)
            _UIPanelService.BackToPreviousState();
    }

    protected override void ConnectControls()
    {
        _Panel.CloseButton.Clicked += CloseAction;
        _Panel.ActiveMergeButton.Clicked += MergeClick;
        _Panel.DisabledMergeButton.Clicked += DisableMergeClick;
        _Panel.Candidates.Clicked += view => Choose(view.ItemId);
        _Panel.Stepped += Step;
    }

    protected override void OnEnter()
    {
        _Panel.MergeAnimation.Value = 0;
        _Panel.MergeAnimation.Snap();
        _Panel.Candidates.Show(_MainItemId is null ? [] : Candidates(), areInventoryItems: true);
        _Panel.NoItemLabel.Shown(_Panel.Candidates.Views.Count == 0);
        SelectAdditionalItem(null);
        if (_MainItemId is { } main)
            ShowMainItem(main);

        float offset = _Panel.MergeAnimation.RectTransform.WorldRect.Center.X - _Panel.RectTransform.WorldRect.Center.X;
        _SignalBus.FireSignal(new SetNotificationOffsetSignal(offset));
    }

    protected override void OnExit()
    {
        _Animation?.Stop();
        Lock(false);
        _SignalBus.FireSignal(new SetNotificationOffsetSignal(0));
    }

    /// <summary>From the one that the player will miss least.</summary>
    List<string> Candidates() =>
    [
        .. _InventoryService.GetAlikeItemIds(MainDef)
            .Where(itemId => itemId != _MainItemId && !_EquipmentService.IsItemEquipped(itemId))
            .OrderBy(itemId => _InventoryService.GetItemDef<ZephInventoryItemDef>(itemId)!.Rank)
            .ThenBy(_ItemMergeModule.GetCurrentLevel),
    ];

    void ShowMainItem(string itemId)
    {
        string result = _ItemMergeModule.MergeMap[MainDef.Id];
        _Panel.ItemTypeText.Says("Hangar/Merge/Title", _Localization.Get(GetItemTypeNameKey(MainDef.ItemSubType.ToString())));
        _Panel.ItemInfoWidget.SetupByItemIdForMerge(itemId, result);
        _ItemCardViewService.Refresh(itemId, showOwned: false, _Panel.MainItemView.Card, showEquipped: false);
        _ItemCardViewService.Refresh(result, _Panel.ResultItemView.Card);

        // The armoury does not sell units that are made by merging.
        bool isMerged = _ItemMergeModule.MergeMap.Values.Contains(MainDef.Id);
        _Panel.NoItemAdvice.Says(isMerged ? "Hangar/Merge/NoSpareMerged" : "Hangar/Merge/NoSpareAdvice");

        var price = _ShopService.GetDescriptor(PriceId).PriceDescriptor;
        foreach (var label in _Panel.Prices)
        {
            label.Object.Parent!.Active = !price.Free;
            label.Setup(price);
            label.Ink = _ShopService.EnoughCurrency(PriceId) ? Palette.TextHi : Palette.BadText;
        }
    }

    void Step(int places)
    {
        if (_Panel.Candidates.Views.ConvertAll(view => view.ItemId) is { Count: > 0 } spare)
            Choose(spare.Around(_AdditionalItemId, places));
    }

    void Choose(string? itemId)
    {
        if (_MainItemId is not null)
            SelectAdditionalItem(itemId);
    }

    IEnumerator Animate(List<(string ItemId, int Count)> received)
    {
        Lock(true);
        bool isRewardShown = false;
        for (float elapsed = 0; elapsed < FillSeconds || !isRewardShown; elapsed += Clock.Current.DeltaTime)
        {
            _Panel.MergeAnimation.Value = elapsed / RewardDelay;
            if (elapsed >= RewardDelay && !isRewardShown)
            {
                isRewardShown = true;
                _RewardWindowService.ShowRewardItems(received, CloseAction, sort: true, stack: false);
            }

            yield return Wait.NextFrame;
        }

        Lock(false);
    }

    void Lock(bool locked)
    {
        _Panel.LockScreen.Shown(locked);
        _EscapeUIService.HardwareEscapeEnable = !locked;
    }
}
