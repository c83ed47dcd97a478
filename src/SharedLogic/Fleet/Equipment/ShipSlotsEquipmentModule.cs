using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;

namespace TamberLib.Fleet.Equipment;

/// <summary>
/// Knows the slots of every ship template, fits out each ship that arrives, and makes it the current one unless that would be a step down.
/// </summary>
public sealed class ShipSlotsEquipmentModule(ISharedLogic logic) : SharedLogicModule<ShipSlotsEquipmentModuleState>(logic), ILoadableModule
{
    [Dependency] readonly List<EquipmentSlotDef> _ShipEquipmentSlotDefs = null!;
    [Dependency] readonly Dictionary<string, EquipmentItemDef> _EquipmentItemDefsDict = null!;
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ItemRankModule _ItemRankModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly List<StartShipDef> _StartShips = null!;

    /// <summary>Raised inside the command, with the instance of the new ship.</summary>
    public event Action<string>? OnShipAdded;

    /// <summary>The slots of each ship template, in order. The last one is for camouflage and has no row in the table.</summary>
    public IReadOnlyDictionary<string, List<EquipmentSlotDef>> SlotDefsByShip => field ??= GroupByShip(_ShipEquipmentSlotDefs);

    /// <summary>All slots of all ships, by slot id.</summary>
    public IReadOnlyDictionary<string, EquipmentSlotDef> ActualEquipmentSlotDefsDict =>
        field ??= SlotDefsByShip.Values.SelectMany(slots => slots).ToDictionary(slot => slot.Id);

    public void Load()
    {
        // Definitions change between versions of the game. Items that no longer fit their slots go back into the inventory, and their ships
        // get their default equipment instead. Slots that the player has emptied stay empty: a backend reloads the profile before every few
        // commands.
        var lost = _EquipmentModule.SlotStates.Values.Where(slot => !IsSound(slot)).ToList();
        foreach (var slot in lost)
            _EquipmentModule.ForceClearSlot(slot.SlotId);
        FillWithDefaults(lost.Select(slot => GetDef(slot.SlotId)).OfType<EquipmentSlotDef>());

        _InventoryModule.OnItemsAdded += FitOutShips;
        if (lost.Exists(slot => slot.SlotId == ShipEquipStrategy.ShipSlot))
            ReplaceLostShip();
    }

    /// <inheritdoc cref="SlotDefsByShip"/>
    public static Dictionary<string, List<EquipmentSlotDef>> GroupByShip(IEnumerable<EquipmentSlotDef> slots) => slots
        .GroupBy(slot => slot.PawnId)
        .ToDictionary(ship => ship.Key, ship => ship.OrderBy(slot => slot.Index).Append(CamouflageSlot(ship.Key, ship.Count())).ToList());

    /// <summary>Empty for a template that is not a ship.</summary>
    public List<EquipmentSlotDef> SlotsOf(string templateId) => SlotDefsByShip.GetValueOrDefault(templateId) ?? [];

    public EquipmentSlotDef? GetDef(string slotId) => ActualEquipmentSlotDefsDict.GetValueOrDefault(slotId);

    /// <summary>Whether the player owns the instance and it is of the kind that the slot takes.</summary>
    public bool Fits(string itemId, string slotId) =>
        _InventoryModule.GetState(itemId) is { } item && GetDef(slotId) is { } slot && Fits(item.TemplateId, slot);

    public bool Fits(string templateId, EquipmentSlotDef slot) =>
        _EquipmentItemDefsDict.GetValueOrDefault(templateId)?.EquipmentSlotType == slot.SlotType;

    /// <summary>Empties the slots of a ship that leaves the inventory, except locked ones.</summary>
    public void RemoveSlots(string shipTemplateId)
    {
        foreach (var slot in SlotsOf(shipTemplateId))
        {
            if (_EquipmentModule.GetSlotState(slot.Id) is { } fitted)
                _EquipmentModule.UnEquipItem(fitted.ItemId, slot.Id);
        }
    }

    static EquipmentSlotDef CamouflageSlot(string ship, int index) => new()
    {
        Id = $"slot_{ship}_camo",
        PawnId = ship,
        Index = index,
        SlotType = EquipmentSlotType.Camouflage,
        SocketCount = 1,
        CanEmpty = true,
    };

    bool IsSound(EquipState slot) =>
        !string.IsNullOrEmpty(slot.ItemId) && _InventoryModule.IsKnownItem(slot.ItemId)
        && (slot.SlotType != ModuleEquipStrategy.EquipSlotType || Fits(slot.ItemId, slot.SlotId));

    /// <summary>Makes the best remaining ship the current one. Without any, the player gets a free start ship.</summary>
    void ReplaceLostShip()
    {
        if (_ShipModule.ShipItems.Where(_InventoryModule.IsKnownItem).MaxBy(_ItemRankModule.GetItemRank) is { } best)
            _EquipmentModule.EquipItem(best, ShipEquipStrategy.ShipSlot);
        else if (_StartShips.Find(ship => ship.PremiumPackId.Length == 0) is { } first)
            _InventoryModule.AddItem(new AddItemRequest(first.Id, 1));
    }

    /// <summary>
    /// Fits the equipment that follows a ship in the same delivery, then fills the remaining slots with the ship's defaults.
    /// </summary>
    void FitOutShips(List<AddItemResponse> delivery)
    {
        AddItemResponse? ship = null;
        foreach (var item in delivery)
        {
            if (_ShipModule.IsShip(item.ItemId))
            {
                FillWithDefaults(FreeSlotsOf(ship));
                ship = item;
            }
            else if (ship is not null && FreeSlotsOf(ship).Find(slot => Fits(item.Request.TemplateId, slot)) is { } slot)
            {
                _EquipmentModule.EquipItem(item.ItemId, slot.Id);
            }
        }

        if (ship is null)
            return;
        FillWithDefaults(FreeSlotsOf(ship));
        TakeCommandOf(ship.ItemId);
        OnShipAdded?.Invoke(ship.ItemId);
    }

    /// <summary>Battles pay by whole ranks, so a weaker ship that is won must not replace the current one unasked.</summary>
    void TakeCommandOf(string shipId)
    {
        if (_EquipmentModule.GetSlotState(ShipEquipStrategy.ShipSlot) is { } current)
        {
            if ((int)_ItemRankModule.GetItemRank(shipId) < (int)_ItemRankModule.GetItemRank(current.ItemId))
                return;
            _EquipmentModule.UnEquipItem(current.ItemId, current.SlotId);
        }

        _EquipmentModule.EquipItem(shipId, ShipEquipStrategy.ShipSlot);
    }

    void FillWithDefaults(IEnumerable<EquipmentSlotDef> free)
    {
        var slots = free.Where(slot => _InventoryModule.CanAdd(slot.DefaultItem)).ToList();
        var defaults = _InventoryModule.AddItems(slots.Select(slot => new AddItemRequest(slot.DefaultItem, 1)));

        // Fitted items are part of the ship. Removing them from the list keeps them from being announced as separate gifts.
        foreach (var item in defaults.ToList())
        {
            if (_EquipmentModule.EquipItem(item.ItemId, slots[item.RequestIndex].Id))
                defaults.Remove(item);
        }
    }

    /// <summary>Abilities belong to the ship's template, so their slots stay empty.</summary>
    List<EquipmentSlotDef> FreeSlotsOf(AddItemResponse? ship) => ship is null ? [] : SlotDefsByShip[ship.Request.TemplateId]
        .FindAll(slot => slot.SlotType != EquipmentSlotType.Ability && _EquipmentModule.FreeSlot(slot.Id));
}
