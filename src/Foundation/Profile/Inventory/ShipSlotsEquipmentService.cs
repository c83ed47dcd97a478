using Quill.Protocol;
using Quill.Signals;
using TamberLib.Fleet.Equipment;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Signals;

namespace Zeph.Profile.Inventory;

/// <summary>The slots of ships: their content, the items that fit them, and their sockets in a battle.</summary>
public sealed class ShipSlotsEquipmentService
{
    [Dependency] readonly Dictionary<string, EquipmentItemDef> _EquipmentItemDefs = null!;
    [Dependency] readonly ShipSlotsEquipmentModule _ShipSlotsEquipmentModule = null!;
    [Dependency] readonly LandingConfigService _LandingConfigService = null!;
    [Dependency] readonly RankService _RankService = null!;
    [Dependency] readonly EquipmentService _EquipmentService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>The slots of all ships, by slot id.</summary>
    public IReadOnlyDictionary<string, EquipmentSlotDef> ShipEquipmentSlotDefsDict => _ShipSlotsEquipmentModule.ActualEquipmentSlotDefsDict;

    public IReadOnlyDictionary<string, EquipmentItemDef> EquipmentItemDefs => _EquipmentItemDefs;

    /// <summary>The templates that fit each kind of slot, ordered by rank, and rarer ones after others of the same rank.</summary>
    public IReadOnlyDictionary<EquipmentSlotType, List<string>> ModelItemsForSlot => field ??= _EquipmentItemDefs.Values
        .OrderBy(def => _RankService.GetRank(def.Id, tryFromItem: false, simple: true))
        .ThenBy(def => _InventoryService.ZephInventoryDefsDict[def.Id].Rarity)
        .GroupBy(def => def.EquipmentSlotType, def => def.Id)
        .ToDictionary(kind => kind.Key, kind => kind.ToList());

    /// <summary>The templates that have slots.</summary>
    public IReadOnlySet<string> ModelsHasEquipmentSlots => field ??= _ShipSlotsEquipmentModule.SlotDefsByShip.Keys.ToHashSet();

    /// <summary>A ship's abilities cannot be changed, so no screen shows their slots.</summary>
    public static bool CanShowSlot(EquipmentSlotType slotType) => slotType != EquipmentSlotType.Ability;

    public string? GetEquippedItemId(string slotId) => _EquipmentService.SlotStates.GetValueOrDefault(slotId)?.ItemId;

    /// <summary>The slots of an owned ship, in order, each with its item.</summary>
    public List<(EquipmentSlotDef Slot, string? ItemId)> GetPawnStateByItemId(string shipItemId) =>
        SlotsOf(_InventoryService.GetTemplateId(shipItemId)).ConvertAll(slot => (slot, GetEquippedItemId(slot.Id)));

    /// <summary>The slots of a ship template, all empty unless the player's own ship is requested and exists.</summary>
    public List<(EquipmentSlotDef Slot, string? ItemId)> GetPawnStateByModelId(string templateId, bool tryGetState) =>
        tryGetState && _InventoryService.GetFirstOrDefaultItemId(templateId) is { } shipItemId
            ? GetPawnStateByItemId(shipItemId)
            : SlotsOf(templateId).ConvertAll(slot => (slot, (string?)null));

    /// <summary>The templates of the equipment and the paint of the player's own ship; empty for any other item.</summary>
    public IEnumerable<string> TemplatesAboard(string templateId) => FittedTo(templateId).Values;

    /// <summary>The templates of the equipment and the paint of the player's own ship, by slot id; empty for any other item.</summary>
    public Dictionary<string, string> FittedTo(string templateId) => ModelsHasEquipmentSlots.Contains(templateId)
        ? GetPawnStateByModelId(templateId, tryGetState: true).Where(place => place.ItemId is not null)
            .ToDictionary(place => place.Slot.Id, place => _InventoryService.GetTemplateId(place.ItemId!))
        : [];

    /// <summary>The templates of the player's ships that have a slot for the equipment, ordered by rank.</summary>
    public List<string> OwnCarriersOf(string equipmentTemplateId)
    {
        var slotType = _EquipmentItemDefs[equipmentTemplateId].EquipmentSlotType;
        return
        [
            .. from ship in _ShipSlotsEquipmentModule.SlotDefsByShip
               where ship.Value.Exists(slot => slot.SlotType == slotType && !slot.Lock)
               where _InventoryService.GetFirstOrDefaultItemId(ship.Key) is not null
               orderby _RankService.GetRank(ship.Key, tryFromItem: true)
               select ship.Key,
        ];
    }

    /// <summary>The template of a ship that has an item of this template fitted; null if there is none.</summary>
    public string? FindCarrierOf(string templateId) => ShipEquipmentSlotDefsDict.Values.FirstOrDefault(slot =>
        GetEquippedItemId(slot.Id) is { } itemId && _InventoryService.GetTemplateId(itemId) == templateId)?.PawnId;

    public bool IsEquipped(string itemId) => _EquipmentService.IsItemEquipped(itemId);

    public bool FreeSlot(string slotId) => _EquipmentService.FreeSlot(slotId);

    public bool CanSlotEmpty(string slotId) => ShipEquipmentSlotDefsDict[slotId].CanBeEmpty;

    /// <summary>A locked slot accepts one item, which then stays for good.</summary>
    public bool CanReplaceSlot(string slotId) => !ShipEquipmentSlotDefsDict[slotId].Lock || FreeSlot(slotId);

    /// <summary>
    /// Fits an item that is in no other slot, or empties the slot if the id is null. Returns false and changes nothing when refused.
    /// </summary>
    public bool EquipItemToSlot(string slotId, string? itemId)
    {
        bool allowed = string.IsNullOrEmpty(itemId)
            ? CanSlotEmpty(slotId)
            : !IsEquipped(itemId) && _ShipSlotsEquipmentModule.Fits(itemId, slotId);
        if (!allowed || !CanReplaceSlot(slotId) || !_EquipmentService.Replace(slotId, itemId))
            return false;

        _SignalBus.FireSignal(new ChangeSlotSignal(slotId));
        string? modelId = string.IsNullOrEmpty(itemId) ? null : _InventoryService.GetTemplateId(itemId);
        _SignalBus.FireSignal(new ItemEquippedOnShipSignal(itemId, ShipEquipmentSlotDefsDict[slotId].SlotType, modelId));
        return true;
    }

    /// <summary>For a slot of a ship, or a built-in one of an aircraft or vehicle.</summary>
    public (int SocketCount, EquippedSocketType SocketType) GetSlotData(string slotId)
    {
        int sockets = _ShipSlotsEquipmentModule.GetDef(slotId)?.SocketCount ?? _StatsService.GetPawnWeaponSlotConfig(slotId).SocketCount;
        return (sockets, ConvertSlotTypeToSocketType(slotId, GetEquipmentSlotType(slotId)));
    }

    /// <inheritdoc cref="GetSlotData"/>
    public EquipmentSlotType GetEquipmentSlotType(string slotId) =>
        _ShipSlotsEquipmentModule.GetDef(slotId)?.SlotType ?? _StatsService.GetPawnWeaponSlotConfig(slotId).EquipmentSlotType;

    public EquippedSocketType ConvertSlotTypeToSocketType(string slotId, EquipmentSlotType slotType) => slotType switch
    {
        EquipmentSlotType.Helicopter or EquipmentSlotType.Fighter or EquipmentSlotType.Drone or EquipmentSlotType.Bomber =>
            EquippedSocketType.Vehicle,
        EquipmentSlotType.Ability or EquipmentSlotType.Consumable => EquippedSocketType.Ability,
        EquipmentSlotType.Landing => LandingSocketType(slotId),
        EquipmentSlotType.Camouflage => EquippedSocketType.Camouflage,
        EquipmentSlotType.Satellite => EquippedSocketType.Satellite,
        _ => EquippedSocketType.Weapon,
    };

    List<EquipmentSlotDef> SlotsOf(string templateId) => _ShipSlotsEquipmentModule.SlotDefsByShip[templateId];

    EquippedSocketType LandingSocketType(string slotId) => _LandingConfigService.GetLandingTypeBySlot(slotId) switch
    {
        LandingType.Straight => EquippedSocketType.StraightLanding,
        LandingType.Helicopter => EquippedSocketType.HelicopterLanding,
        _ => throw new ArgumentException($"Need add config for slotId {slotId} in config table to list LandingSlots"),
    };
}
