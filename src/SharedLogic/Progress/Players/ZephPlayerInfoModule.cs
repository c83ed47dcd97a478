/*
 * Counts battles begun and finished, remembers whether a battle pass token was ever received, and
 * repeats the figures of PlayerInfoModule so that callers can ask one module. The counters rise
 * only through the shared commands, while the token flags are set by OnItemsAdded, which Load
 * attaches to the inventory's event. Tokens added before Load has run are therefore not noticed.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;

namespace TamberLib.Progress.Players;

[MessagePackObject]
public sealed class ZephPlayerInfoModuleState
{
    [Key(0)] public int BattlesCount;
    [Key(1)] public int BattlesStarts;
    [Key(2)] public bool BattlePassTokenWasEver;
    [Key(3)] public bool BattlePassEliteTokenWasEver;
}

/// <summary>Counts the player's battles, and collects everything that conditions and the port need to know about the player.</summary>
public sealed class ZephPlayerInfoModule(ISharedLogic logic) : SharedLogicModule<ZephPlayerInfoModuleState>(logic), ILoadableModule
{
    [Dependency] readonly PlayerInfoModule _PlayerInfoModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    /// <summary>Finished battles only.</summary>
    public int BattlesCount => State.BattlesCount;

    /// <summary>
    /// Can be lower than BattlesCount until the next start. With 7 battles finished and 0 starts
    /// stored, IncrementBattlesStarts makes it 8.
    /// </summary>
    public int BattlesStarts => State.BattlesStarts;
    public bool BattlePassTokenWasEver => State.BattlePassTokenWasEver;
    public bool BattlePassEliteTokenWasEver => State.BattlePassEliteTokenWasEver;

    /// <summary>
    /// These values are read from the other module on each call and are not stored in this state,
    /// so they can't drift apart.
    /// </summary>
    public bool IsCreated => _PlayerInfoModule.IsCreated;
    public long CreateDateTimestamp => _PlayerInfoModule.CreateDateTimestamp;
    public bool Tester => _PlayerInfoModule.Tester;
    public bool HasConversionData => _PlayerInfoModule.HasConversionData;
    public bool NonOrganic => _PlayerInfoModule.NonOrganic;
    public string? MediaSource => _PlayerInfoModule.MediaSource;
    public string? Campaign => _PlayerInfoModule.Campaign;
    public int IAPCount => _PlayerInfoModule.IAPCount;
    public decimal IAPRealPointsSpent => _PlayerInfoModule.IAPRealPointsSpent;
    public long LastPurchaseTicks => _PlayerInfoModule.LastPurchaseTicks;

    public void Load() => _InventoryModule.OnItemsAdded += OnItemsAdded;

    public int GetIAPCount(string shopIAPId) => _PlayerInfoModule.GetIAPCount(shopIAPId);

    public long GetIAPLastPurchaseTicks(string shopIAPId) => _PlayerInfoModule.GetIAPLastPurchaseTicks(shopIAPId);

    [SharedCommand]
    public void IncrementPlayersBattles() => State.BattlesCount++;

    /// <summary>In states from before starts were counted, the number catches up with the finished battles here.</summary>
    [SharedCommand]
    public void IncrementBattlesStarts() => State.BattlesStarts = Math.Max(State.BattlesStarts, State.BattlesCount) + 1;

    void OnItemsAdded(List<AddItemResponse> responses)
    {
        // Another listener of the same event may have emptied the stack already, as
        // AccountExperienceModule does with experience, so items without a state are skipped
        // before their definition is looked up.
        foreach (var response in responses.Where(response => _InventoryModule.HasItemState(response.ItemId)))
        {
            string? type = _InventoryModule.GetItemDef<InventoryItemDef>(response.ItemId)?.Type;
            // The flags are only ever switched on here, so they outlast the token itself. The type
            // must match exactly: an elite token sets the second flag and not the first, and a
            // missing definition sets neither.
            State.BattlePassTokenWasEver |= type == nameof(InventoryItemType.BattlePass);
            State.BattlePassEliteTokenWasEver |= type == nameof(InventoryItemType.BattlePassElite);
        }
    }
}
