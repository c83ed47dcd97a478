using Quill.Signals;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using TamberLib.Trade.Shop;
using Vantor.Controls;
using Zeph.CameraControl;
using Zeph.Cards;
using Zeph.Contexts.Transitions;
using Zeph.Core;
using Zeph.Hangar;
using Zeph.Hangar.Widgets;
using Zeph.Hud.Results;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Physics;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Cameras;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.Shop;
using Zeph.Signals;

namespace Zeph.Tests.Hangar;

/// <summary>Fleet, shipyard, equipment, slot and merge, played by clicks and keys.</summary>
public sealed class ShipScreenTests : IDisposable
{
    const string Frigate = "pawn_ship_frigate_velnar", Submarine = "pawn_ship_submarine_undrelle", Silver = "currency_soft";
    const string GunSlot = $"slot_{Frigate}_0", HelicopterSlot = $"slot_{Frigate}_4", SpareGun = "weapon_cannon_m_ardwin";
    const int Plenty = 1_000_000;

    readonly BootedGame _Game = new BootedGame().CloseWindows();

    ShipService Ships => _Game.Get<ShipService>();
    ShipSlotsEquipmentService Slots => _Game.Get<ShipSlotsEquipmentService>();
    ChangeSlotPanel SlotPanel => _Game.Get<ChangeSlotPanel>();
    ICameraArm Arm => _Game.Get<CameraSwitchService>().CurrentActiveArm!;
    long Money => _Game.Owned(Silver);

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void The_switcher_goes_round_the_fleet_and_the_harbour_follows()
    {
        var switcher = _Game.Get<ChangeShipWidgetService>().Widget;
        Assert.False(switcher.RightButton.IsReachable);
        _Game.Give(Frigate);
        _Game.Give(Submarine);
        var fleet = Ships.GetShipIds();
        int start = fleet.IndexOf(Ships.CurrentShipId!);

        _Game.Click(switcher.RightButton);
        Assert.Equal(fleet[(start + 1) % 3], Ships.CurrentShipId);
        _Game.Tap(Key.Q);
        _Game.Tap(Key.Q);

        Assert.Equal(fleet[(start + 2) % 3], Ships.CurrentShipId);
        Assert.Equal(Ships.CurrentShipTemplateId, _Game.LookedAt);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ship_that_is_looked_at_in_the_fleet_sails_only_when_she_is_told_to(bool told)
    {
        string first = Ships.CurrentShipId!, frigate = _Game.Give(Frigate);
        Ships.EquipShip(first);
        OpenFleet();
        Assert.True(_Game.Get<ChooseShipMenuService>().TryGetShipCardView(frigate, out var card));

        _Game.Click(card);
        Assert.Equal(Frigate, _Game.LookedAt);
        if (told)
            _Game.Click("Sail this ship");
        _Game.Tap(Key.Escape);

        Assert.Equal(told ? frigate : first, Ships.CurrentShipId);
        Assert.Equal(Ships.CurrentShipTemplateId, _Game.LookedAt);
    }

    [Fact]
    public void A_ship_bought_in_the_shipyard_is_paid_once_and_joins_the_fleet()
    {
        _Game.Give(Silver, Plenty);
        long money = Money;
        var spent = _Game.Collect<SoftCurrencySignal>();
        OpenFleet();
        _Game.Click("add ship");
        Assert.True(_Game.Get<ShipShopMenuService>().TryGetShipCardView(Frigate, out var card));
        _Game.Click(card);
        Assert.True(_Game.World.Has<ShipAnchorData>(_Game.World.First<CameraTargetTag>()));

        Buy(_Game.Get<ShipShopPanel>().Buy);

        int price = ItemCatalogue.Shipped.Get<ShipItem>(Frigate).Price!.Count;
        Assert.Equal((money - price, -price), (Money, Assert.Single(spent).Value));
        Assert.IsType<ShipChooseUIState>(_Game.Screen);
        Assert.Equal(Frigate, _Game.ModelOf(_Game.Get<ChooseShipMenuService>().SelectedShipId!));
        Assert.False(_Game.World.Has<ShipAnchorData>(_Game.World.First<CameraTargetTag>()));
    }

    /// <summary>The player may buy ships of rank 4, and the daily gifts still give the last of them, the Alcyrane.</summary>
    [Theory]
    [InlineData("pawn_ship_carrier_caldreth", "pawn_ship_cruiser_halvgard")]
    [InlineData("pawn_ship_submarine_noctaline", "pawn_ship_carrier_aurevanne")]
    [InlineData("pawn_ship_submarine_khelmarrow", "pawn_ship_destroyer_ozmardin")]
    public void The_shipyard_opens_at_the_next_ship_that_the_player_may_buy_or_will_be_able_to(string own, string next)
    {
        _Game.Give("experience", 2_000);
        Ships.EquipShip(_Game.Give(own));
        OpenFleet();
        _Game.Click("add ship");
        Assert.Equal((next, next), (_Game.LookedAt, _Game.Get<ShipShopMenuService>().CurrentlySelectedShipModel));
    }

    [Fact]
    public void The_shipyard_skips_no_ship_because_the_player_s_own_has_better_weapons_than_she_was_sold_with()
    {
        const string Own = "pawn_ship_frigate_merrowane";
        _Game.Give("experience", 2_000);
        Ships.EquipShip(_Game.Give(Own));
        foreach (var (slot, weapon) in new[] { (0, "weapon_cannon_m_zarnet"), (1, "weapon_missile_m_astrave"), (2, "weapon_torpedo_m_lampren") })
            Assert.True(Slots.EquipItemToSlot($"slot_{Own}_{slot}", _Game.Give(weapon)));

        OpenFleet();
        _Game.Click("add ship");
        Assert.Equal("pawn_ship_destroyer_brontavel", _Game.LookedAt);
    }

    [Fact]
    public void The_fleet_leads_to_a_new_ship_until_the_player_has_them_all()
    {
        OpenFleet();
        var berth = _Game.Get<ShipChoosePanel>().AddShip;
        var lacking = ShipRoster.ByRank.Select(ship => ship.Id).Where(id => _Game.Owned(id) == 0).ToList();
        lacking.SkipLast(1).ToList().ForEach(id => _Game.Give(id));
        _Game.App.Step(2);
        Assert.True(berth.IsRunning);
        _Game.Give(lacking[^1]);
        _Game.App.Step(2);
        Assert.False(berth.IsRunning);
    }

    [Fact]
    public void The_page_of_a_ship_says_how_many_upgrade_points_she_has()
    {
        OpenSlot(GunSlot);
        Assert.DoesNotContain("Upgrade points", _Game.Words);
        _Game.Click(_Game.Get<ShipManagePanel>().ShipView);
        int capacity = _Game.Get<UpgradeItemsService>().UpgradeLevelCapacity(Ships.CurrentShipId!, Frigate, "");
        Assert.Contains("Upgrade points", _Game.Words);
        Assert.Contains($"0 / {capacity}", _Game.Words);
    }

    [Theory]
    [InlineData("Close")]
    [InlineData("Port")]
    [InlineData("Fit")]
    public void Another_gun_stands_on_the_ship_at_once_and_stays_only_if_it_is_confirmed(string leaveBy)
    {
        string spare = _Game.Give(SpareGun);
        OpenSlot(GunSlot);
        string own = Slots.GetEquippedItemId(GunSlot)!;
        Assert.Equal(_Game.ModelOf(own), _Game.LookedAt);
        _Game.Click("Replace");
        Assert.True(_Game.Get<ChangeSlotMenuService>().TryGetInventoryItemWidget(spare, out var card));
        var fitted = _Game.Collect<ItemEquippedOnShipSignal>();

        _Game.Click(card, thenWait: 0.1f);
        Assert.Equal(SpareGun, Assert.Single(_Game.WeaponsShown(slot: 0).Distinct()));
        Assert.Equal(own, Slots.GetEquippedItemId(GunSlot));
        _Game.Click(leaveBy);
        _Game.Wait(1.5f);

        string expected = leaveBy == "Fit" ? spare : own;
        Assert.Equal((expected, leaveBy == "Fit" ? 1 : 0), (Slots.GetEquippedItemId(GunSlot), fitted.Count));
        Assert.Equal(_Game.ModelOf(expected), Assert.Single(_Game.WeaponsShown(slot: 0).Distinct()));
        Assert.Equal(leaveBy == "Port" ? Frigate : _Game.ModelOf(expected), _Game.LookedAt);
        Assert.Equal(leaveBy == "Port" ? CameraMode.HomeMenu : CameraMode.WeaponMenu, Arm.ExtractKey().Mode);
    }

    [Fact]
    public void A_gun_bought_for_its_slot_and_a_camouflage_go_into_battle_and_the_gun_does_its_own_damage()
    {
        const string Camouflage = "camo_ice_shard";
        _Game.Give("experience", Plenty);
        _Game.Give(Silver, Plenty);
        OpenSlot(GunSlot);
        var yardGun = ItemCatalogue.Shipped.Get<WeaponItem>(_Game.LookedAt);
        _Game.Click("Replace");
        var (offer, gun) = SlotPanel.RecommendedItems.Views
            .Select(view => (view, ItemCatalogue.Shipped.Get<WeaponItem>(view.ItemId!)))
            .First(each => each.Item2.Stats.ProjectileDamage != yardGun.Stats.ProjectileDamage);

        _Game.Click(offer);
        Buy(SlotPanel.Buy);
        Assert.IsType<ShipManageUIState>(_Game.Screen);
        Slots.EquipItemToSlot($"slot_{Frigate}_camo", _Game.Give(Camouflage));
        _Game.Click(_Game.Get<ShipManagePanel>().FleetButton);
        var card = _Game.Get<ShipChoosePanel>().CardOf(_Game.Get<InventoryService>().GetFirstOrDefaultItemId(Frigate));
        Assert.Contains(Camouflage, card!.SetupData.Delivery!);
        _Game.Click("Port");
        _Game.Click(_Game.Get<MainPanel>().PlayButton);
        _Game.Settle();

        Assert.Equal(gun.Stats.ProjectileDamage, _Game.DamageOfOneShell(out var ship), tolerance: 0.5f);
        Assert.Equal(ItemCatalogue.Shipped.Get<CamouflageItem>(Camouflage).Paint, _Game.PaintOf(ship));
        Assert.Equal(Camouflage, _Game.Get<BattleResultDataService>().GetPlayerData().Camouflage?.Id);
    }

    [Fact]
    public void The_offer_of_a_camouflage_that_another_ship_wears_names_that_ship()
    {
        const string Camouflage = "camo_ember_line";
        _Game.Give("pawn_ship_cruiser_halvgard");
        Slots.EquipItemToSlot("slot_pawn_ship_cruiser_halvgard_camo", _Game.Give(Camouflage));
        OpenSlot($"slot_{Frigate}_camo");
        _Game.Click("Choose");
        Assert.False(SlotPanel.AboardNote.IsRunning);

        _Game.Click(SlotPanel.RecommendedItems.Views.Find(view => view.ItemId == Camouflage)!);
        Assert.True(SlotPanel.AboardNote.IsRunning);
        Assert.Equal("Yours is aboard the Halvgard", SlotPanel.AboardNote.Value);
    }

    [Theory]
    [InlineData(GunSlot, "weapon_cannon_m_tolvar", SpareGun, true)]
    [InlineData(GunSlot, SpareGun, "weapon_cannon_m_hesker", true)]
    [InlineData(GunSlot, SpareGun, SpareGun, false)]
    [InlineData(HelicopterSlot, "pawn_helicopter_dranet_1", "pawn_helicopter_oskelle_1", true)]
    [InlineData(HelicopterSlot, "pawn_helicopter_oskelle_1", "pawn_helicopter_dranet_1", false)]
    public void What_is_bought_in_the_armoury_for_a_slot_is_fitted_there_unless_it_is_a_spare(
        string slot, string fitted, string bought, bool replaces)
    {
        _Game.Give("experience", Plenty);
        _Game.Give(Silver, Plenty);
        OpenSlot(slot);
        Slots.EquipItemToSlot(slot, _Game.Give(fitted));
        string before = Slots.GetEquippedItemId(slot)!;
        _Game.Click("Replace");
        _Game.Click(SlotPanel.ToShopButton);

        Assert.Equal(PurchaseResult.Success, _Game.Get<ShopService>().PurchaseItem(bought));
        _Game.CloseWindows();

        Assert.IsType<ChangeSlotUIState>(_Game.Screen);
        string after = Slots.GetEquippedItemId(slot)!;
        Assert.Equal((replaces ? bought : fitted, replaces), (_Game.ModelOf(after), after != before));
        Assert.EndsWith(_Game.ModelOf(after).Replace("_1", ""), _Game.LookedAt);
        _Game.Tap(Key.Escape);
        Assert.IsType<ShipManageUIState>(_Game.Screen);
    }

    [Fact]
    public void Whoever_fetches_silver_for_a_slot_finds_the_choice_again_and_has_the_purchase_fitted()
    {
        OpenSlot(GunSlot);
        _Game.Click("Replace");
        string wanted = SlotPanel.RecommendedItems.Views[^1].ItemId!;
        _Game.Click(SlotPanel.RecommendedItems.Views[^1]);
        FetchSilver();
        Assert.Equal((wanted, false), _Game.Get<ChangeSlotMenuService>().NewItemIdData);

        _Game.Click(SlotPanel.ToShopButton);
        FetchSilver();
        _Game.Get<SignalBus>().FireSignal(new ItemBoughtSignal("money_that_arrives_late"));
        Assert.Equal(EquipmentSlotType.Turret, _Game.Get<ItemShopService>().Filter);
        Assert.Equal(PurchaseResult.Success, _Game.Get<ShopService>().PurchaseItem(SpareGun));
        _Game.CloseWindows();
        Assert.IsType<ChangeSlotUIState>(_Game.Screen);
        Assert.Equal(SpareGun, _Game.ModelOf(Slots.GetEquippedItemId(GunSlot)!));

        void FetchSilver()
        {
            _Game.Get<MenuNavigationService>().OpenShop();
            _Game.Give("experience", Plenty);
            _Game.Give(Silver, Plenty);
            _Game.Tap(Key.Escape);
        }
    }

    [Fact]
    public void A_slot_opens_at_what_is_fitted_however_many_weaker_spares_there_are()
    {
        OpenSlot(GunSlot);
        Slots.EquipItemToSlot(GunSlot, _Game.Give(SpareGun));
        for (int spare = 0; spare < 12; spare++)
            _Game.Give("weapon_cannon_m_tolvar");
        _Game.Click("Replace");

        var fitted = SlotPanel.InventoryItems.Views.Find(view => view.Selected)!;
        Assert.Equal(Slots.GetEquippedItemId(GunSlot), fitted.ItemId);
        Assert.True(SlotPanel.ItemsScroll.Viewport.WorldRect.Contains(fitted.RectTransform.WorldRect.Center));
    }

    [Fact]
    public void A_recommendation_for_higher_levels_wears_the_lock_that_it_has_in_the_armoury()
    {
        OpenSlot(GunSlot);
        _Game.Click("Replace");
        var offers = SlotPanel.RecommendedItems.Views;
        Assert.Contains(offers, offer => offer.Card.Mark == CardMark.Locked);
        Assert.All(offers, offer => Assert.Equal(
            _Game.Get<ShopService>().CheckAvailability(offer.ItemId!, out _), offer.Card.Mark == CardMark.None));
    }

    [Fact]
    public void The_armoury_is_offered_for_a_slot_only_when_it_sells_something_for_it()
    {
        var sold = _Game.Get<ItemShopService>().Groups.Select(group => group.SlotType).ToHashSet();
        string cruiser = _Game.Give("pawn_ship_cruiser_halvgard");
        foreach (var (slot, _) in Slots.GetPawnStateByItemId(cruiser))
        {
            _Game.Get<ShipManageService>().SetShipItem(cruiser, slot.Id);
            _Game.Open<ShipManageUIState>();
            _Game.Open<ChangeSlotUIState>();

            Assert.Equal((slot.SlotType, sold.Contains(slot.SlotType)), (slot.SlotType, SlotPanel.ToShopButton.Object.Active));
        }
    }

    [Fact]
    public void A_merge_is_paid_only_when_it_is_allowed_and_leaves_the_next_tier_in_the_slot()
    {
        _Game.Give(Silver, Plenty);
        OpenSlot(HelicopterSlot);
        var merges = _Game.Get<ItemMergeModule>();
        var panel = _Game.Get<MergePanel>();
        string main = Slots.GetEquippedItemId(HelicopterSlot)!, model = _Game.ModelOf(main);
        string dearSpare = _Game.Give("pawn_helicopter_brakkan_1"), spare = _Game.Give(model);
        long money = Money;

        _Game.OpenMerge(main);
        Assert.Equal([spare, dearSpare], panel.Candidates.Views.Select(view => view.ItemId));
        _Game.MergeWithSpare();
        Assert.Equal((money, main), (Money, Slots.GetEquippedItemId(HelicopterSlot)));

        _Game.Tap(Key.Escape);
        _Game.RaiseToHighestLevel(main);
        money = Money;
        _Game.Get<ShipManageService>().SelectSlot(HelicopterSlot);
        _Game.Click(_Game.Get<ShipManagePanel>().ItemInfoWidget.MergeButton!);
        _Game.Click(panel.Candidates.Views[0]);
        _Game.Click(panel.ActiveMergeButton, thenWait: 0);
        _Game.Tap(Key.Escape, thenWait: 1);
        Assert.IsType<MergeUIState>(_Game.Screen);
        _Game.CloseWindows();

        Assert.IsType<ShipManageUIState>(_Game.Screen);
        Assert.Equal(merges.MergeMap[model], _Game.ModelOf(Slots.GetEquippedItemId(HelicopterSlot)!));
        Assert.Equal(money - _Game.Get<ShopService>().GetDescriptor("merge_1").PriceDescriptor.Price, Money);
        Assert.Empty(_Game.Get<InventoryService>().GetItemIds(model));

        _Game.OpenMerge(Slots.GetEquippedItemId(HelicopterSlot)!);
        Assert.Contains("merge two", panel.NoItemAdvice.Value);
    }

    [Fact]
    public void A_drag_turns_the_camera_round_the_ship_and_the_wheel_brings_it_closer()
    {
        var camera = _Game.Get<MainCamera>().Transform;
        var ship = _Game.Get<ICameraTargetFinder>().Find()!;
        var input = _Game.App.Input;
        var sea = _Game.App.ScreenSize / 2;
        float heading = camera.Forward.Heading(), distance = Vector3.Distance(camera.Position, ship.Position);

        input.MoveMouse(sea);
        input[MouseButton.Left].Press();
        _Game.App.Step(2);
        input.MoveMouse(sea + new Vector2(200, 0));
        _Game.App.Step(2);
        input[MouseButton.Left].Release();
        input.TurnWheel(2);
        _Game.Wait(1);

        Assert.InRange(Maths.DeltaAngle(heading, camera.Forward.Heading()), 15, 90);
        Assert.InRange(Vector3.Distance(camera.Position, ship.Position), 0.3f * distance, 0.9f * distance);
    }

    [Fact]
    public void The_right_stick_turns_the_camera_and_a_trigger_brings_it_closer()
    {
        var camera = _Game.Get<MainCamera>().Transform;
        var ship = _Game.Get<ICameraTargetFinder>().Find()!;
        float heading = camera.Forward.Heading(), distance = Vector3.Distance(camera.Position, ship.Position);

        _Game.App.Input.RightStick.Report(Vector2.UnitX);
        _Game.App.Input[PadButton.RightTrigger].Press();
        _Game.Wait(0.5f);

        Assert.InRange(Maths.DeltaAngle(heading, camera.Forward.Heading()), 15, 120);
        Assert.InRange(Vector3.Distance(camera.Position, ship.Position), 0.3f * distance, 0.9f * distance);
    }

    [Fact]
    public void All_slots_of_the_best_armed_ship_are_in_sight()
    {
        _Game.Get<ShipManageService>().SetShipItem(_Game.Give("pawn_ship_frigate_perrenax"), slotId: null);
        _Game.Open<ShipManageUIState>();

        var row = _Game.Get<ShipInfoPanel>().ShipEquipmentsWidget;
        Assert.Equal(9, row.SlotViews.Count());
        Assert.All(row.SlotViews, slot => Assert.True(slot.RectTransform.WorldRect.Max.X <= row.RectTransform.WorldRect.Max.X));
    }

    [Fact]
    public void A_slot_has_the_same_name_whatever_it_holds_in_the_shipyard_as_in_the_fleet()
    {
        _Game.Give(Frigate);
        OpenFleet();
        var names = Captions(owned: false);
        Assert.Contains("Air defence", names);
        Assert.Equal(names, Captions(owned: true));

        var flak = Slots.GetPawnStateByModelId(Frigate, true).First(entry => entry.Slot.SlotType == EquipmentSlotType.AntiAir).Slot;
        Assert.True(Slots.EquipItemToSlot(flak.Id, _Game.Give("weapon_aa_m_skarl")));
        _Game.App.Step();
        Assert.Equal(names, Captions(owned: true));

        List<string> Captions(bool owned)
        {
            var row = _Game.Get<ShipInfoPanel>().ShipEquipmentsWidget;
            row.Setup(Frigate, tryShowItem: owned, select: null);
            return [.. row.SlotViews.Select(slot => slot.Caption)];
        }
    }

    [Theory]
    [InlineData(7.4f, "0.98 0.995 1.5 1.61 2", "0.995 1.5")]
    [InlineData(7.4f, "0.5 1.7 2.5 2.7", "1.7 2.5")]
    [InlineData(7.4f, "0.5 3 2.7", "3")]
    [InlineData(8f, "0.995 1 1.2 2", "0.995 1 1.2")]
    [InlineData(7.9999995f, "0.995 1 1.2 2.1", "0.995 1 1.2")]
    [InlineData(8f, "0.5", "")]
    public void Recommendations_stop_short_of_the_ships_next_rank_unless_nothing_does(float shipRank, string ranks, string picked)
    {
        var models = ranks.Split(' ').Select(rank => (rank, float.Parse(rank, System.Globalization.CultureInfo.InvariantCulture)));
        Assert.Equal(picked, string.Join(' ', DefaultChangeSlotStrategy.Pick([.. models], shipRank, fittedRank: 1)));
    }

    [Fact]
    public void No_gun_against_aircraft_is_recommended_in_place_of_one_against_missiles()
    {
        OpenSlot($"slot_{Frigate}_3");
        _Game.Click("Replace");
        var offers = SlotPanel.RecommendedItems.Views.Select(offer => ItemCatalogue.Shipped.Get<WeaponItem>(offer.ItemId!));
        Assert.Equal([FocusTargetType.Projectile], offers.Select(gun => gun.Stats.FocusTargetType).Distinct());
    }

    void OpenFleet() => _Game.Click("Fleet");

    void OpenSlot(string slotId)
    {
        Ships.EquipShip(_Game.Give(Frigate));
        OpenFleet();
        _Game.Click(_Game.Get<ShipInfoPanel>().ShipEquipmentsWidget.GetSlotById(slotId)!.Card);
        Assert.IsType<ShipManageUIState>(_Game.Screen);
    }

    void Buy(BuyControls controls)
    {
        _Game.Click(controls.Button);
        _Game.Tap(Key.Enter);
        _Game.CloseWindows();
    }
}
