using System.Globalization;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Challenges;
using TamberLib.Tables;
using Zeph.Events.Roulettes;
using Zeph.Hangar;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Shell.Port;
using Zeph.Shop;
using static TamberLib.Progress.Challenges.ChallengeType;

namespace Zeph.Pass.Rookie;

/// <summary>Takes the player to where a challenge can be done.</summary>
public interface IGoToHandler
{
    /// <param name="parameter">The challenge's qualifier.</param>
    void GoTo(string parameter);
}

static class GoToHandlers
{
    /// <summary>A new handler, whose dependencies are not set yet; null for a challenge that has no such place.</summary>
    public static IGoToHandler? For(ChallengeType type) => type switch
    {
        FinishBattle or FinishBattleValueMore or ApplyDamage or EarnAchievement or HavingCurrency or ApplyDamageByWeaponSlot
            or CompleteBattlePassTask => new ChangePanelGoToHandler<PortUIState>(),
        BuyShip or BuyRankShip => new BuyShipGoToHandler(),
        BuyItem => new BuyItemGoToHandler(),
        EquipItem => new EquipItemGoToHandler(),
        SuccessUpgradeProjectileDamage => new SuccessUpgradeGoToHandler(),
        GetRewardChallengeBattlePass => new BattlePassChallengeGoToHandler(),
        GetRewardBattlePass => new BattlePassRewardGoToHandler(),
        RotateRoulette => new RouletteGoToHandler(),
        SpendCurrency => new ChangePanelGoToHandler<ItemShopUIState>(),
        _ => null,
    };
}

class ChangePanelGoToHandler<TState> : IGoToHandler where TState : UIState
{
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    public virtual void GoTo(string parameter) => _UIPanelService.SwitchToState<TState>(needSaveHistory: true);
}

/// <summary>
/// Opens the ship shop at the most expensive ship of the required tier that the player lacks, has enough silver for and can do the rest of
/// the path with, or else at the cheapest.
/// </summary>
sealed class BuyShipGoToHandler : ChangePanelGoToHandler<ShipsUIState>
{
    [Dependency] readonly ShipShopMenuService _Shipyard = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    public override void GoTo(string parameter)
    {
        base.GoTo(parameter);
        if (!int.TryParse(parameter, CultureInfo.InvariantCulture, out int tier))
            return;
        var ships = _InventoryService.ZephInventoryDefsDict.Values
            .Where(def => def.ItemSubType == InventoryItemSubtype.Ship && def.Tier == tier && _ShopService.TryGetShopItemDef(def.Id, out _))
            .Select(def => (def.Id, _ShopService.GetDescriptor(def.Id).PriceDescriptor))
            .Where(ship => ship.PriceDescriptor.PriceItemId == CurrencyConstants.SoftCurrencyItemId)
            .OrderBy(ship => ship.PriceDescriptor.Price)
            .Select(ship => ship.Id)
            .ToList();
        var wanted = ships.FindAll(ship =>
            _InventoryService.GetFirstOrDefaultItemId(ship) is null && _ShopService.IsWorthBuying(ship)
            && _RookiePathService.CanBeDoneWith(ship));
        string? choice = wanted.FindLast(_ShopService.EnoughCurrency) ?? wanted.Concat(ships).FirstOrDefault();
        if (choice is null)
            return;
        _Shipyard.ScrollShipList(choice, immediate: true);
        _Shipyard.SelectShipModel(choice, addToHistory: false);
    }
}

sealed class BuyItemGoToHandler : ChangePanelGoToHandler<ItemShopUIState>
{
    [Dependency] readonly ItemShopService _ItemShopService = null!;

    public override void GoTo(string parameter)
    {
        base.GoTo(parameter);
        var sold = _ItemShopService.Groups.FirstOrDefault(group => group.Models.Contains(parameter));
        if (sold.Models is null)
            return;

        // The armoury may still show only another kind of equipment.
        if (_ItemShopService.Filter is { } shown && shown != sold.SlotType)
            _ItemShopService.SetFilter(null);
        _ItemShopService.SelectItemModel(parameter);
        _ItemShopService.ScrollItemList(parameter, immediate: true);
    }
}

/// <summary>Opens the fleet at a ship that can carry the item.</summary>
class EquipItemGoToHandler : ChangePanelGoToHandler<ShipChooseUIState>
{
    [Dependency] readonly ChooseShipMenuService _Fleet = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    /// <summary>Whether the challenge is done with an item that is aboard already.</summary>
    protected virtual bool NeedsItFitted => false;

    public override void GoTo(string parameter)
    {
        base.GoTo(parameter);
        if (PlacesFor(parameter) is [var best, ..])
            _Fleet.SelectShipId(best.ShipId, addToHistory: true, showCamera: true);
    }

    /// <summary>
    /// All slots that fit the item: first those that hold it, or those that do not, whichever the challenge needs; and among these, first
    /// those of the ship that was bought for the path.
    /// </summary>
    protected List<(string ShipId, string SlotId)> PlacesFor(string templateId)
    {
        var slotType = _ShipSlotsEquipmentService.EquipmentItemDefs.GetValueOrDefault(templateId)?.EquipmentSlotType;
        string? rookieShip = App.Current.Preferences.GetString(RookiePathService.RookieShipKey);
        var places = from shipId in _ShipService.GetShips()
                     from place in _ShipSlotsEquipmentService.GetPawnStateByItemId(shipId)
                     where place.Slot.SlotType == slotType
                     let holdsIt = place.ItemId is not null && _InventoryService.GetTemplateId(place.ItemId) == templateId
                     orderby holdsIt == NeedsItFitted descending, _InventoryService.GetTemplateId(shipId) == rookieShip descending
                     select (shipId, place.Slot.Id);
        return [.. places];
    }
}

/// <summary>Continues from the fleet to that ship's slot for the item.</summary>
sealed class SuccessUpgradeGoToHandler : EquipItemGoToHandler
{
    [Dependency] readonly ShipManageService _ShipManageService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    protected override bool NeedsItFitted => true;

    public override void GoTo(string parameter)
    {
        base.GoTo(parameter);
        if (PlacesFor(parameter) is not [var best, ..])
            return;
        _ShipManageService.SetShipItem(best.ShipId, best.SlotId);
        _UIPanelService.SwitchToState<ShipManageUIState>(needSaveHistory: true);
    }
}

sealed class RouletteGoToHandler : IGoToHandler
{
    [Dependency] readonly MenuDropRouletteService _MenuDropRouletteService = null!;

    public void GoTo(string parameter)
    {
        if (parameter == nameof(TypeRouletteRotate.Premium))
            _MenuDropRouletteService.OpenClassifiedTab();
        else
            _MenuDropRouletteService.OpenNormalTab();
    }
}

sealed class BattlePassChallengeGoToHandler : IGoToHandler
{
    [Dependency] readonly MenuBattlePassService _MenuBattlePassService = null!;

    public void GoTo(string parameter) => _MenuBattlePassService.OpenBattlePassChallengesTab();
}

sealed class BattlePassRewardGoToHandler : IGoToHandler
{
    [Dependency] readonly MenuBattlePassService _MenuBattlePassService = null!;

    public void GoTo(string parameter) => _MenuBattlePassService.OpenBattlePassRewardsTab();
}
