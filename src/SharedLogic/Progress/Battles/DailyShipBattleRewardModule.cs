/*
 * Decides whether a battle earns a ship its daily upgrade currency, and how much. The condition
 * and the amount both depend on the ship's current whole rank, which RankOf supplies.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Tables;

namespace TamberLib.Progress.Battles;

[MessagePackObject]
public sealed class DailyShipBattleRewardModuleState : IItemRewardTimerModuleState
{
    [Key(0)] public SortedMap<long> ItemRewardTimeOfEnds { get; set; } = [];
}

/// <summary>Each ship's first impressive battle of the day, won or lost, earns currency for upgrades.</summary>
public sealed class DailyShipBattleRewardModule(ISharedLogic logic)
    : BaseItemRewardTimerModule<DailyShipBattleRewardModuleState, (BattleResultDescriptor Result, decimal Quality)>(logic)
{
    /// <summary>For each whole rank of the ship.</summary>
    public const int DailyShipWinBaseUpgradeCount = 30;

    [Dependency] readonly BattleQualityModule _BattleQualityModule = null!;
    [Dependency] readonly ItemRankModule _ItemRankModule = null!;

    /// <summary>
    /// Grades compare by their order in the enum, so Epic and Legendary pass too. A win matters
    /// only through its share in the quality.
    /// </summary>
    protected override bool CheckCondition(string itemId, (BattleResultDescriptor Result, decimal Quality) battle, DateTime now) =>
        _BattleQualityModule.GetBattleQualityType(battle.Result.BattleType, battle.Quality, RankOf(itemId)) >= BattleQualityType.Impressive;

    /// <summary>
    /// A ship of rank 3 earns 3 * 30 = 90, and one below rank 1 earns 0.
    /// </summary>
    public override IReadOnlyList<RewardDef> CalculateReward(string itemId) =>
        [new(CurrencyConstants.UpgradeCurrencyItemId, RankOf(itemId) * DailyShipWinBaseUpgradeCount)];

    /// <summary>
    /// The cast drops a fraction, so 2.9 counts as rank 2. The id is that of the owned item, not of
    /// its template.
    /// </summary>
    int RankOf(string shipId) => (int)_ItemRankModule.GetItemRank(shipId);
}
