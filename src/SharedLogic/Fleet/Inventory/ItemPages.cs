/*
 * Turns each item's content file into rows for the inventory, equipment and shop tables, and adds
 * the rows that the daily deals have for it. AddRows reads the sheets and the deals once, then
 * chains the row methods for each item. Those methods are iterators without state of their own,
 * and they yield optional rows only where the sheet calls for them, so an item may be absent from
 * some tables. The item's id ties its rows together across the tables.
 */
using System.Globalization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;

namespace TamberLib.Fleet.Inventory;

/// <summary>Builds the rows of every table about single items from the items' own files.</summary>
sealed class ItemPages : IDefinitionsSource
{
    public void AddRows(Definitions defs, ContentFiles files)
    {
        var items = ItemSheet.ReadAll(files);
        var deals = files.Read<DailyDeals>(DailyDeals.Path);
        foreach (var item in items)
        {
            // The iterators of this class run lazily, so each of their rows is built just before
            // it is added, in the order of this chain.
            foreach (object row in InventoryRows(item).Concat(EquipmentRows(item)).Concat(ShopRows(item)).Concat(deals.RowsFor(item)))
                defs.Add(row, item.File);
        }
    }

    static IEnumerable<object> InventoryRows(ItemSheet item)
    {
        var rules = item.Definition;
        yield return new InventoryItemDef
        {
            Id = item.Id,
            Type = rules.Type.ToString(),
            Stackable = rules.Stackable,
            Enabled = rules.Enabled,
            MaxCount = rules.MaxCount,
        };
        yield return new ZephInventoryItemDef
        {
            Id = item.Id,
            Rarity = rules.Rarity,
            ItemSubType = rules.ItemSubType,
            SourceRank = rules.SourceRank,
            UpgradePriceTier = rules.UpgradePriceTier,
            Tier = rules.Tier,
            Mergable = rules.Mergable,
        };
        yield return new AvailabilityDef { Id = item.Id, Available = rules.Enabled };
        // The default amount of 0 yields no row, so the start table lists only items that are
        // really given.
        if (rules.StartAmount > 0)
            yield return new StartItemsDef { Id = item.Id, Amount = rules.StartAmount };
        if (rules.MergeResult is { } merged)
            yield return new MergeMapDef { Source = item.Id, Result = merged };
        // The pattern matches only when the sheet has a compensation; null yields no row.
        if (item.Compensation is var (currency, count))
            yield return new ItemCompensationDef { Id = item.Id, CompensationId = currency, CompensationCount = count };
    }

    static IEnumerable<object> EquipmentRows(ItemSheet item)
    {
        if (item.Definition.EquipmentSlotType != EquipmentSlotType.None)
            yield return new EquipmentItemDef { Id = item.Id, EquipmentSlotType = item.Definition.EquipmentSlotType };
        if (item.Stats?.PawnSubtype is { } subtype)
            yield return new PawnTypeDef { Id = item.Id, PawnSubtype = subtype };

        // Aircraft have slots too, but their equipment is built in.
        if (item.Definition.Type != InventoryItemType.Ship)
            yield break;
        // The index is the slot's position in the sheet, counted from 0, and becomes part of the
        // slot's id: the second slot of an item "a" is "slot_a_1". Reordering the slots in a file
        // therefore moves their ids to other slots.
        foreach (var (index, slot) in item.Slots.Index())
        {
            yield return new EquipmentSlotDef
            {
                Id = ItemSheet.SlotId(item.Id, index),
                PawnId = item.Id,
                Index = index,
                SlotType = slot.SlotType,
                SocketCount = slot.Sockets?.Count ?? 1,
                Lock = slot.Lock,
                DefaultItem = slot.DefaultItem ?? "",
                OverrideSpawnItem = slot.OverrideSpawnItem ?? "",
                CanEmpty = slot.CanEmpty,
            };
        }
    }

    /// <summary>The shop item of a ship or a weapon has the same id as its template.</summary>
    static IEnumerable<object> ShopRows(ItemSheet item)
    {
        // An item without a price gets neither row. The pack and its content share the item's id,
        // and the pack holds one copy.
        if (item.Price is var (currency, count))
        {
            yield return new ShopItemDef { Id = item.Id, PriceItemId = currency, PriceItemCount = count };
            yield return new ShopItemPackDef { PackId = item.Id, ItemId = item.Id, Count = 1 };
        }

        // Level 1 is the default and needs no row. Level 5 yields a requirement with the value
        // "5", formatted independently of the machine's culture.
        if (item.Definition.AvailabilityLevel > 1)
        {
            yield return new ItemBuyRequirementDef
            {
                TemplateId = item.Id,
                RequirementType = RequirementType.AvailabilityLevel,
                Value = item.Definition.AvailabilityLevel.ToString(CultureInfo.InvariantCulture),
            };
        }
    }
}
