using TamberLib.Fleet.Equipment;
using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>On the screen of the first ship a model has been picked, or none when the camera returns to the group.</summary>
public readonly record struct SelectShipSignal(string? ShipModelId);

/// <summary>Asks the hangar to show and select one of the player's ships.</summary>
public readonly record struct SelectOwnedShipSignal(string ItemId, bool AddToHistory, bool ShowCamera);

/// <summary>A ship model has been selected in the ship shop.</summary>
public readonly record struct SelectShopShipSignal(string ItemTypeId, bool AddToHistory);

/// <summary>Asks the list of the player's ships to go back to this one, after the download of a model was cancelled.</summary>
public sealed record ChooseOwnedShipSignal(string ItemId, bool AddToHistory);

/// <summary>Asks the ship shop to select this model; <c>ForceShow</c> makes the camera cut to it.</summary>
public sealed record ChooseShopShipSignal(string ItemTypeId, bool AddToHistory, bool ForceShow);

/// <summary>The selected ship has become the player's current one.</summary>
public readonly record struct ShipEquippedSignal(bool ByChooseMenu);

/// <summary>The player has tried to equip the ship that is current already.</summary>
public readonly record struct ShipAlreadyEquippedSignal;

/// <summary>This ship is now the current one in the player's state.</summary>
public readonly record struct EquipShipSignal(string ItemId);

/// <summary>A ship of the inventory is new, or (<c>ItemRemoved</c>) a known one has changed or gone.</summary>
public readonly record struct ChangeShipItemSignal(string ItemId, bool ItemRemoved);

/// <summary>The hangar has destroyed the entity of a ship that it showed.</summary>
public readonly record struct MenuRemoveShipSignal(Entity Entity, uint GameId);

/// <summary>A slot of a ship has been selected; a slot id equal to the ship's id means the ship itself.</summary>
public readonly record struct SlotSelectedSignal(string ShipId, string CurrentItemId, string SlotId);

/// <summary>Asks the hangar to show this item model, or none, in a slot; the player's state stays as it is.</summary>
public readonly record struct EquipItemToSlotSignal(string ShipId, string? ItemModelId, string SlotId);

/// <summary>Follows the <see cref="ChangeSlotSignal"/> with what the player has fitted, or with no item when the slot was emptied.</summary>
public readonly record struct ItemEquippedOnShipSignal(string? ItemId, EquipmentSlotType SlotType, string? ItemModelId);

/// <summary>A slot of a ship has been filled or emptied.</summary>
public readonly record struct ChangeSlotSignal(string SlotId);
