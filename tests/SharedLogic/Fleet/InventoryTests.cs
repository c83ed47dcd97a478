/*
 * Checks how items enter, leave and equip a player's inventory, and how the seeded dice behave
 * that other rules draw on. Each test builds its own TestPlayer, acts through the modules or
 * through the static SharedLogicCommand, and reads the result back from slots and counts. Events
 * are delivered by FireEvents, so a test that listens must subscribe first and fire afterwards.
 * Tests about changed definitions edit the tables, call OnAfterDeserialize where lists were
 * changed, and restart the player so that loading meets the new tables.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Players;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.Trade.Shop;
using static TamberLib.Trade.Captain;

namespace TamberLib.Fleet;

public sealed class InventoryTests
{
    /// <summary>
    /// The last four bytes of the id are read as a little-endian int and the sign is dropped:
    /// ffffffff is -1 and gives 1. 00000080 is int.MinValue, whose magnitude 2147483648 leaves
    /// 141248 when divided by 233280, so the seed stays small even where Math.Abs would overflow.
    /// </summary>
    [Theory]
    [InlineData("00000000", 0)]
    [InlineData("01000000", 1)]
    [InlineData("ffffffff", 1)]
    [InlineData("00000080", 141248)]
    public void The_dice_are_seeded_by_the_end_of_the_player_s_id(string ending, int seed)
    {
        using var player = new TestPlayer(id: new Guid("11111111-2222-3333-4444-5555" + ending));
        var random = player.Get<RandomModule>();

        random.MakeDefaultState();

        Assert.Equal(seed, random.State.RandomSeed);
    }

    [Fact]
    public void The_dice_give_the_same_digits_everywhere()
    {
        using var player = new TestPlayer();
        var random = player.Get<RandomModule>();
        random.State.RandomSeed = 0;

        // The drawn number is the new seed over 233280: 49297 / 233280 = 0.21132... The shuffle
        // two lines down goes on from that seed, so the order of these assertions matters.
        Assert.Equal(0.2113211591220850480109739369m, random.Random());
        Assert.Equal(49297, random.State.RandomSeed);
        Assert.Equal([0, 3, 1, 2], new List<int> { 0, 1, 2, 3 }.Shuffle(random));
        // The weights add up to 4. A share of 0.25 lands on 1, which is already past the first
        // weight, and the zero weight is skipped, so 3 is chosen; 0.2 lands on 0.8, still within
        // the first.
        Assert.Equal(3, RandomModule.ChooseByPredefinedRandom([1, 0, 3], weight => weight, 0.25m));
        Assert.Equal(1, RandomModule.ChooseByPredefinedRandom([1, 0, 3], weight => weight, 0.2m));
    }

    [Fact]
    public void A_new_player_gets_the_start_items_once()
    {
        using var player = new TestPlayer();
        // A second start must not hand the items out again, or the count would be twice the
        // defined amount.
        player.Restart();

        Assert.Equal(player.Defs.StartItemsDefDict[Silver].Amount, player.Count(Silver));
    }

    [Fact]
    public void Stacks_grow_and_stay_when_empty_while_other_items_come_one_at_a_time()
    {
        using var player = new TestPlayer();
        const string tokens = "currency_battlepass";

        // Both gifts return the same instance id, because the second one joins the existing stack.
        // That makes 10 tokens, so taking 11 is refused as a whole, and taking 10 leaves an empty
        // stack that still counts as owned.
        Assert.Equal(player.Give(tokens, 5), player.Give(tokens, 5));
        Assert.False(player.Inventory.RemoveItemByType(tokens, 11));
        Assert.True(player.Inventory.RemoveItemByType(tokens, 10));
        Assert.True(player.Inventory.HasItem(tokens));

        // Asking for 3 guns yields a single one, so two gifts with different ids leave a count of
        // 2.
        Assert.NotEqual(player.Give(Gun, 3), player.Give(Gun));
        Assert.Equal(2, player.Count(Gun));

        // Whatever the player held before, the sum stops at int.MaxValue instead of wrapping round
        // to a negative count.
        player.Give(Silver, int.MaxValue);
        Assert.Equal(int.MaxValue, player.Count(Silver));
    }

    [Fact]
    public void Items_that_cannot_be_added_are_compensated_or_left_out_and_each_response_names_its_request()
    {
        using var player = new TestPlayer();
        player.Give(Tarrick);

        // Request 0 yields no response at all, request 1 is a ship already owned and turns into
        // Silver, and request 2 goes through. RequestIndex therefore starts at 1 here: callers
        // must match responses by this index and not by their position in the result.
        var responses = player.Inventory.AddItems([new("currency_holiday", 5), new(Tarrick, 1), new(Gold, 7)]);

        int compensation = player.Defs.ItemCompensationDefDict[Tarrick].CompensationCount;
        Assert.Equal([(1, Silver, compensation), (2, Gold, 7)],
            responses.Select(item => (item.RequestIndex, item.Request.TemplateId, item.Count)));
    }

    [Fact]
    public void A_player_above_a_lowered_limit_gets_no_more()
    {
        using var player = new TestPlayer(_ => { });
        player.Give(Gun);
        player.Give(Gun);
        // Two guns are owned when the limit drops to 1, so the room left is 1 - 2 = -1. It has to
        // be treated as no room, giving an empty list of responses.
        player.Defs.InventoryItemDefDict[Gun].MaxCount = 1;

        Assert.Empty(player.Inventory.AddItem(new(Gun, 1)));
    }

    [Fact]
    public void The_start_ship_arrives_fitted_out_in_the_chosen_paint_and_only_once()
    {
        using var player = new TestPlayer();
        List<string> welcomed = [];
        player.Get<StartShipModule>().OnInitStartShip.Subscribe(welcomed.Add);

        // The two refused ids must not use up the player's one start ship: the later call for
        // Tarrick still succeeds, and after it the call for Velnar is refused.
        Assert.False(SharedLogicCommand.StartShipModule.AddStartShip("pawn_ship_destroyer_kessivar"));
        Assert.False(SharedLogicCommand.StartShipModule.AddStartShip("pawn_ship_carrier_empyrant"));
        // The paint is remembered in the state and applied when the ship is added, so it has to be
        // chosen before that call.
        SharedLogicCommand.StartShipModule.SelectedStartCamouflage("camo_storm_band");
        Assert.True(SharedLogicCommand.StartShipModule.AddStartShip(Tarrick));
        Assert.False(SharedLogicCommand.StartShipModule.AddStartShip(Velnar));
        player.FireEvents();

        // The listener receives the instance id of the new ship, not her template id, and just
        // once in spite of four calls.
        Assert.Equal([player.Get<ShipModule>().CurrentShipId!], welcomed);
        Assert.Equal(Tarrick, player.TemplateIn(ShipEquipStrategy.ShipSlot));
        Assert.Equal(Gun, player.TemplateIn(TarrickGunSlot));
        Assert.Equal("camo_storm_band", player.TemplateIn($"slot_{Tarrick}_camo"));
        Assert.True(player.Get<TutorialModule>().IsTutorialComplete(TutorialModule.StartShipTutorialId));
    }

    [Theory]
    [InlineData("pawn_ship_submarine_undrelle", "pawn_ship_cruiser_halvgard")]
    [InlineData("pawn_ship_carrier_caldreth", "pawn_ship_carrier_caldreth")]
    [InlineData("pawn_ship_submarine_noctaline", "pawn_ship_submarine_noctaline")]
    public void A_new_ship_becomes_the_current_one_unless_she_has_a_lower_rank(string arrived, string current)
    {
        using var player = new TestPlayer();
        player.Give("pawn_ship_cruiser_halvgard");
        player.Fit(player.Give("weapon_cannon_l_karthol"), "slot_pawn_ship_cruiser_halvgard_0");
        player.Give(arrived);
        Assert.Equal(current, player.TemplateIn(ShipEquipStrategy.ShipSlot));
        // The arriving ship gets something in her first slot even when she does not become the
        // current one, as in the first row.
        Assert.NotNull(player.ItemIn($"slot_{arrived}_0"));
    }

    [Fact]
    public void A_pack_s_gun_goes_aboard_its_ship_and_the_defaults_are_not_announced_as_gifts()
    {
        using var player = new TestPlayer(defs => defs.Sell("pack", Tarrick, BetterGun));
        player.Give(Velnar);
        // Delivers the events of the first ship's arrival before anyone listens, so that they
        // cannot appear among those of the purchase.
        player.FireEvents();
        List<string> announced = [];
        player.Inventory.ItemsAdded.Subscribe(items => announced.AddRange(items.Select(item => item.Request.TemplateId)));

        Assert.Equal(PurchaseResult.Success, SharedLogicCommand.ShopModule.PurchaseItem("pack"));
        player.FireEvents();

        // The ship's own Gun is added too, as the count of 1 below shows, but it is missing from
        // the announcement, and its slot goes to the gun from the pack.
        Assert.Equal([Tarrick, BetterGun], announced);
        Assert.Equal(Tarrick, player.TemplateIn(ShipEquipStrategy.ShipSlot));
        Assert.Equal(BetterGun, player.TemplateIn(TarrickGunSlot));
        Assert.Equal(1, player.Count(Gun));
        var ranks = player.Get<ItemRankModule>();
        // The bare template ranks 1, while the owned ship with BetterGun aboard ranks 1.2.
        Assert.Equal(1m, ranks.GetTemplateRank(Tarrick));
        Assert.Equal(1.2m, ranks.GetItemRank(player.ItemIn(ShipEquipStrategy.ShipSlot)!));
    }

    [Fact]
    public void Slots_refuse_wrong_items_and_change_nothing()
    {
        using var player = new TestPlayer();
        string frigate = player.Give(Velnar);
        player.Give(Tarrick);
        string spare = player.Give(Gun);
        string fitted = player.ItemIn(TarrickGunSlot)!;
        string frigateSlot = $"slot_{Velnar}_0", lockedSlot = $"slot_{Velnar}_5", flares = player.Give("ability_flare_1");
        // Emptying the frigate's slot first means that the refusals for it below come from the
        // item and not from a slot already taken.
        Assert.True(SharedLogicCommand.EquipmentModule.UnEquipItem(player.ItemIn(frigateSlot)!, frigateSlot));
        Assert.True(SharedLogicCommand.EquipmentModule.EquipItem(flares, lockedSlot));

        (string Item, string Slot)[] wrongToFit =
        [
            (spare, TarrickGunSlot), (fitted, frigateSlot), (frigate, frigateSlot), (frigate, "slot_ship"),
            ("none", frigateSlot), (spare, "none"),
        ];
        (string Item, string Slot)[] wrongToTake =
            [(spare, TarrickGunSlot), (frigate, "slot_ship"), (flares, lockedSlot), ("none", "slot_ship")];

        // Unchanged passes on the result of the call, so each case is checked both for the refusal
        // and for a state left as it was.
        Assert.All(wrongToFit, wrong =>
            Assert.False(player.Unchanged(() => SharedLogicCommand.EquipmentModule.EquipItem(wrong.Item, wrong.Slot))));
        Assert.All(wrongToTake, wrong =>
            Assert.False(player.Unchanged(() => SharedLogicCommand.EquipmentModule.UnEquipItem(wrong.Item, wrong.Slot))));

        // The locked slot does not give its item up to UnEquipItem, but removing the item from the
        // inventory has to empty the slot too, or it would point to an item that is gone.
        player.Inventory.RemoveItem(flares);
        Assert.Null(player.ItemIn(lockedSlot));
    }

    [Fact]
    public void A_profile_survives_the_removal_of_items_and_slots_from_the_definitions()
    {
        using var player = new TestPlayer(defs => defs.Sell("pack", Alloy));
        player.Give(Velnar);
        string gun = player.ItemIn($"slot_{Velnar}_0")!, helicopter = player.ItemIn(VelnarHelicopterSlot)!;
        // Two kinds of damage are set up: the gun loses its definition, and the helicopter's slot
        // turns into one for drones, so its item no longer matches. Both must leave their slots at
        // the restart while their states stay in the inventory.
        player.Defs.InventoryItemDefs.RemoveAll(def => def.Id == Gun);
        player.Defs.EquipmentSlotDefDict[VelnarHelicopterSlot].SlotType = EquipmentSlotType.Drone;
        player.Defs.OnAfterDeserialize();

        player.Restart();

        var equipment = player.Get<EquipmentModule>();
        Assert.False(equipment.IsItemEquipped(gun) || equipment.IsItemEquipped(helicopter));
        Assert.True(player.Inventory.HasItemState(gun) && player.Inventory.HasItemState(helicopter));
        Assert.Equal(PurchaseResult.Success, SharedLogicCommand.ShopModule.PurchaseItem("pack"));
        // An item without a definition has no type to be exported under, so the export has to
        // leave it out instead of failing.
        Assert.DoesNotContain(player.Inventory.ExportItems(nameof(InventoryItemType.Weapon)), item => item.TemplateId == Gun);
    }

    [Fact]
    public void A_gun_removed_from_the_definitions_is_replaced_by_the_ship_s_own_and_a_removed_ship_by_another()
    {
        using var player = new TestPlayer(_ => { });
        player.Give(Velnar);
        player.Give("pawn_ship_cruiser_halvgard");
        player.Fit(player.Give(Tarrick), ShipEquipStrategy.ShipSlot);
        player.Fit(player.Give(BetterGun), TarrickGunSlot);

        // Only the gun goes here: the slot falls back to the ship's default gun, and Tarrick stays
        // the current ship.
        Lose(BetterGun);
        Assert.Equal(Gun, player.TemplateIn(TarrickGunSlot));
        Assert.Equal(Tarrick, player.TemplateIn(ShipEquipStrategy.ShipSlot));

        Lose(Tarrick);
        Assert.Equal("pawn_ship_cruiser_halvgard", player.TemplateIn(ShipEquipStrategy.ShipSlot));

        // With all three given ships undefined, the player receives one that was not given before,
        // so that the ship slot is not left empty.
        Lose("pawn_ship_cruiser_halvgard", Velnar);
        Assert.Equal("pawn_ship_cruiser_orsundar", player.TemplateIn(ShipEquipStrategy.ShipSlot));
        // The states of the three lost ships are kept, and the replacement makes four.
        Assert.Equal(4, player.Get<ShipModule>().ShipItems.Count());
        int hash = player.Logic.GetStateControlHash();
        // Repairing must settle at once: another restart with the same tables has to leave the
        // state's hash as it is.
        player.Restart();
        Assert.Equal(hash, player.Logic.GetStateControlHash());

        // The item, the slots that belong to it and its start ship entry go together, so no row is
        // left that refers to a missing ship. The restart is what triggers the repair.
        void Lose(params string[] templateIds)
        {
            player.Defs.InventoryItemDefs.RemoveAll(def => templateIds.Contains(def.Id));
            player.Defs.EquipmentSlotDefs.RemoveAll(slot => templateIds.Contains(slot.PawnId));
            player.Defs.StartShipDefs.RemoveAll(ship => templateIds.Contains(ship.Id));
            player.Defs.OnAfterDeserialize();
            player.Restart();
        }
    }

    [Fact]
    public void Owners_of_a_withdrawn_item_keep_it()
    {
        using var player = new TestPlayer(_ => { });
        player.Give(Velnar);
        player.Give(Tarrick);
        // A disabled definition is still in the tables, unlike a removed one, so the owner must be
        // able to take the item off and, above all, put it back on.
        player.Defs.InventoryItemDefs.FindAll(def => def.Id is Tarrick or Gun).ForEach(def => def.Enabled = false);
        player.Restart();

        foreach (string slot in (string[])[ShipEquipStrategy.ShipSlot, TarrickGunSlot])
        {
            string item = player.ItemIn(slot)!;
            Assert.True(SharedLogicCommand.EquipmentModule.UnEquipItem(item, slot));
            Assert.True(SharedLogicCommand.EquipmentModule.EquipItem(item, slot));
        }
    }
}
