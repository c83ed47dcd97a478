/*
 * Gives the trade tests their item ids, extension members on TestPlayer that work on its inventory
 * and equipment modules, and a helper that adds priced packs to definitions. The constants hold
 * template ids, while Give returns an instance id and Fit takes one. Slots hold instance ids too,
 * so TemplateIn has to go through ItemIn and then ask the inventory.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;

namespace TamberLib.Trade;

/// <summary>Ids of the game's own items, and short ways to give and count them.</summary>
static class Captain
{
    public const string Silver = "currency_soft", Gold = "currency_hard", Alloy = "currency_upgrade", Overdrive = "currency_upgradeboost";
    public const string Tarrick = "pawn_ship_destroyer_tarrick", Velnar = "pawn_ship_frigate_velnar";
    public const string Gun = "weapon_cannon_m_tolvar", BetterGun = "weapon_cannon_m_hesker", Helicopter = "pawn_helicopter_dranet_1";
    public const string TarrickGunSlot = $"slot_{Tarrick}_0", VelnarHelicopterSlot = $"slot_{Velnar}_4";

    extension(TestPlayer player)
    {
        public InventoryModule Inventory => player.Get<InventoryModule>();

        /// <summary>Returns the instance.</summary>
        public string Give(string templateId, int count = 1) => player.Inventory.AddItem(new(templateId, count))[0].ItemId;

        public long Count(string templateId) => player.Inventory.GetInventoryItemCount(templateId);

        public string? ItemIn(string slotId) => player.Get<EquipmentModule>().GetSlotState(slotId)?.ItemId;

        public string? TemplateIn(string slotId) => player.ItemIn(slotId) is { } itemId ? player.Inventory.GetTemplateId(itemId) : null;

        /// <summary>Replaces the item in the slot.</summary>
        public void Fit(string itemId, string slotId)
        {
            // The slot must be filled beforehand, since the id of the item in it is what gets
            // unequipped. A refused EquipItem fails the test here.
            SharedLogicCommand.EquipmentModule.UnEquipItem(player.ItemIn(slotId)!, slotId);
            Assert.True(SharedLogicCommand.EquipmentModule.EquipItem(itemId, slotId));
        }

        /// <summary>Runs something that must be refused, and checks that it changes nothing.</summary>
        public T Unchanged<T>(Func<T> attempt)
        {
            // The answer is handed back so that the caller can check how the attempt was refused.
            // If the attempt throws, the second hash is never compared.
            int before = player.Logic.GetStateControlHash();
            var answer = attempt();
            Assert.Equal(before, player.Logic.GetStateControlHash());
            return answer;
        }
    }

    /// <summary>Adds a shop item that costs 100 silver.</summary>
    public static void Sell(this Definitions defs, string id, params string[] itemIds)
    {
        // Pack lines point to this row through PackId. Each item id becomes a line of one piece;
        // with no item ids the pack has a price but no lines.
        defs.ShopItemDefs.Add(new ShopItemDef { Id = id, PriceItemId = Silver, PriceItemCount = 100 });
        defs.ShopItemPackDefs.AddRange(itemIds.Select(itemId => new ShopItemPackDef { PackId = id, ItemId = itemId, Count = 1 }));
    }
}
