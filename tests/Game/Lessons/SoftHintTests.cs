/*
 * Checks the pointer that leads a player through the port towards the current challenge: which
 * element it targets, when it sends the player to battle instead, and when it shows nothing. Tests
 * bring a seasoned profile into a chosen state, start a soft tutorial by challenge type and
 * parameter, and compare its target with the play button or follow it. Pointed reads the target
 * from the service and Hands counts what is really drawn on the stage. Follow joins the two,
 * clicking target after target until the test's goal is met.
 */
using TamberLib.Progress.Challenges;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Hangar;
using Zeph.Localization;
using Zeph.Pass;
using Zeph.Profile.Inventory;
using Zeph.Profile.Tutorials;
using Zeph.Shell.Port;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Tests.Pass;
using Zeph.Tutorials.Soft;

namespace Zeph.Tests.Lessons;

public sealed class SoftHintTests
{
    /// <summary>
    /// Must be a constant, because InlineData below takes it as an argument.
    /// </summary>
    const string Missile = "weapon_missile_m_velkar";

    /// <summary>
    /// Goods are handed out between the stretches so that only the clicks remain to be done, and
    /// Follow does nothing but what the pointer shows.
    /// </summary>
    [Fact]
    public void A_player_who_only_follows_the_pointer_claims_buys_fits_and_upgrades_their_way_through_two_stages()
    {
        using var game = Seasoned.Start().CloseWindows();
        Assert.Same(game.Get<MainPanel>().PlayButton, Pointed(game));
        Array.ForEach(["quest_0_0", "quest_0_1", "quest_0_2"], game.Complete);
        FollowToBattle(game);
        Assert.Equal(3, game.Path.GetChallengeStageProgress("group_start_to_t2ship"));

        game.Give("experience", 5_000);
        game.Give("currency_upgrade", 5_000);
        game.Give(Shopping.Silver, 90_000);
        Follow(game, until: () => game.Screen is ShipsUIState);
        // The shop is deliberately left on the wrong ship, so the pointer has to lead away from
        // the current selection instead of just to the buy button.
        game.Get<ShipShopMenuService>().SelectShipModel("pawn_ship_submarine_undrelle", addToHistory: false); // She carries no missiles.
        Follow(game, until: () => game.Path.GetActiveStage() == "group_arm_the_ship");
        // The submarine would not raise this number, so two carriers mean that the player was led
        // to a ship fit for the next stage.
        Assert.Equal(2, game.Get<ShipSlotsEquipmentService>().OwnCarriersOf(Missile).Count);

        long missiles = game.Owned(Missile);
        game.Give(Shopping.Silver, 500_000);
        Follow(game, until: () => game.Path.GetActiveStage() == "group_daily_orders");
        // Exactly one more: the pointer must not lead to a second purchase when there is silver to
        // spare.
        Assert.Equal(missiles + 1, game.Owned(Missile));
    }

    [Fact]
    public void The_pointer_leads_to_the_right_ship_to_the_claims_of_the_pass_and_to_both_roulettes()
    {
        using var game = Seasoned.Start(stages: 4);
        game.Give("pawn_ship_destroyer_kessivar");
        Reach(ChallengeType.FinishBattleValueMore, "2", null, () => game.Get<ShipService>().CurrentShipTemplateId.EndsWith("kessivar"));
        // The second daily challenge is completed first, because only then is there a claim to be
        // led to; the goal is the claim itself.
        Reach(ChallengeType.GetRewardChallengeBattlePass, "", () => game.Complete(game.Pass.CurrentDailyChallenges[1].Id),
            () => game.Pass.CurrentDailyChallenges[1].RewardClaimed);
        Reach(ChallengeType.GetRewardBattlePass, "", () => game.ReachLevel(3), () => game.Pass.ClaimableRewards.Count == 0);

        var spins = game.Collect<RotateRouletteSignal>();
        Reach(ChallengeType.RotateRoulette, "Normal", () => game.Give("roulette_key_normal", 10), () => spins.Count > 0);
        // Follow tests its goal before the first click, so a spin left in the list would end the
        // next case without any step taken.
        spins.Clear();
        Reach(ChallengeType.RotateRoulette, "Normal", () => game.Give("roulette_key_normal", 3), () => spins.Count > 0);
        spins.Clear();
        Reach(ChallengeType.RotateRoulette, "Premium", () => game.Give("roulette_key_premium"), () => spins.Count > 0);

        // Brings the game back to the port before each case, so that the way starts from the same
        // screen. The goods are granted before the tutorial starts, and null means that the case
        // needs none.
        void Reach(ChallengeType type, string parameter, Action? bringInReach, Func<bool> isReached)
        {
            game.Wait(1);
            game.CloseWindows();
            game.Open<PortUIState>();
            bringInReach?.Invoke();
            game.Get<SoftTutorialService>().StartTutorial(type, parameter);
            Follow(game, isReached);
        }
    }

    [Fact]
    public void From_a_ship_without_missiles_the_pointer_leads_to_one_that_can_carry_and_upgrade_them()
    {
        using var game = Seasoned.Start(stages: 4);
        game.Give("currency_upgrade", 5_000);
        game.Give(Missile);
        game.Give("pawn_ship_wingship_alcyrane"); // She has another one aboard.
        game.Give("pawn_ship_submarine_undrelle");
        var ships = game.Get<ShipService>();
        // The profile names ships by template, but equipping needs the id of the owned one, so a
        // failed lookup or a refused change stops the test here.
        Assert.True(ships.TryGetShipId("pawn_ship_submarine_undrelle", out string submarine) && ships.EquipShip(submarine));

        game.Get<ShipManageService>().SetShipItem(submarine, slotId: null);
        game.Open<ShipManageUIState>();
        game.Get<SoftTutorialService>().StartTutorial(ChallengeType.EquipItem, Missile);
        game.Wait();
        // The ship on the screen cannot carry the missile, so the first target must be the way to
        // the fleet and not a slot.
        Assert.Same(game.Get<ShipManagePanel>().FleetButton, Pointed(game));
        // The goal covers the loose missile and the one aboard the other ship. It cannot hold for
        // an empty list, since a missile was given above.
        Follow(game, () => game.Get<InventoryService>().GetItemIds(Missile).All(game.Get<ShipSlotsEquipmentService>().IsEquipped));

        game.Open<PortUIState>();
        game.Open<ShipManageUIState>();
        var upgrades = game.Collect<SuccessUpgradeSignal>();
        game.Get<SoftTutorialService>().StartTutorial(ChallengeType.SuccessUpgradeProjectileDamage, Missile);
        game.Wait();
        Assert.NotNull(Pointed(game));
        Follow(game, () => upgrades.Count > 0);
        // The upgrade is made by way of another ship, but the ship chosen for battle must remain
        // the submarine.
        Assert.Equal(submarine, ships.CurrentShipId);
    }

    [Fact]
    public void A_hint_whose_card_is_missing_points_at_nothing_on_that_screen_and_the_game_goes_on()
    {
        using var game = Seasoned.Start(stages: 4);
        game.Give(Shopping.Silver, 90_000);
        // The torpedo is owned, unlike no_such_item, so its cases cover an item that exists but
        // has no card on the screen opened.
        game.Give("weapon_torpedo_m_eelis");
        (ChallengeType Type, string Parameter, Action Open)[] cases =
        [
            (ChallengeType.FinishBattleValueMore, "7", game.Open<ShipChooseUIState>),
            (ChallengeType.BuyItem, "no_such_item", game.Open<ItemShopUIState>),
            (ChallengeType.BuyRankShip, "7", game.Open<ShipsUIState>),
            (ChallengeType.EquipItem, "weapon_torpedo_m_eelis", game.Open<ShipChooseUIState>),
            (ChallengeType.EquipItem, "weapon_torpedo_m_eelis", game.Open<ChangeSlotUIState>),
            (ChallengeType.EquipItem, "no_such_item", game.Open<ShipManageUIState>),
            (ChallengeType.SuccessUpgradeProjectileDamage, Missile, game.Open<ShipManageUIState>),
            (ChallengeType.GetRewardChallengeBattlePass, "", game.Open<RookiePathUIState>),
            (ChallengeType.GetRewardBattlePass, "", game.Open<RookiePathUIState>),
            (ChallengeType.RotateRoulette, "Normal", game.Open<ShopUIState>),
            (ChallengeType.RotateRoulette, "", game.Open<ShopUIState>),
            (ChallengeType.SpendCurrency, "", game.Open<ItemShopUIState>),
            (ChallengeType.ApplyDamage, "", game.Open<ShopUIState>),
        ];
        // Each case must first point at something in port, which proves that the tutorial is
        // running, and then at nothing on the opened screen. Both the target and the drawn hands
        // are checked, because a hand could outlive its target.
        foreach (var (type, parameter, open) in cases)
        {
            game.Get<SoftTutorialService>().StartTutorial(type, parameter);
            game.Open<PortUIState>();
            Assert.True(Pointed(game) is not null, $"{type} points at nothing in port");
            open();
            Assert.True(Pointed(game) is null && Hands(game) == 0, $"{type} points at {Pointed(game)}");
        }

        game.Get<SoftTutorialService>().StartClaimRookieRewardTutorial();
        game.Open<RookiePathUIState>();
        Assert.Equal(0, Hands(game));
    }

    /// <summary>
    /// Experience is given at the start and only silver changes between the two checks, so the
    /// price alone keeps the pointer on the play button.
    /// </summary>
    [Fact]
    public void The_pointer_shows_the_way_to_a_ship_only_once_one_of_that_rank_can_be_paid()
    {
        using var game = Seasoned.Start(stages: 4);
        game.Give("experience", 50_000);
        game.Give(Shopping.Silver, 100_000);
        game.Get<SoftTutorialService>().StartTutorial(ChallengeType.BuyRankShip, "5");
        game.Wait(1);
        Assert.Same(game.Get<MainPanel>().PlayButton, Pointed(game));
        game.Give(Shopping.Silver, 1_000_000);
        game.Wait(1);
        Assert.NotSame(game.Get<MainPanel>().PlayButton, Pointed(game));
    }

    [Fact]
    public void The_pointer_leads_nobody_to_buy_the_ship_that_the_holiday_gives()
    {
        using var game = Seasoned.Start(new DateTime(2027, 12, 24, 12, 0, 0, DateTimeKind.Utc), stages: 4);
        game.Give("experience", 50_000);
        int price = game.Get<ShopService>().GetPurchaseDef("pawn_ship_frigate_sorvennar")!.ShopDef.PriceItemCount;
        // Tops the purse up to exactly the price: with 300 owned and a price of 1000 it gives 700.
        // The ship could be paid, yet the pointer must stay on battle while the holiday lasts.
        game.Give(Shopping.Silver, price - (int)game.Owned(Shopping.Silver));
        game.Get<SoftTutorialService>().StartTutorial(ChallengeType.BuyRankShip, "5");
        game.Wait(1);
        Assert.Same(game.Get<MainPanel>().PlayButton, Pointed(game));

        game.SetDate(new DateTime(2028, 1, 6, 12, 0, 0, DateTimeKind.Utc));
        // The price was already covered, as an exact sum is enough to buy, so it is the new date
        // that changes the target and not this coin.
        game.CloseWindows().Give(Shopping.Silver, 1);
        game.Wait(1);
        Assert.NotSame(game.Get<MainPanel>().PlayButton, Pointed(game));
    }

    /// <summary>
    /// The reverse of the rank test: silver is there from the start and experience is what is
    /// missing.
    /// </summary>
    [Fact]
    public void The_pointer_shows_the_way_to_an_item_only_once_the_armoury_sells_it_to_the_player()
    {
        using var game = Seasoned.Start().CloseWindows();
        game.Give(Shopping.Silver, 100_000);
        game.Get<SoftTutorialService>().StartTutorial(ChallengeType.BuyItem, Missile);
        game.Wait(1);
        Assert.Same(game.Get<MainPanel>().PlayButton, Pointed(game));
        game.Give("experience", 5_000);
        game.Wait(1);
        Assert.NotSame(game.Get<MainPanel>().PlayButton, Pointed(game));
    }

    /// <summary>
    /// The last argument must be the cheapest purchase that satisfies the challenge, or the pointer
    /// would turn to the shop before the sum is reached.
    /// </summary>
    [Theory]
    [InlineData(ChallengeType.BuyItem, Missile, Missile)]
    [InlineData(ChallengeType.BuyRankShip, "2", "pawn_ship_hovercraft_skimmard")]
    public void The_pointer_leads_to_an_item_that_the_player_can_just_afford(ChallengeType type, string parameter, string cheapest)
    {
        using var game = Seasoned.Start(stages: 4);
        game.Give("experience", 5_000);
        // Finds the exact border: at a price of 500 with 120 owned, 380 are missing. The first
        // gift of 379 leaves the purse at 499, and the single coin later makes it 500.
        int missing = game.Get<ShopService>().GetPurchaseDef(cheapest)!.ShopDef.PriceItemCount - (int)game.Owned(Shopping.Silver);
        game.Give(Shopping.Silver, missing - 1);
        game.Get<SoftTutorialService>().StartTutorial(type, parameter);
        game.Wait(1);
        Assert.Same(game.Get<MainPanel>().PlayButton, Pointed(game));

        game.Give(Shopping.Silver, 1);
        game.Wait(1);
        Assert.NotSame(game.Get<MainPanel>().PlayButton, Pointed(game));
    }

    [Fact]
    public void The_pointer_stays_on_what_a_list_shows_of_a_card()
    {
        using var game = new BootedGame();
        var list = Ui.Screen("List").Scroll().Sized(300, 200);
        var cards = list.Content.AsColumn();
        var card = cards.Box("card").Sized(0, 120);
        // Makes the content 520 high in a view of 200, so that there is room to scroll by 50. That
        // hides the top of the card and leaves about 70 of its 120 in view.
        cards.Box("rest").Sized(0, 400);
        game.App.Step();
        list.Offset = new Vector2(0, 50);
        game.App.Step();

        var tip = game.Get<GestureHintManager>().PlaceOn(card, Constants.Gestures.HandClickHint).AsVector2();
        // Guards the test itself: if the card were not cut off by the list, the next check would
        // prove nothing.
        Assert.True(card.WorldRect.Max.Y > list.Viewport.WorldRect.Max.Y);
        Assert.True(card.WorldRect.Intersect(list.Viewport.WorldRect).Contains(tip));
    }

    /// <summary>
    /// Null without a running tutorial, without an active step, or when the step has no target on
    /// this screen.
    /// </summary>
    static IElement? Pointed(BootedGame game) => game.Get<SoftTutorialService>().ActiveSoftTutorial?.ActiveStep?.Target;

    static int Hands(BootedGame game) => game.App.Stage.FindAll<GestureHint>().Count(hand => hand.IsActive);

    /// <summary>
    /// Follow takes the play button for a failure, but tests the goal first, so here the same
    /// button ends the walk in success.
    /// </summary>
    static void FollowToBattle(BootedGame game) => Follow(game, () => Pointed(game) == game.Get<MainPanel>().PlayButton);

    /// <summary>Clicks where the one hand is. Without a hand it steps back, as a player would.</summary>
    static void Follow(BootedGame game, Func<bool> until)
    {
        List<string> road = [];
        game.Wait();
        while (!until())
        {
            var step = game.Get<SoftTutorialService>().ActiveSoftTutorial?.ActiveStep;
            road.Add(step?.GetType().Name ?? $"back from {game.Screen?.GetType().Name}");
            // Stops a walk that runs in circles at its seventieth entry, and one that is sent to
            // battle before the goal is met. The message lists the steps taken, which shows where
            // the way went wrong.
            Assert.True(road.Count < 70 && Pointed(game) != game.Get<MainPanel>().PlayButton, string.Join('\n', road));
            // The target may be known before its hand is drawn, so the hand gets up to one second.
            // If it does not come, Escape goes back a screen, as when there is no target.
            if (Pointed(game) is { } target && game.App.RunUntil(() => Hands(game) > 0, limitSeconds: 1))
            {
                Assert.Equal(1, Hands(game));
                game.Click(target);
            }
            else
            {
                game.Tap(Key.Escape);
            }

            // Lets the click or the step back take effect before the goal is tested again.
            game.Wait();
        }
    }
}
