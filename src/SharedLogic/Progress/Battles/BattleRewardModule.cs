using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.HolidayEvents;
using TamberLib.State.Commands;

namespace TamberLib.Progress.Battles;

[MessagePackObject]
public sealed class BattleRewardModuleState;

/// <summary>Pays for a battle according to its quality and the rank of the ship.</summary>
public sealed class BattleRewardModule(ISharedLogic logic) : SharedLogicModule<BattleRewardModuleState>(logic)
{
    [Dependency] readonly HolidayEventBattleRewardModule _HolidayEventBattleRewardModule = null!;
    [Dependency] readonly DailyShipBattleRewardModule _DailyShipBattleRewardModule = null!;
    [Dependency] readonly BattleQualityModule _BattleQualityModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ItemRankModule _ItemRankModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly List<BattleRewardDef> _BattleRewardDefs = null!;

    /// <summary>Adds the reward to the inventory, and returns it with one entry per kind of item.</summary>
    /// <remarks>An unknown type of battle pays nothing.</remarks>
    [SharedCommand]
    public List<RewardDef> CalculateBattleReward(BattleResultDescriptor battleResult)
    {
        if (!_BattleQualityModule.KnowsBattleType(battleResult.BattleType))
            return [];

        decimal quality = _BattleQualityModule.CalculateBattleQuality(battleResult);

        // The battle of the first lesson ends before the player has chosen a ship.
        string? shipId = GetShipOf(battleResult);
        int rank = shipId is null ? 0 : (int)_ItemRankModule.GetItemRank(shipId);

        var rewards = _BattleRewardDefs
            .Where(row => row.BattleType == battleResult.BattleType)
            .Select(row => new RewardDef(row.ItemId, (int)(quality * row.Count * (row.UseRankMult ? rank : 1))))
            .ToList();
        if (shipId is not null)
            rewards.AddRange(ShipBonuses(shipId, battleResult, quality));

        var requests = rewards
            .Where(reward => reward.Count > 0)
            .GroupBy(reward => reward.TemplateId, (item, ofItem) => new AddItemRequest(item, ofItem.Sum(reward => reward.Count)));
        return _InventoryModule.AddItems(requests)
            .ConvertAll(added => new RewardDef(_InventoryModule.GetTemplateId(added.ItemId), added.Count));
    }

    /// <summary>The player may have changed ships since. If they do not own the ship, the current one counts.</summary>
    string? GetShipOf(BattleResultDescriptor battle) =>
        _ShipModule.ShipItems.FirstOrDefault(shipId => _InventoryModule.GetTemplateId(shipId) == battle.ShipId)
        ?? _ShipModule.CurrentShipId;

    IReadOnlyList<RewardDef> ShipBonuses(string shipId, BattleResultDescriptor battle, decimal quality)
    {
        _HolidayEventBattleRewardModule.TryCalculateReward(shipId, CommandTimestamp, (battle, quality), out var holiday);
        _DailyShipBattleRewardModule.TryCalculateReward(shipId, CommandTimestamp, (battle, quality), out var daily);
        return [.. holiday, .. daily];
    }
}
