using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;

namespace TamberLib.Fleet.Ships;

/// <summary>The first ship that the player gets, chosen or bought, is the start ship: it ends the choice and brings its gifts.</summary>
public sealed class StartShipModule(ISharedLogic logic) : SharedLogicModule<StartShipModuleState>(logic), ILoadableModule
{
    /// <summary>Raised once in a profile's life, with the instance of the start ship.</summary>
    public readonly ScheduledAction<string> OnInitStartShip = new(logic);

    [Dependency] readonly Dictionary<string, StartShipDef> _StartShipDefs = null!;
    [Dependency] readonly List<StartShipAdditionalItemDef> _StartShipAdditionalItemDefs = null!;
    [Dependency] readonly ShipSlotsEquipmentModule _ShipSlotsEquipmentModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly EquipmentModule _EquipmentModule = null!;
    [Dependency] readonly TutorialModule _TutorialModule = null!;

    public bool HasStartShip => !string.IsNullOrEmpty(State.StartShipModelId);

    /// <summary>The templates that come with each start ship.</summary>
    public IReadOnlyDictionary<string, List<string>> StartShipAdditionalItems => field ??= _StartShipAdditionalItemDefs
        .GroupBy(def => def.ShipId, def => def.ItemId)
        .ToDictionary(ship => ship.Key, ship => ship.ToList());

    public void Load() => _ShipSlotsEquipmentModule.OnShipAdded += OnShipAdded;

    /// <summary>
    /// The camouflage counts only if it is among the gifts of the start ship and the command is sent before the ship arrives.
    /// </summary>
    [SharedCommand]
    public void SelectedStartCamouflage(string? startCamouflage) => State.SelectedCamouflageModelId = startCamouflage;

    /// <summary>Gives the player one of the free start ships, if they have no ship yet.</summary>
    [SharedCommand]
    public bool AddStartShip(string shipModelId)
    {
        if (HasStartShip || !_StartShipDefs.TryGetValue(shipModelId, out var def) || !string.IsNullOrEmpty(def.PremiumPackId))
            return false;
        return _InventoryModule.AddItem(new AddItemRequest(shipModelId, 1)).Count > 0;
    }

    void OnShipAdded(string shipId)
    {
        _TutorialModule.CompleteTutorial(TutorialModule.StartShipTutorialId);
        if (HasStartShip)
            return;

        string ship = _InventoryModule.GetTemplateId(shipId);
        State.StartShipModelId = ship;
        var giftIds = StartShipAdditionalItems.GetValueOrDefault(ship) ?? [];
        var gifts = _InventoryModule.AddItems(giftIds.Select(id => new AddItemRequest(id, 1)));
        if (gifts.Find(gift => gift.Request.TemplateId == State.SelectedCamouflageModelId) is { } camouflage)
            PutOn(camouflage.ItemId, ship);
        OnInitStartShip.Schedule(shipId);
    }

    void PutOn(string itemId, string ship)
    {
        var slots = _ShipSlotsEquipmentModule.SlotDefsByShip[ship];
        if (slots.Find(slot => _ShipSlotsEquipmentModule.Fits(itemId, slot.Id)) is { } fitting)
            _EquipmentModule.EquipItem(itemId, fitting.Id);
    }
}
