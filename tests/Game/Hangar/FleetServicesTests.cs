/*
 * Checks how a player's purchases, fitted items and upgrades turn into the loadouts that sail, and
 * how bots get theirs. xunit makes a new instance of the class for each test, so each has a
 * freshly booted game that Dispose ends. Tests on the player's items change the state through the
 * game's commands and services, or write to it directly, and then read the generated loadout, the
 * stats or the signals. Others go through the catalogue and the definitions to find content that
 * does not fit together.
 */
using Quill.Protocol;
using TamberLib;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using TamberLib.Remote.Matchmaking;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Lifecycle.Spawning;
using Zeph.Profile.Inventory;
using Zeph.Signals;

namespace Zeph.Tests.Hangar;

/// <summary>From the player's state to the ships that sail, in the running game.</summary>
public sealed class FleetServicesTests : IDisposable
{
    const string Frigate = "pawn_ship_frigate_velnar", Gun = "weapon_cannon_m_hesker";
    /// <summary>
    /// A slot id is the ship's template with the slot's number behind it, so a change of Frigate
    /// changes these too.
    /// </summary>
    const string GunSlot = $"slot_{Frigate}_0", HelicopterSlot = $"slot_{Frigate}_4";
    const int MaxRank = 8;

    readonly BootedGame _Game = new();

    ShipSlotsEquipmentService Slots => _Game.Get<ShipSlotsEquipmentService>();
    GenerateEquipService Loadouts => _Game.Get<GenerateEquipService>();
    ShipService Ships => _Game.Get<ShipService>();

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void A_purchase_is_heard_at_the_end_of_its_frame()
    {
        // The collectors are set up before the purchase, as they have to be listening when the
        // signals are fired.
        var updates = _Game.Collect<ItemUpdateSignal>();
        var newShips = _Game.Collect<ChangeShipItemSignal>();
        var chosen = _Game.Collect<EquipShipSignal>();
        int price = ItemCatalogue.Shipped.Get<ShipItem>(Frigate).Price!.Count;
        _Game.Give("currency_soft", price);

        SharedLogicCommand.ShopModule.PurchaseItem(Frigate);
        // The state has changed as soon as the command returns, while the signals are looked for
        // only after the next step.
        Assert.Equal(Frigate, Ships.CurrentShipTemplateId);
        _Game.App.Step();

        Assert.True(Ships.TryGetShipId(Frigate, out string ship));
        // Only the last two updates count, the payment before the ship, so whatever was heard
        // earlier, such as the currency being given, does not matter.
        Assert.Equal([new("currency_soft", -price), new(Frigate, 1)], updates[^2..]);
        Assert.Equal(new(ship, ItemRemoved: false), newShips[^1]);
        Assert.Equal(ship, chosen[^1].ItemId);
    }

    [Fact]
    public void Fitted_and_upgraded_items_go_into_battle()
    {
        // Give returns the id of the player's own item, not its template. Upgrades belong to that
        // item, whereas the loadout below names templates.
        string ship = _Game.Give(Frigate), gun = _Game.Give(Gun), helicopter = Slots.GetEquippedItemId(HelicopterSlot)!;
        Assert.True(Slots.EquipItemToSlot(GunSlot, gun));
        Upgrade(gun, WeaponStatId.ProjectileDamage);
        Upgrade(helicopter, ItemMergeModule.LevelStatId);
        Upgrade(helicopter, ItemMergeModule.LevelStatId);

        var fitted = Loadouts.GenerateInventoryEquip(ship, fillEmptySlots: true).EquipmentItems.ToDictionary(item => item.SlotId);

        Assert.Equal($"{Gun} tier 0: ProjectileDamage 1", Described(fitted[GunSlot]));
        // The back-reference demands the same points for all three stats, whatever the digit: 3, 3
        // and 3 passes, 3, 3 and 2 does not. Raising the level thus has to raise health and damage
        // with it.
        Assert.Matches(@"^pawn_helicopter_dranet_1 tier 1: Health (\d), DamageMultiplier \1, Level \1$", Described(fitted[HelicopterSlot]));
        Assert.Equal("ability_flare_1 tier 0: ", Described(fitted[$"slot_{Frigate}_5"]));
        Assert.Equal(1.2f, _Game.Get<RankService>().GetRank(Frigate, tryFromItem: true));
        Assert.Equal(1f, _Game.Get<RankService>().GetRank(Frigate, tryFromItem: false));

        var stats = _Game.Get<StatControllerService>();
        float damage = ItemCatalogue.Shipped.Get<WeaponItem>(Gun).Stats.ProjectileDamage;
        // The preview is handed a list of upgrades, while the second controller below reads what
        // is stored for the gun. With a base damage of 100 they have to give 101.8 and 100.6.
        var preview = stats
            .GetInventoryItemStatsController(gun, [(WeaponStatId.ProjectileDamage, [UpgradeType.Ultra, UpgradeType.Normal])])!;
        Assert.Equal(damage * 1.018f, preview.GetStatValue<float>(WeaponStatId.ProjectileDamage), 0.01f);
        Assert.Equal(damage * 1.006f,
            stats.GetInventoryItemStatsController(gun)!.GetStatValue<float>(WeaponStatId.ProjectileDamage), 0.01f);
        // The helicopter's stored level stays as it is; addLevel only describes the next one.
        Assert.Equal(LevelOf(addLevel: false) + 1, LevelOf(addLevel: true));

        int LevelOf(bool addLevel) => stats.GetInventoryItemStatsController(helicopter, addLevel)!.GetStatValue<int>(PawnStatId.Level);
    }

    [Fact]
    public void A_unit_above_a_lowered_highest_level_fights_and_is_described_at_that()
    {
        string helicopter = _Game.Give("pawn_helicopter_dranet_1");
        int highest = _Game.Get<ItemMergeModule>().GetMaxLevelByItemId(helicopter);
        // The upgrades are written straight into the state, three more than the highest level
        // allows. If that level is 10, 13 are stored and the buffs must still give 10 points.
        _Game.Get<UpgradeItemModule>().GetState(helicopter)!.FindOrAdd(ItemMergeModule.LevelStatId).Upgrades =
            [.. Enumerable.Repeat(UpgradeType.Normal, highest + 3)];

        Assert.All(Loadouts.GetBuffs(helicopter, mergeTier: 1), buff => Assert.Equal(highest, buff.BuffPoints));
        var described = _Game.Get<StatControllerService>().GetInventoryItemStatsController(helicopter, addLevel: true)!;
        // Even when one more level is asked for, the description stops at the highest.
        Assert.Equal(highest, described.GetStatValue<int>(PawnStatId.Level));
    }

    [Fact]
    public void A_refused_change_leaves_the_slot_as_it_was_and_an_empty_one_sails_filled()
    {
        string ship = _Game.Give(Frigate), old = Slots.GetEquippedItemId(GunSlot)!;
        var changes = _Game.Collect<ChangeSlotSignal>();

        // Two refusals are tried, no item at all and a helicopter in a gun slot. Both must return
        // false, keep the old gun and fire no signal.
        Assert.All([null, Slots.GetEquippedItemId(HelicopterSlot)], item => Assert.False(Slots.EquipItemToSlot(GunSlot, item)));
        Assert.Equal(old, Slots.GetEquippedItemId(GunSlot));
        Assert.Empty(changes);

        _Game.Get<EquipmentService>().UnEquipItem(GunSlot, old);
        Assert.Equal("", Loadouts.GenerateInventoryEquip(ship, fillEmptySlots: false).EquipmentItems[0].ItemData.ItemId);
        Assert.Equal("weapon_cannon_m_tolvar",
            Loadouts.GenerateInventoryEquip(ship, fillEmptySlots: true).EquipmentItems[0].ItemData.ItemId);
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Bots_of_every_rank_sail_various_ships_of_that_rank_with_equipment_that_fits()
    {
        const string Builds = "content/Config/ShipBuilds.json";
        // A set keeps one copy of a fault that many of the 60 bots share, and the test reports all
        // faults together at its end.
        HashSet<string> faults = [];
        for (int rank = 1; rank <= MaxRank; rank++)
        {
            var bots = Enumerable.Range(0, 60).Select(_ => Loadouts.GenerateBotShip(rank)).ToList();
            if (bots.DistinctBy(bot => bot.ShipItemId).Count() < 3)
                faults.Add($"{Builds}: bots of rank {rank} have fewer than three ships to choose from");
            foreach (var (ship, equipment) in bots)
            {
                var items = equipment.EquipmentItems;
                // The cast drops the fraction, so a ship whose equipment brings it to 3.4 still
                // counts as rank 3.
                int fitted = (int)_Game.Get<RankService>().GetTemplatesRank([ship, .. items.Select(item => item.ItemData.ItemId)]);
                if (fitted != rank)
                    faults.Add($"{Builds}: '{ship}' is to sail at rank {rank}, and has rank {fitted} with what a bot fits to it");
                // Equipment of the wrong type ends the test at once, unlike the faults of rank,
                // which are gathered.
                Assert.All(items, item => Assert.Equal(
                    Slots.GetEquipmentSlotType(item.SlotId), Slots.EquipmentItemDefs[item.ItemData.ItemId].EquipmentSlotType));
            }
        }

        Findings.AssertNone(faults);
    }

    [Fact]
    public void A_bot_gets_the_class_that_is_asked_for_if_its_rank_has_one()
    {
        Assert.Contains("submarine", Loadouts.GenerateBotShip(2, PawnSubtype.Submarine).ShipItemId);
        // Rank 1 has no submarine, so the bot gets a ship of another class instead of none.
        Assert.DoesNotContain("submarine", Loadouts.GenerateBotShip(1, PawnSubtype.Submarine).ShipItemId);
        // A rank above the highest, here 13, must still give a ship with equipment.
        Assert.NotEmpty(Loadouts.GenerateBotShip(MaxRank + 5).Equipment.EquipmentItems);
    }

    [Fact]
    public void Outside_a_battle_every_ship_s_weapons_find_their_sockets_under_ids_of_their_own() =>
        Assert.All(ItemCatalogue.Shipped.All<ShipItem>(), ship =>
        {
            var stats = _Game.Get<StatControllerService>().GetStatsController(ship.Id)!;
            var equipment = Loadouts.GenerateDefaultEquip(ship.Id);

            var (sockets, abilities, _) = SpawnHelper.GenerateFakeSocketData(Slots, equipment, 1, 1, 1, null, stats);
            // The slot id in place of null limits the result to that one slot.
            var (ofOneSlot, _, _) = SpawnHelper.GenerateFakeSocketData(Slots, equipment, 1, 1, 1, ship.SlotId(1), stats);

            var expected = DefaultLoadout.Of(ship, 1).EquippedSockets;
            Assert.Equal(expected.Select(socket => (socket.SocketId, socket.ItemId)),
                sockets.Select(socket => (socket.SocketId, socket.ItemId)));
            // Sockets and abilities share one range of ids, so they are checked together.
            Assert.Distinct(sockets.Select(socket => socket.GameId).Concat(abilities.Select(ability => ability.GameId)));
            // Whole sockets are compared, ids included: a slot generated alone must come out just
            // as it does among all the others.
            Assert.Equal(sockets.Where(socket => socket.GroupId == 1), ofOneSlot);
        });

    [Fact]
    public void Every_upgrade_does_something_every_deck_slot_has_a_stand_in_and_all_goods_have_their_texts()
    {
        var defs = _Game.Get<Definitions>();
        var catalogue = _Game.Get<StatsService>();
        Assert.All(defs.UpgradeDefs, def => Assert.True(catalogue.TryGetBuffStats(def.ItemSubtype, def.StatId, out _)));
        Assert.All(defs.EquipmentSlotDefs.Where(slot => !slot.CanBeEmpty && slot.SlotType != EquipmentSlotType.Ability), slot =>
        {
            Assert.True(catalogue.TryGetDefaultSlotItem(slot.SlotType, out string? standIn));
            Assert.Equal(slot.SlotType, defs.EquipmentItemDefDict[standIn].EquipmentSlotType);
        });

        var names = defs.ShopItemDefs.Where(item => item.IAPId != "").Select(item => item.Name);
        var texts = defs.OfferDefs.SelectMany(offer => new[] { offer.TitleLocalizationKey, offer.DescriptionLocalizationKey });
        // The key is also the message, so a failure names the text that is missing.
        Assert.All(names.Concat(texts), key => Assert.True(_Game.Get<ILocalization>().Has(key), key));
    }

    /// <summary>
    /// Puts template, tier and buffs into one line, so that one comparison covers them all and a
    /// failure shows the whole item. Without buffs the line ends after the colon and a space.
    /// </summary>
    static string Described(EquipmentItem item) => $"{item.ItemData.ItemId} tier {item.ItemData.MergeTier}: "
        + string.Join(", ", item.ItemData.Buffs.Select(buff => $"{buff.StatId} {buff.BuffPoints}"));

    void Upgrade(string itemId, string statId)
    {
        var upgrades = _Game.Get<UpgradeItemsService>();
        // The upgrade's id is asked for anew on each call, as it has to fit the item's present
        // state.
        upgrades.UpgradeItem(itemId, statId, upgrades.GetPossibleUpgradeId(itemId, statId));
    }
}
