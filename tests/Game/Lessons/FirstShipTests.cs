/*
 * Plays the choice of the first ship in a booted game and checks what the player sees, hears from
 * the shop and finally owns. A typical test waits for the screen, looks at a ship by the position
 * of her card, takes her by click, key or pad button, and then reads services, signals and the
 * words on screen. xUnit creates the class anew for each test, so each has its own game and no
 * choice carries over. The waits between presses matter, since some tests rely on a press coming
 * too soon to count.
 */
using Quill.Localization;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Progress.Players;
using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Cards;
using Zeph.FirstShip;
using Zeph.Profile.Inventory;
using Zeph.Profile.Tutorials;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.UI.Windows;

namespace Zeph.Tests.Lessons;

public sealed class FirstShipTests : IDisposable
{
    const string FirstBattle = "map_0_start_battle", Camouflage = "camo_dawn_split";
    /// <summary>
    /// Positions in the list of ship cards, counted from 0. The loops that run up to and including
    /// Kessivar therefore visit four cards.
    /// </summary>
    const int Velnar = 1, Orsundar = 2, Kessivar = 3;

    /// <summary>
    /// The FirstShip context opens the choice directly, without the lesson at sea that comes before
    /// it for a new player.
    /// </summary>
    readonly BootedGame _Game = new(new StartOptions(FirstContext.FirstShip), options: new AppOptions { FrameSeconds = 1 / 30.0 });

    ApplySelectedShipPanel Details => _Game.Get<ApplySelectedShipPanel>();
    bool ShowsHand => _Game.App.Stage.FindAll<GestureHint>().Exists(hand => hand.IsActive);

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void The_ships_are_under_way_in_the_order_of_their_cards_and_a_hand_helps_a_player_who_hesitates()
    {
        Assert.Equal(1, _Game.App.Clock.TimeScale);
        _Game.Wait(3);
        Assert.Equal("ShipChooseStep", _Game.Get<AnnouncementService>().CurrentHint);
        Assert.False(ShowsHand);

        _Game.Wait(20);
        // Exactly one of the two has to be true after the long wait: either the player is in the
        // experiment group, or the hand is shown.
        Assert.NotEqual(_Game.Get<ABTestingModule>().IsInExperimentGroup, ShowsHand);
        // Ships are keyed by the object name of their name widget, and the cards are looked up by
        // their own object name, so the two names have to agree.
        var seen = _Game.App.Stage.FindAll<ShipNameWorldWidget>().ToDictionary(name => name.Object.Name, name => name.Ship.Position);
        var fromLeft = _Game.Get<StartShipsListPanelService>().Cards
            .ConvertAll(card => Camera.Main!.WorldToViewport(seen[card.Object.Name]).X);
        // Viewport X grows from left to right, so a list equal to its own sorted copy means that
        // the cards stand in the order of the ships.
        Assert.Equal(fromLeft.Order(), fromLeft);
        Assert.All(fromLeft, x => Assert.InRange(x, 0.1f, 0.9f));
        _Game.Wait(1);
        // The positions in seen are one second old here, so the distance is also the speed: 1.5 to
        // 3 units a second.
        foreach (var name in _Game.App.Stage.FindAll<ShipNameWorldWidget>())
            Assert.InRange(Vector3.Distance(name.Ship.Position, seen[name.Object.Name]), 1.5f, 3);

        _Game.LookAtShip(Velnar);
        _Game.Tap(Key.Escape);
        Assert.False(ShowsHand);

        _Game.Tap(Key.Escape);
        Assert.Contains("Do you want to go ashore?", _Game.Words);
    }

    [Fact]
    public void Nothing_is_cut_off_on_any_ships_screen()
    {
        // The shapes differ as well as the sizes: about 1.78, 2.37 and 1.33 times as wide as high.
        foreach (var size in new Vector2[] { new(1280, 720), new(2560, 1080), new(1440, 1080) })
        {
            _Game.App.ScreenSize = size;
            for (int card = 0; card <= Kessivar; card++)
            {
                _Game.Wait();
                // The layout is checked twice per card, here with the list of ships in front and
                // below with the details of one ship.
                Findings.AssertNone(_Game.App.Interface.LayoutFaults());
                _Game.LookAtShip(card);
                Findings.AssertNone(_Game.App.Interface.LayoutFaults());
                _Game.Tap(Key.Escape);
            }
        }
    }

    [Fact]
    public void The_words_on_the_ships_fit_in_every_language()
    {
        List<string> faults = [];
        _Game.App.ScreenSize = new(1280, 720);
        for (int card = 0; card <= Kessivar; card++)
        {
            _Game.Wait();
            _Game.LookAtShip(card);
            foreach (var language in Enum.GetValues<Language>())
            {
                // The language changes while the details are open, so texts already on screen have
                // to follow. Faults are gathered instead of asserted at once, so one run reports
                // every card and language.
                LocalizationService.Current.CurrentLocale = LocalizationService.GetLanguageName(language);
                _Game.Wait(0.1f);
                faults.AddRange(_Game.App.Interface.LayoutFaults().Select(fault => $"card {card} in {language}: {fault}"));
            }

            _Game.Tap(Key.Escape);
        }

        Findings.AssertNone(faults);
    }

    [Fact]
    public void The_chosen_ship_wears_the_chosen_camouflage_and_going_back_takes_it_off()
    {
        var paints = _Game.Collect<EquipItemToSlotSignal>();
        _Game.Wait();
        _Game.LookAtShip(Orsundar);
        _Game.Click(CardOf(Camouflage));
        _Game.Tap(Key.Escape);
        // Choosing the paint sends its id, and going back sends null, in that order.
        Assert.Equal([Camouflage, null], paints.Select(paint => paint.ItemModelId));

        _Game.LookAtShip(Velnar);
        Assert.Contains("Two helicopters", _Game.Words);
        _Game.Click(CardOf(Camouflage));
        _Game.Click(Details.ToBattleButton, thenWait: 0);
        // Enter follows the click without a wait, so a second confirmation arrives right behind
        // the first. The count of one ship below shows that it adds none.
        _Game.Tap(Key.Enter);
        _Game.Settle();

        Assert.Equal(FirstBattle, _Game.Scene);
        Assert.Equal("pawn_ship_frigate_velnar", _Game.Get<ShipService>().CurrentShipTemplateId);
        Assert.Equal(1, _Game.Get<ShipService>().ShipsCount);
        Assert.True(_Game.Get<EquipmentService>().IsItemEquipped(Assert.Single(_Game.Get<InventoryService>().GetItemIds(Camouflage))));
    }

    [Fact]
    public void The_ship_that_costs_money_is_the_players_only_once_the_store_has_delivered()
    {
        _Game.Wait();
        _Game.LookAtShip(Kessivar);
        // Enter must not open the store for this ship; the buy button does that below.
        _Game.Tap(Key.Enter);
        Assert.Null(_Game.Window<TestStoreWindow>());

        // Going round twice checks that the warning closes with either key, and that the player
        // can try to buy again after a refusal.
        foreach (var key in (ReadOnlySpan<Key>)[Key.Escape, Key.Enter])
        {
            _Game.Click(Details.BuyButton);
            _Game.TellStore(TestStoreAnswer.Refuse);
            _Game.Wait(2);
            Assert.IsType<ForceWarningWindow>(_Game.Get<IWindowsService>().GetActiveWindow());
            _Game.Tap(key);
            Assert.Null(_Game.Get<IWindowsService>().GetActiveWindow());
        }

        Assert.Equal(0, _Game.Get<ShipService>().ShipsCount);

        _Game.Click(Details.BuyButton);
        _Game.TellStore(TestStoreAnswer.Deliver);
        _Game.RunUntil(() => _Game.Scene == FirstBattle);
        _Game.Settle();
        Assert.Equal("pawn_ship_destroyer_kessivar", _Game.Get<ShipService>().CurrentShipTemplateId);
        Assert.Null(_Game.Get<IWindowsService>().GetActiveWindow());
    }

    [Fact]
    public void A_gamepad_alone_can_choose()
    {
        _Game.Wait();
        // The pause of 0.7 s lets each press count. At 0.3 s, as in the test of endless pressing,
        // no ship is taken.
        foreach (var button in new[] { PadButton.ButtonSouth, PadButton.DpadRight, PadButton.ButtonSouth, PadButton.ButtonSouth })
            _Game.Tap(button, thenWait: 0.7f);
        _Game.Settle();
        Assert.Equal("pawn_ship_frigate_velnar", _Game.Get<ShipService>().CurrentShipTemplateId);
    }

    [Fact]
    public void The_keys_that_choose_the_paint_also_take_the_ship_but_not_with_the_same_press()
    {
        _Game.Wait();
        _Game.LookAtShip(Orsundar);
        var paint = CardOf(Camouflage).Object.Find<Button>(Scope.Descendants)!;
        // The limit of 20 keeps the test from hanging if Tab never reaches the paint.
        for (int presses = 0; presses < 20 && !paint.IsSelected; presses++)
            _Game.Tap(Key.Tab, thenWait: 0);
        _Game.Tap(Key.Enter, thenWait: 0.2f);
        _Game.Tap(Key.Enter, thenWait: 0.7f);
        // The first Enter has put on the paint and moved the selection to the battle button. The
        // second came 0.2 s later, too soon to take the ship.
        Assert.Equal((true, 0), (Details.ToBattleButton.IsSelected, _Game.Get<ShipService>().ShipsCount));

        _Game.Tap(Key.Enter);
        _Game.Settle();
        Assert.True(_Game.Get<EquipmentService>().IsItemEquipped(Assert.Single(_Game.Get<InventoryService>().GetItemIds(Camouflage))));
    }

    [Fact]
    public void Endless_pressing_takes_no_ship_for_good()
    {
        _Game.Wait();
        for (int press = 0; press < 8; press++)
            _Game.Tap(PadButton.ButtonSouth, thenWait: 0.3f);
        // Eight presses have opened the details but taken nothing. With the extra half second, the
        // next press comes 0.8 s after the last and is accepted.
        Assert.Equal((true, 0), (Details.IsShown, _Game.Get<ShipService>().ShipsCount));

        _Game.Wait(0.5f);
        _Game.Tap(PadButton.ButtonSouth);
        _Game.Settle();
        Assert.Equal(1, _Game.Get<ShipService>().ShipsCount);
    }

    /// <summary>
    /// Single throws if the open panel has no card of this paint or more than one, so a test cannot
    /// click the wrong card.
    /// </summary>
    ItemCardView CardOf(string camouflage) =>
        Details.CamosHost.Object.FindAll<ItemCardView>(Scope.Descendants).Single(card => card.TemplateId == camouflage);
}
