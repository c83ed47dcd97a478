using TamberLib.Equipment;
using TamberLib.Inventory;
using TamberLib.Localization;
using VantorDI;

namespace Zeph.Cards;

/// <summary>What a card says of its item in most places; the other strategies differ from it in a point or two.</summary>
public class DefaultShowStrategy
{
    [Dependency] readonly ILocalization _Localization = null!;

    /// <summary>Whether the rank of a ship that the player owns counts what is fitted.</summary>
    public virtual bool TryGetItemRank => true;

    public virtual bool UpgradesWithEquippedItems => true;

    public string GetItemName(string mainItemId) => _Localization.Get("ItemName/" + mainItemId);

    public string GetTextureName(string mainItemId) => mainItemId;

    /// <summary>A slot that may stay empty has a name for being so; any other is called by what belongs there.</summary>
    public string GetDefaultSlotItemName(EquipmentSlotType slotType) =>
        slotType is EquipmentSlotType.Satellite or EquipmentSlotType.Camouflage
            ? _Localization.Get("ItemName/Default" + slotType)
            : _Localization.Get("ItemTypeName/" + slotType);

    /// <summary>Money, points and passes have neither a rarity nor a type to show.</summary>
    public static bool IsGoods(InventoryItemDef def) => def.Type is nameof(InventoryItemType.Currency)
        or nameof(InventoryItemType.Experience) or nameof(InventoryItemType.BattlePass) or nameof(InventoryItemType.BattlePassElite)
        or nameof(InventoryItemType.BattlePassExperience) or nameof(InventoryItemType.BattlePassLevel);

    public virtual string? GetEventBonusText(InventoryItemDef def) => null;

    public virtual Color GetEventColor(InventoryItemDef def) => Color.Clear;
}

/// <summary>In the upgrade window a ship counts only its own upgrades.</summary>
public sealed class UpgradeItemStrategy : DefaultShowStrategy
{
    public override bool UpgradesWithEquippedItems => false;
}

/// <summary>A shop shows an item as it is sold, whatever the player has made of a copy.</summary>
public sealed class ShopShowStrategy : DefaultShowStrategy
{
    public override bool TryGetItemRank => false;

    public override bool UpgradesWithEquippedItems => false;
}
