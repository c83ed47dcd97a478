using TamberLib.Fleet.Equipment;
using TamberLib.Tables;
using Zeph.Events.Roulettes;
using Zeph.Hangar.Widgets;
using Zeph.Pass;
using Zeph.Profile.Inventory;
using Zeph.Shop;

namespace Zeph.Tutorials.Soft;

public sealed class ClaimRookieRewardSoftTutorial : BaseSoftTutorial
{
    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new GoToRookiePathSoftTutorialStep(),
        new ClaimRookiePathStageRewardSoftTutorialStep(),
        new ClaimRookiePathChallengeRewardSoftTutorialStep(),
    ];
}

public sealed class FinishBattleSoftTutorial : BaseSoftTutorial
{
    protected override BaseSoftTutorialStep[] CreateSteps() => [new GoToBattleSoftTutorialStep()];
}

/// <summary>Leads into battle with a ship of at least this tier, through the fleet if another ship is selected.</summary>
public sealed class FinishBattleOnSpecificShipSoftTutorial(int tier) : BaseSoftTutorial
{
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    protected override bool CanPlayTutorial => _ShipService.CurrentShipId is { } current && !IsOfTier(current) && Ship() is not null;

    protected override BaseSoftTutorialStep[] CreateSteps() =>
        [new GoToShipManagementSoftTutorialStep(), new ChooseAvailableShip(Ship), new ClickEquipShipSoftTutorialStep()];

    string? Ship() => _ShipService.GetShipIds().Find(IsOfTier);

    bool IsOfTier(string shipId) => _InventoryService.ZephInventoryDefsDict[_InventoryService.GetTemplateId(shipId)].Tier >= tier;
}

public sealed class SpendCurrenciesSoftTutorial : BaseSoftTutorial
{
    protected override BaseSoftTutorialStep[] CreateSteps() => [new GoToItemShopSoftTutorialStep()];
}

public sealed class BuyItemSoftTutorial(string modelId) : BaseSoftTutorial
{
    [Dependency] readonly ShopService _ShopService = null!;

    /// <summary>A new player may have enough silver for the item before they reach its level.</summary>
    protected override bool CanPlayTutorial => _ShopService.EnoughCurrency(modelId) && _ShopService.IsWorthBuying(modelId);

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new GoToItemShopSoftTutorialStep(),
        new SelectItemInShopSoftTutorialStep(modelId),
        new ClickBuyItemButtonSoftTutorialStep(modelId),
        new ConfirmPurchaseWindowSoftTutorial(id => id == modelId),
    ];
}

public sealed class EquipItemSoftTutorial(string modelId) : BaseSoftTutorial
{
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;

    protected override bool CanPlayTutorial => FreeItem() is not null;

    protected override BaseSoftTutorialStep[] CreateSteps()
    {
        var slotType = _ShipSlotsEquipmentService.EquipmentItemDefs.GetValueOrDefault(modelId)?.EquipmentSlotType ?? EquipmentSlotType.None;
        return
        [
            new GoToShipManagementSoftTutorialStep(),
            new SelectShipSlotSoftTutorialStep(IsWanted),
            new SelectOwnSlotSoftTutorialStep(IsWanted),
            new ChooseAvailableShip(BestShip),
            new ClickReplaceSlotSoftTutorialStep(slotType),
            new SelectInventoryItemSoftTutorial(FreeItem),
            new EquipInventoryItemSoftTutorial(FreeItem),
        ];

        // A slot that holds such an item already gains nothing by another.
        bool IsWanted(EquipmentSlotItemWidget slot) => slot.SlotType == slotType && !slot.LockSlot && slot.Data.ItemModelId != modelId;

        string? BestShip() => _ShipService.GetShipIds().FindLast(ship => _ShipSlotsEquipmentService.GetPawnStateByItemId(ship)
            .Exists(each => each.Slot.SlotType == slotType && !each.Slot.Lock
                && (each.ItemId is null || _InventoryService.GetTemplateId(each.ItemId) != modelId)));
    }

    string? FreeItem() => _InventoryService.GetItemIds(modelId).FirstOrDefault(id => !_ShipSlotsEquipmentService.IsEquipped(id));
}

/// <summary>Leads to the upgrade of a fitted weapon's damage.</summary>
public sealed class UpgradeStatSoftTutorial(string modelId) : BaseSoftTutorial
{
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;

    protected override bool CanPlayTutorial => _InventoryService.GetItemIds(modelId).Any(_ShipSlotsEquipmentService.IsEquipped);

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new GoToShipManagementSoftTutorialStep(),
        new SelectShipSlotSoftTutorialStep(IsWanted),
        new SelectOwnSlotSoftTutorialStep(IsWanted),
        new ChooseAvailableShip(ShipWithIt),
        new ClickStatForUpgradeSoftTutorial(modelId),
        new ConfirmUpgradeWindowSoftTutorial(modelId),
    ];

    bool IsWanted(EquipmentSlotItemWidget slot) => slot.Data.ItemModelId == modelId;

    string? ShipWithIt() => _ShipService.GetShipIds().Find(ship => _ShipSlotsEquipmentService.GetPawnStateByItemId(ship)
        .Exists(slot => slot.ItemId is { } itemId && _InventoryService.GetTemplateId(itemId) == modelId));
}

public sealed class ClaimBattlePassChallengeRewardSoftTutorial : BaseSoftTutorial
{
    [Dependency] readonly BattlePassService _Pass = null!;

    protected override bool CanPlayTutorial => _Pass.ClaimableChallenges.Count > 0;

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new ClickBattlePassWidgetSoftTutorialStep(),
        new ClickBattlePassTabSoftTutorialStep(BattlePassTab.Challenges),
        new ClaimBattlePassChallengeRewardSoftTutorialStep(),
    ];
}

public sealed class ClaimBattlePassRewardSoftTutorial : BaseSoftTutorial
{
    [Dependency] readonly BattlePassService _Pass = null!;

    protected override bool CanPlayTutorial => _Pass.ClaimableRewards.Count > 0;

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new ClickBattlePassWidgetSoftTutorialStep(),
        new ClickBattlePassTabSoftTutorialStep(BattlePassTab.Rewards),
        new ClaimBattlePassRewardSoftTutorialStep(),
    ];
}

/// <summary>Leads to ten spins at once, or to a single one if the player has fewer keys.</summary>
public sealed class Make10RouletteSpinSoftTutorial : BaseSoftTutorial
{
    public const string Key = CurrencyConstants.NormalRouletteKeyId;

    [Dependency] readonly ShopService _ShopService = null!;

    protected override bool CanPlayTutorial => Keys > 0;

    int Keys => _ShopService.GetCurrencyCount(Key);

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new ClickRouletteWidgetSoftTutorialStep(),
        new ClickRouletteTabSoftTutorialStep(Constants.DropRouletteSwitcher.StandartDrop),
        new ClickRouletteSpinSoftTutorialStep(panel => Keys >= DropRouletteView.ManySpins
            ? panel.StandartDropRouletteView.ManyUnlockButton
            : panel.StandartDropRouletteView.OneUnlockButton),
    ];
}

public sealed class Make3ClassifiedRouletteSpinSoftTutorial : BaseSoftTutorial
{
    const string Key = CurrencyConstants.PremiumRouletteKey;

    [Dependency] readonly ShopService _ShopService = null!;

    protected override bool CanPlayTutorial => _ShopService.GetCurrencyCount(Key) > 0;

    protected override BaseSoftTutorialStep[] CreateSteps() =>
    [
        new ClickRouletteWidgetSoftTutorialStep(),
        new ClickRouletteTabSoftTutorialStep(Constants.DropRouletteSwitcher.ClassifiedDrop),
        new ClickRouletteSpinSoftTutorialStep(panel => panel.ClassifiedDropRouletteView.OneUnlockButton),
    ];
}
