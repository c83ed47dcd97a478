using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using Zeph.Items;

namespace Zeph.Cards;

/// <summary>The long cards are for ships. The small ones take their height from <see cref="ItemCardView.WithHeight"/>.</summary>
public enum ItemCardType { ItemViewSmall, ItemViewSmall_Long, ItemViewMedium, ItemViewMedium_Long }

/// <summary>The place where a card is shown, which changes some of its details.</summary>
public enum ShowStrategyType : byte { Default, UpgradeItem, HolidayBonus, Shop, NormalKey }

/// <summary>A mark that a screen adds to a card, whatever its item is.</summary>
public enum CardMark { None, Upgradable, Locked, Taken, Fillable }

/// <summary>What a card is asked to show: a template, or without one an empty slot.</summary>
/// <param name="Delivery">The items that come with it or that it carries. A ship is shown in the camouflage among them.</param>
/// <param name="Rank">A ship's with what her owner has fitted. If null, the player's own copy tells it, or the catalogue.</param>
public readonly record struct CardViewSetupData(
    string? TemplateId, int UpgradeCount, int Count, bool Owned, bool Equipped, bool Selected, ShowStrategyType Strategy,
    EquipmentSlotType SlotType = EquipmentSlotType.None, IEnumerable<string>? Delivery = null, float? Rank = null)
{
    public CardViewSetupData(EquipmentSlotType slotType, bool equipped, bool selected, ShowStrategyType strategy)
        : this(null, 0, 0, false, equipped, selected, strategy, slotType) { }
}

/// <summary>What a card shows of its item, according to the catalogue and the show strategy.</summary>
/// <param name="PictureId">Null for an empty slot.</param>
/// <param name="TypeIcon">Null for goods.</param>
/// <param name="Rarity">None for goods, which are tinted in their own colour.</param>
public readonly record struct CardFace(
    string Name, string? PictureId, string? TypeIcon, Rarity Rarity, int Tier = 0, float Rank = 0, FractionType Navy = FractionType.None,
    string? BonusText = null, Color BonusColor = default);
