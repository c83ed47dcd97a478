using TamberLib;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Tables;
using Zeph.Events.Holidays;
using Zeph.Events.Roulettes;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Cards;

/// <summary>What a card shows of its item in most places; the other strategies change a detail or two.</summary>
public class DefaultShowStrategy
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    /// <summary>Whether the rank of an owned ship includes her fitted items.</summary>
    public virtual bool TryGetItemRank => true;

    public virtual bool UpgradesWithEquippedItems => true;

    /// <summary>The name that an item shares with its other tiers.</summary>
    /// <param name="count">Several roulette keys have a plural name.</param>
    public string GetItemName(string itemId, int count = 1) => _Localization.Get((itemId, count) switch
    {
        (CurrencyConstants.HolidayCurrencyItemId, _) => "ItemName/" + GetTextureName(itemId),
        (CurrencyConstants.NormalRouletteKeyId, > 1) => "Menu/DropRoulette/Keys/Normal",
        (CurrencyConstants.PremiumRouletteKey, > 1) => "Menu/DropRoulette/Keys/Premium",
        _ => ItemTexts.SharedKey(itemId),
    });

    /// <summary>Each holiday has its own token, and each season of the roulette its own key.</summary>
    public string GetTextureName(string mainItemId) => mainItemId switch
    {
        CurrencyConstants.HolidayCurrencyItemId => _HolidayEventService.GetEventCurrencyItemTypeNameKey(),
        CurrencyConstants.NormalRouletteKeyId => _Roulettes.GetStandartCurrencyItemTypeNameKey(),
        _ => mainItemId,
    };

    /// <summary>A slot that may stay empty has its own name for that state; any other is named after what belongs in it.</summary>
    public string GetDefaultSlotItemName(EquipmentSlotType slotType) =>
        slotType is EquipmentSlotType.Satellite or EquipmentSlotType.Consumable or EquipmentSlotType.Camouflage
            ? _Localization.Get("ItemName/Default" + slotType)
            : _Localization.Get(GetSlotNameKey(slotType));

    /// <summary>Whether an item is money, points or a pass, which have neither a rarity nor a type to show.</summary>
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

/// <summary>A shop shows an item as it is sold, without the upgrades of a copy that the player owns.</summary>
public sealed class ShopShowStrategy : DefaultShowStrategy
{
    public override bool TryGetItemRank => false;

    public override bool UpgradesWithEquippedItems => false;
}

/// <summary>During a holiday, a ship's card says how many tokens its next good battle will bring.</summary>
public sealed class HolidayEventBonusShowStrategy : DefaultShowStrategy
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;

    public override string? GetEventBonusText(InventoryItemDef def) =>
        _HolidayEventService is { EventIsCompleted: false, CanShowEvent: true } && ShipService.CheckCompatability(def)
        && _InventoryService.GetFirstOrDefaultItemId(def.Id) is { } shipId
        && _HolidayEventService.GetItemEventBonusTimeOfEndTicks(shipId) <= 0
            ? _TextIcons.Price(_HolidayEventService.GetEventCurrencyItemTypeNameKey(), _HolidayEventService.GetItemEventBonus(shipId))
            : null;

    public override Color GetEventColor(InventoryItemDef def) =>
        _HolidayEventService.EventIsCompleted ? Color.Clear : _HolidayEventService.GetPreviewColor(_HolidayEventService.CurrentEventId);
}
