using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.State.Numbers;
using TamberLib.Tables.Conditions;

namespace TamberLib.Trade.Shop;

/// <summary>The daily shop: a few slots, drawn again from their pools once a day, or sooner at a rising price.</summary>
public sealed class RotatableShopModule(ISharedLogic logic) : SharedLogicModule<RotatableShopState>(logic), ILoadableModule, IWaiting
{
    /// <summary>The item that is traded for a rotation.</summary>
    public const string RotateItemId = "rotate_daily_shop";

    /// <summary>An hour short of a day, so that someone who plays at about the same time each day always finds a new shop.</summary>
    public const int RotationRateSec = 82800;

    public readonly OrderedScheduledAction ShopRotated = new(logic);

    /// <summary>Passes the shop item that is sold out.</summary>
    public readonly OrderedScheduledAction<string> ShopItemBecomeUnavailable = new(logic);

    /// <summary>Passes the slot.</summary>
    public readonly OrderedScheduledAction<string> SlotItemBought = new(logic);

    [Dependency] readonly List<RotatableShopSlotDef> _SlotDefs = null!;
    [Dependency] readonly List<RotatableShopSlotPoolDef> _PoolDefs = null!;
    [Dependency] readonly Dictionary<string, RotatableShopSlotPoolDef> _PoolDefsDict = null!;
    [Dependency] readonly Dictionary<string, InventoryItemDef> _InventoryDefsDict = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly RandomModule _RandomModule = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;
    [Dependency] readonly ZephShopModule _ZephShopModule = null!;
    [Dependency] readonly ConditionsModule _ConditionsModule = null!;

    /// <summary>What each slot sells; an empty slot has an empty shop item.</summary>
    public List<(string SlotId, string ShopItemId)> Slots => State.Slots.ConvertAll(slot => (slot.SlotId, EntryIn(slot)?.ShopItemId ?? ""));

    /// <summary>In ticks.</summary>
    public long NextRotation => State.LastRefreshTimestamp + RotationRateSec * TimeSpan.TicksPerSecond;

    /// <summary>The shop items that buy a rotation, in the order in which one day's rotations use them.</summary>
    public IReadOnlyList<PreparedShopDef> PurchaseRotationShopDefs =>
        field ??= [.. _ShopModule.PreparedShopDefs.Values.Where(BuysRotation)];

    public override void MakeDefaultState() =>
        State = new() { Slots = _SlotDefs.ConvertAll(def => new RotatableShopSlotState { SlotId = def.Id }) };

    public void Load() => _ShopModule.OnPurchasedItems += (shopId, _) => CountPurchase(shopId);

    public void LimitWaits(DateTime now) => State.LastRefreshTimestamp = Math.Min(State.LastRefreshTimestamp, now.Ticks);

    [SharedCommand]
    public void TryFreeRotate()
    {
        if (!CheckFreeRotationAvailable(CommandTimestamp.Ticks))
            return;
        RotateShop(replaced: []);
        State.PurchasedRotationCounter = 0;
    }

    /// <summary>Trades the rotation item, if the player has one.</summary>
    [SharedCommand]
    public void TryRotate()
    {
        if (_InventoryModule.GetTemplateItemState<InventoryItemState>(RotateItemId) is not { Count: > 0 } token)
            return;
        _InventoryModule.RemoveItem(token.InstanceId);
        State.PurchasedRotationCounter++;
        RotateShop(replaced: State.Slots.ConvertAll(EntryIn));
    }

    /// <summary>True when the day is over, and also as soon as a slot shows something that has been withdrawn.</summary>
    public bool CheckFreeRotationAvailable(long timestamp) =>
        timestamp >= NextRotation || State.Slots.Exists(slot => EntryIn(slot) is { Enable: false });

    /// <summary>How often the shop item can still be bought here.</summary>
    public int CanPurchaseCount(string shopId) =>
        SlotSelling(shopId) is { } slot ? Math.Max(0, EntryIn(slot)!.MaxPurchaseCount - slot.PurchaseCount) : 0;

    public bool PurchaseAvailable(string shopId) => CanPurchaseCount(shopId) > 0;

    /// <summary>The shop item that buys the next rotation; after the most expensive one, it stays the same.</summary>
    public PreparedShopDef? GetPurchasedRotationShopId() =>
        PurchaseRotationShopDefs.ElementAtOrDefault(State.PurchasedRotationCounter) ?? PurchaseRotationShopDefs.LastOrDefault();

    void RotateShop(List<RotatableShopSlotPoolDef?> replaced)
    {
        HashSet<RotatableShopSlotPoolDef?> placed = [];
        foreach (var slot in State.Slots)
        {
            string? pool = _SlotDefs.Find(def => def.Id == slot.SlotId)?.PoolId;
            var candidates = _PoolDefs
                .FindAll(entry => entry.PoolId == pool && entry.Enable && entry.Weight > 0 && !placed.Contains(entry) && IsBuyable(entry))
                .WithoutReplaced(replaced);
            var chosen = ProportionValue.ChooseByPredefinedRandom(candidates, entry => entry.Weight, _RandomModule.Random());
            placed.Add(chosen);
            slot.SlotShopItemId = chosen?.Id;
            slot.PurchaseCount = 0;
        }

        State.LastRefreshTimestamp = CommandTimestamp.Ticks;
        ShopRotated.Schedule();
    }

    void CountPurchase(string shopId)
    {
        if (_ShopModule.GetPurchaseDef(shopId) is { } bought && BuysRotation(bought))
        {
            TryRotate();
            return;
        }

        if (SlotSelling(shopId) is not { } slot)
            return;
        slot.PurchaseCount++;
        if (!PurchaseAvailable(shopId))
            ShopItemBecomeUnavailable.Schedule(shopId);
        SlotItemBought.Schedule(slot.SlotId);
    }

    bool IsBuyable(RotatableShopSlotPoolDef entry) => _ConditionsModule.CheckCondition(entry.ConditionId)
        && _ShopModule.GetPurchaseDef(entry.ShopItemId) is { } item
        && item.PackDefs.All(line => IsOpenToPlayer(line.ItemId) && !HasSpare(line.ItemId));

    bool IsOpenToPlayer(string templateId) =>
        _InventoryDefsDict.GetValueOrDefault(templateId) is { Enabled: true } && _ZephShopModule.CheckBuyConditions(templateId, out _);

    /// <summary>A player who has an unused paint or weapon does not need a second one.</summary>
    bool HasSpare(string templateId) =>
        _InventoryDefsDict[templateId].Type is nameof(InventoryItemType.Camouflage) or nameof(InventoryItemType.Weapon)
        && _InventoryModule.GetTemplateAllInstanceIds(templateId).Exists(itemId => !_EquipmentModule.IsItemEquipped(itemId));

    bool BuysRotation(PreparedShopDef item) =>
        item.PackDefs.Any(line => _InventoryDefsDict.GetValueOrDefault(line.ItemId)?.Type == nameof(InventoryItemType.RotateShop));

    RotatableShopSlotState? SlotSelling(string shopId) => State.Slots.Find(slot => EntryIn(slot)?.ShopItemId == shopId);

    /// <summary>A slot whose entry is no longer in the definitions counts as empty.</summary>
    RotatableShopSlotPoolDef? EntryIn(RotatableShopSlotState? slot) =>
        slot?.SlotShopItemId is { } entryId ? _PoolDefsDict.GetValueOrDefault(entryId) : null;
}
