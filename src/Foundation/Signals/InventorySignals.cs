using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;

namespace Zeph.Signals;

/// <summary>The amount of a currency has changed; the <see cref="InventoryItemChangeSignal"/> of the same change follows.</summary>
public readonly record struct CurrencyChangesSignal;

/// <summary>The item with this instance id has changed in any way, or has been removed.</summary>
public readonly record struct InventoryItemChangeSignal(string ItemId, InventoryItemDef Def);

/// <summary>Items of this template have been added.</summary>
public readonly record struct ItemAddedSignal(string ItemId, int Count);

/// <summary>Items of this template have been removed; the count is positive.</summary>
public readonly record struct ItemRemovedSignal(string ItemId, int Count);

/// <summary>Follows every <see cref="ItemAddedSignal"/> and <see cref="ItemRemovedSignal"/> with the signed change.</summary>
public readonly record struct ItemUpdateSignal(string ItemId, int Count);

/// <summary>An upgrade has been attempted, with whatever result.</summary>
public readonly record struct UpgradeItemSignal(string ItemId, string StatId, int Level, UpgradeResult Result);

/// <summary>An upgrade has succeeded.</summary>
public readonly record struct SuccessUpgradeSignal(string ItemId, string StatId);

/// <summary>The merge button was pressed while nothing can be merged.</summary>
public readonly record struct MergeAdditionalItemNullSignal;
