using System.Globalization;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Challenges;
using TamberLib.Tables;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using static TamberLib.Progress.Challenges.ChallengeParameter;

namespace Zeph.Profile.Challenges.Handlers;

/// <summary>An action with an item, including the details of its template.</summary>
abstract class ItemChallengeHandler<TSignal> : EventOnSignalChallengeHandler<TSignal>
{
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RankService _RankService = null!;

    protected InventoryService Inventory => _InventoryService;

    protected bool IsCurrency(string templateId) =>
        Inventory.InventoryDefsDict.GetValueOrDefault(templateId)?.Type == ItemConstants.CurrencyType;

    /// <summary>For challenges, a jump jet is a fighter like any other.</summary>
    protected InventoryItemSubtype FamilyOf(string templateId) => Inventory.GetItemSubtype(templateId) switch
    {
        InventoryItemSubtype.Vtol => InventoryItemSubtype.Fighter,
        var family => family,
    };

    protected int RankOf(string templateId) => Maths.FloorToInt(_RankService.GetRank(templateId, tryFromItem: true));
}

[ChallengeHandler(ChallengeType.EarnCurrency)]
sealed class EarnCurrencyChallengeHandler : ItemChallengeHandler<ItemAddedSignal>
{
    protected override bool CheckConditions(ItemAddedSignal signal) => IsCurrency(signal.ItemId);

    protected override void SendEvent(ItemAddedSignal signal) => Report(signal.Count, (ItemId, signal.ItemId));
}

[ChallengeHandler(ChallengeType.SpendCurrency)]
sealed class SpendCurrencyChallengeHandler : ItemChallengeHandler<ItemRemovedSignal>
{
    protected override bool CheckConditions(ItemRemovedSignal signal) => IsCurrency(signal.ItemId);

    protected override void SendEvent(ItemRemovedSignal signal) => Report(signal.Count, (ItemId, signal.ItemId));
}

[ChallengeHandler(ChallengeType.HavingCurrency)]
sealed class HavingCurrencyChallengeHandler : ItemChallengeHandler<ItemUpdateSignal>
{
    /// <summary>Items that the player already has count at once, but are not announced.</summary>
    public override void PrepareChallenge(ChallengeParameter parameterType, string parameterValue)
    {
        if (parameterType == ItemId)
            ReportHeld(parameterValue, silent: true);
    }

    protected override bool CheckConditions(ItemUpdateSignal signal) => IsCurrency(signal.ItemId);

    protected override void SendEvent(ItemUpdateSignal signal) => ReportHeld(signal.ItemId, silent: false);

    void ReportHeld(string templateId, bool silent)
    {
        if (Inventory.GetFirstOrDefaultItemId(templateId) is not { } itemId)
            return;
        var progress = CreateEvent(Inventory.GetItemCount(itemId), (ItemId, templateId));
        progress.Silent = silent;
        EventSender.SendProgressEvent(progress);
    }
}

[ChallengeHandler(ChallengeType.SuccessUpgrade)]
sealed class SuccessUpgradeChallengeHandler : ItemChallengeHandler<SuccessUpgradeSignal>
{
    protected override void SendEvent(SuccessUpgradeSignal signal) =>
        Report(1, (ItemType, FamilyOf(Inventory.GetTemplateId(signal.ItemId))));
}

[ChallengeHandler(ChallengeType.SuccessUpgradeProjectileDamage)]
sealed class SuccessUpgradeProjectileDamageChallengeHandler : ItemChallengeHandler<SuccessUpgradeSignal>
{
    protected override bool CheckConditions(SuccessUpgradeSignal signal) => signal.StatId == WeaponStatId.ProjectileDamage;

    protected override void SendEvent(SuccessUpgradeSignal signal) => Report(1, (ItemId, Inventory.GetTemplateId(signal.ItemId)));
}

[ChallengeHandler(ChallengeType.BuyItem)]
sealed class BuyItemChallengeHandler : ItemChallengeHandler<ItemBoughtInShopSignal>
{
    protected override bool CheckConditions(ItemBoughtInShopSignal signal) => !IsCurrency(signal.ShopItemId);

    protected override void SendEvent(ItemBoughtInShopSignal signal) =>
        Report(1, (ItemId, signal.ShopItemId), (ItemType, FamilyOf(signal.ShopItemId)), (Rank, RankOf(signal.ShopItemId)));
}

[ChallengeHandler(ChallengeType.EquipItem)]
sealed class EquipItemChallengeHandler : EventOnSignalChallengeHandler<ItemEquippedOnShipSignal>
{
    protected override void SendEvent(ItemEquippedOnShipSignal signal) => Report(1, (ItemId, signal.ItemModelId));
}

[ChallengeHandler(ChallengeType.BuyShip)]
class BuyShipChallengeHandler : ItemChallengeHandler<ChangeShipItemSignal>
{
    protected override bool CheckConditions(ChangeShipItemSignal signal) => !signal.ItemRemoved;

    protected override void SendEvent(ChangeShipItemSignal signal)
    {
        string ship = Inventory.GetTemplateId(signal.ItemId);
        Report(1, (ItemId, ship), (Rank, RankOf(ship)));
    }
}

/// <summary>
/// A ship of at least some rank: it is reported once for every rank that it reaches, and each challenge counts only its own.
/// </summary>
[ChallengeHandler(ChallengeType.BuyRankShip)]
sealed class BuyRankShipChallengeHandler : BuyShipChallengeHandler
{
    protected override void SendEvent(ChangeShipItemSignal signal)
    {
        string ship = Inventory.GetTemplateId(signal.ItemId);
        int rankOfShip = RankOf(ship);
        if (int.TryParse(Def.ParameterValue, CultureInfo.InvariantCulture, out int asked) && rankOfShip >= asked)
        {
            App.Current.Preferences.SetString(RookiePathService.RookieShipKey, ship);
            App.Current.Preferences.Flush();
        }

        for (int rank = 0; rank <= rankOfShip; rank++)
            Report(1, (ItemId, ship), (Rank, rank));
    }
}
