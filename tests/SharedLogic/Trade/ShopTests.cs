/*
 * Checks buying in its various forms: the regular shop, real-money packs, the daily shop with its
 * rotations, free packs and promo codes. A typical test gives a TestPlayer some currency, runs a
 * static command, and compares the result code with what the player then holds. Refusals run
 * inside Unchanged, since a refused purchase must leave the profile as it was. The shops renew
 * only when their rotate commands are called, so the tests first move the clock and then call
 * them.
 */
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Players;
using TamberLib.Remote.Chat;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.Tables;
using TamberLib.Trade.Promo;
using TamberLib.Trade.Shop;
using static TamberLib.Trade.Captain;

namespace TamberLib.Trade;

public sealed class ShopTests : IDisposable
{
    readonly TestPlayer _Player = new();

    RotatableShopModule Daily => _Player.Get<RotatableShopModule>();

    public void Dispose() => _Player.Dispose();

    /// <summary>
    /// The refusals differ in kind: an id that does not exist, a pack sold for real money, a ship
    /// that the player already has, and one that 100,000 silver cannot pay for.
    /// </summary>
    [Theory]
    [InlineData("none", PurchaseResult.Error)]
    [InlineData("gold_1", PurchaseResult.Error)]
    [InlineData(Tarrick, PurchaseResult.Error)]
    [InlineData("pawn_ship_carrier_empyrant", PurchaseResult.NotEnoughCurrency)]
    public void A_refused_purchase_costs_nothing(string shopId, PurchaseResult result)
    {
        _Player.Give(Tarrick);
        _Player.Give(Silver, 100_000);

        Assert.Equal(result, _Player.Unchanged(() => Buy(shopId)));
    }

    [Fact]
    public void The_last_coin_buys_and_a_fee_gives_nothing()
    {
        // Gives exactly the difference between the price and what the player starts with, so the
        // purchase must succeed at equality and end at zero.
        _Player.Give(Silver, (int)(_Player.Defs.ShopItemDefDict["merge_1"].PriceItemCount - _Player.Count(Silver)));

        Assert.Equal(PurchaseResult.Success, Buy("merge_1"));
        Assert.Equal(0, _Player.Count(Silver));
    }

    [Fact]
    public void Real_money_goods_are_delivered_and_reported_and_the_first_purchase_s_twin_gives_double()
    {
        List<string> reported = [];
        _Player.Get<IAPShopModule>().IAPBought += (shopId, _) => reported.Add(shopId);
        var web = _Player.Get<UKassaModule>();
        // Both modules report into one list, so its order and length show that each delivery was
        // reported once and the failed one not at all.
        web.IAPBought += (shopId, _) => reported.Add(shopId);
        long gold = _Player.Count(Gold);

        SharedLogicCommand.IAPShopModule.PurchaseIAP(
            "gold_1_x2", "zeph.gold_1", VantorPurchaseReceipt.FromString("""{ "store": "fake" }"""));
        Assert.Equal(PurchaseResult.Error, SharedLogicCommand.IAPShopModule.PurchaseIAP("none", "zeph.gold_1", null));
        SharedLogicCommand.UKassaModule.CreateUKassaPayment(new UKassaPayment { PaymentId = "p1" });
        // A payment is removed only by its own id, so p1 must still be active after this call. The
        // purchase that names p1 clears it.
        SharedLogicCommand.UKassaModule.RemoveUKassaPayment("p0");
        Assert.NotNull(web.ActivePayment);
        SharedLogicCommand.UKassaModule.PurchaseIAP("gold_1", "zeph.gold_1", "p1");

        Assert.Null(web.ActivePayment);
        Assert.Equal(["gold_1_x2", "gold_1"], reported);
        // 200 from the doubled pack and 100 from the plain one.
        Assert.Equal(gold + 300, _Player.Count(Gold));
        Assert.Equal([200, 10], _Player.Get<ShopModule>().GetPurchaseDef("gold_1_x2")!.PackDefs.Select(line => line.Count));
    }

    [Fact]
    public void An_item_is_unlocked_at_its_account_level()
    {
        var shop = _Player.Get<ZephShopModule>();
        var account = _Player.Get<AccountExperienceModule>().State;

        account.CurrentLevel = 5;
        Assert.False(shop.CheckBuyConditions(BetterGun, out var reasons));
        // The reason names the level that is needed, not the one the player has; reaching level 6
        // exactly is enough.
        Assert.Equal([(RequirementType.AvailabilityLevel, "6")], reasons);
        account.CurrentLevel = 6;
        Assert.True(shop.CheckBuyConditions(BetterGun, out _));
    }

    [Fact]
    public void The_daily_shop_rotates_after_23_hours_and_shows_a_newcomer_different_things_that_they_may_buy()
    {
        // Starting the rookie path makes the player a newcomer, for whom roulette keys must not be
        // on offer.
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        for (int day = 0; day < 30; day++)
        {
            SharedLogicCommand.RotatableShopModule.TryFreeRotate();
            // ConvertAll builds the list at once, so the checks below look at the goods of this
            // rotation.
            var goods = Daily.Slots.ConvertAll(slot => _Player.Get<ShopModule>().GetPurchaseDef(slot.ShopItemId)!);
            Assert.Distinct(goods);
            Assert.DoesNotContain(goods, item => item.PackDefs[0].ItemId is CurrencyConstants.NormalRouletteKeyId or CurrencyConstants.PremiumRouletteKey);
            Assert.All(goods, item => Assert.True(_Player.Get<ZephShopModule>().CheckBuyConditions(item.PackDefs[0].ItemId, out _)));

            // The clock now stands exactly 23 hours after the rotation. A tick earlier is too soon
            // and this moment is enough, so the next pass rotates again.
            _Player.Now += TimeSpan.FromHours(23);
            Assert.False(Daily.CheckFreeRotationAvailable(_Player.Now.Ticks - 1));
            Assert.True(Daily.CheckFreeRotationAvailable(_Player.Now.Ticks));
        }
    }

    [Fact]
    public void The_daily_shop_sells_no_paint_or_weapon_that_the_player_has_and_does_not_use()
    {
        const string Gun = "weapon_cannon_l_goram";
        var paints = _Player.Get<StartShipModule>().StartShipAdditionalItems[Tarrick];
        // The paint has to be selected before the ship is added, since it is the start ship's
        // paint. It becomes the one in use, while the gun given below stays spare.
        SharedLogicCommand.StartShipModule.SelectedStartCamouflage(paints[0]);
        SharedLogicCommand.StartShipModule.AddStartShip(Tarrick);
        _Player.Give(Gun);
        HashSet<string> sold = [];
        // Each day shows only a few goods, so many rotations are collected before absence from the
        // set means anything.
        for (int day = 0; day < 200; day++)
        {
            SharedLogicCommand.RotatableShopModule.TryFreeRotate();
            sold.UnionWith(Daily.Slots.Select(slot => _Player.Get<ShopModule>().GetPurchaseDef(slot.ShopItemId)!.PackDefs[0].ItemId));
            _Player.Now += TimeSpan.FromDays(1);
        }

        // Of the ship's paints and the gun, the paint in use is the only one that may have turned
        // up in the shop.
        Assert.Equal([paints[0]], paints.Append(Gun).Where(sold.Contains));
    }

    [Fact]
    public void Every_paid_rotation_replaces_all_goods_and_makes_the_next_dearer_until_the_day_is_over()
    {
        _Player.Give(Gold, 1000);
        _Player.Get<AccountExperienceModule>().State.CurrentLevel = 10;
        SharedLogicCommand.RotatableShopModule.TryFreeRotate();
        List<int> prices = [];

        for (int rotation = 0; rotation < 5; rotation++)
        {
            // The minute makes this moment differ from the last rotation, so the timestamp check
            // below proves that a paid rotation restarts the waiting time.
            _Player.Now += TimeSpan.FromMinutes(1);
            var next = Daily.GetPurchasedRotationShopId()!.ShopDef;
            prices.Add(next.PriceItemCount);
            // The goods are read before the purchase, which replaces them; an empty intersection
            // means that no slot kept its offer.
            var replaced = Daily.Slots;
            Buy(next.Id);
            Assert.Empty(Daily.Slots.Select(slot => slot.ShopItemId).Intersect(replaced.Select(slot => slot.ShopItemId)));
            Assert.Equal(_Player.Now.Ticks, Daily.State.LastRefreshTimestamp);
        }

        // The price doubles up to 80 and then stays there.
        Assert.Equal([10, 20, 40, 80, 80], prices);
        // The bought rotation is used up at once and must not remain in the inventory.
        Assert.Equal(0, _Player.Count(RotatableShopModule.RotateItemId));
        _Player.Now += TimeSpan.FromDays(1);
        SharedLogicCommand.RotatableShopModule.TryFreeRotate();
        // After a free rotation on the next day the offer is the first and cheapest step again.
        Assert.Equal(RotatableShopModule.RotateItemId, Daily.GetPurchasedRotationShopId()!.ShopDef.Id);
    }

    [Fact]
    public void Purchases_are_counted_until_the_shops_rotate()
    {
        SharedLogicCommand.RotatableShopModule.TryFreeRotate();
        SharedLogicCommand.ZephShopModule.TryFreeRotateShop();
        List<string> soldOut = [];
        Daily.ShopItemBecomeUnavailable.Subscribe(soldOut.Add);
        string deal = Daily.Slots[0].ShopItemId;

        Buy(deal);
        Buy("silver_1");
        // Subscribers are served when the events are fired, so this has to come before the check
        // of the list.
        _Player.FireEvents();

        // One purchase exhausts a daily slot, while silver_1 is counted but not reported here, as
        // it belongs to the other shop.
        Assert.Equal([deal], soldOut);
        Assert.False(Daily.PurchaseAvailable(deal));
        Assert.Equal(1, _Player.Get<ZephShopModule>().PurchaseCount("silver_1"));
        _Player.Now += TimeSpan.FromDays(1);
        SharedLogicCommand.ZephShopModule.TryFreeRotateShop();
        SharedLogicCommand.RotatableShopModule.TryFreeRotate();
        Assert.Equal(0, _Player.Get<ZephShopModule>().PurchaseCount("silver_1"));
        Assert.All(Daily.Slots, slot => Assert.True(Daily.PurchaseAvailable(slot.ShopItemId)));
    }

    [Fact]
    public void A_free_pack_that_an_older_profile_does_not_know_can_be_taken_once_before_the_next_reset()
    {
        SharedLogicCommand.ZephShopModule.TryFreeRotateShop();
        // Taking the entry out of the state imitates a profile that was saved before this pack
        // existed.
        _Player.Get<ZephShopModule>().State.CurrencyShopItems.Items.RemoveAll(item => item.ShopItemId == "alloy_gift");

        _Player.Restart();
        Assert.Equal(PurchaseResult.Success, Buy("alloy_gift"));
        // The first restart adds the missing entry. The second must keep its purchase count, or
        // each restart would give the pack again.
        _Player.Restart();
        Assert.Equal(PurchaseResult.Error, _Player.Unchanged(() => Buy("alloy_gift")));
    }

    [Fact]
    public void Each_shop_gives_its_free_pack_once_a_day_whatever_screen_asks()
    {
        // Before the first rotation the free pack has not been put on offer, so it is refused.
        Assert.Equal(PurchaseResult.Error, Buy("alloy_gift"));
        // The second day shows that a rotation makes both free packs available again, and that
        // each is still given once.
        for (int day = 0; day < 2; day++)
        {
            SharedLogicCommand.RotatableShopModule.TryFreeRotate();
            SharedLogicCommand.ZephShopModule.TryFreeRotateShop();
            // Single also checks that the daily shop offers exactly one gift.
            string daily = Daily.Slots.Select(slot => slot.ShopItemId).Single(id => id.StartsWith("gift_", StringComparison.Ordinal));

            foreach (string gift in new[] { daily, "alloy_gift" })
            {
                Assert.Equal(PurchaseResult.Success, Buy(gift));
                Assert.Equal(PurchaseResult.Error, _Player.Unchanged(() => Buy(gift)));
            }

            string notToday = _Player.Defs.RotatableShopSlotPoolDefs.First(entry => entry.PoolId == "gifts" && entry.Id != daily).ShopItemId;
            Assert.Equal(PurchaseResult.Error, Buy(notToday));
            _Player.Now += TimeSpan.FromDays(1);
        }
    }

    [Fact]
    public void A_slot_whose_entry_is_gone_is_empty()
    {
        // A slot can name an entry that the definitions no longer hold. It reads as an empty id,
        // and purchases elsewhere must go on working.
        Daily.State.Slots[0].SlotShopItemId = "withdrawn";

        Assert.Equal("", Daily.Slots[0].ShopItemId);
        Assert.Equal(PurchaseResult.Success, Buy("silver_1"));
    }

    /// <summary>
    /// A code gives everything or nothing: one unknown item, forbidden item, negative count or null
    /// entry also cancels the 5 gold beside it. Text that cannot be parsed and unknown functions do
    /// not throw but are reported as not given.
    /// </summary>
    [Theory]
    [InlineData("AddItems", """{ "Items": [{ "ItemId": "currency_hard", "Count": 5 }] }""", 5)]
    [InlineData("AddItems", """{ "Items": [{ "ItemId": "currency_hard", "Count": 5 }, { "ItemId": "none", "Count": 1 }] }""", 0)]
    [InlineData("AddItems", """{ "Items": [{ "ItemId": "currency_hard", "Count": -5 }] }""", 0)]
    [InlineData("AddItems", """{ "Items": [{ "ItemId": "currency_hard", "Count": 5 }, { "ItemId": "currency_bust", "Count": 1 }] }""", 0)]
    [InlineData("AddItems", """{ "Items": [{ "ItemId": "rotate_daily_shop", "Count": 1 }] }""", 0)]
    [InlineData("AddItems", """{ "Items": [null] }""", 0)]
    [InlineData("AddItems", "gold, please", 0)]
    [InlineData("AddIapShopItem", """{ "ShopPackId": "gold_1" }""", 100)]
    [InlineData("AddIapShopItem", """{ "ShopPackId": "pawn_ship_carrier_empyrant" }""", 0)]
    [InlineData("AddDevItems", """{ "Parameter": "" }""", 0)]
    [InlineData("AddDevItems", """{ "Parameter": "all" }""", 500_000)]
    [InlineData("AddNothing", "{}", 0)]
    public void A_promo_code_gives_what_it_says_or_reports_that_it_has_not(string function, string parameter, int gold)
    {
        List<bool> reported = [];
        _Player.Get<PromoModuleCommands>().OnActivatePromo.Subscribe((_, given) => reported.Add(given));
        long before = _Player.Count(Gold);

        SharedLogicCommand.PromoModule.UsePromo("CODE", function, parameter);
        _Player.FireEvents();

        // Exactly one report is expected for each code, and it says true only if something was
        // given.
        Assert.Equal([gold > 0], reported);
        Assert.Equal(gold, _Player.Count(Gold) - before);
    }

    /// <summary>
    /// The state is read two days ahead, so 0 days have run out and 3 have not. The largest int
    /// would lead far past the last date a DateTime can hold, and it must still count as a long
    /// term.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    [InlineData(int.MaxValue, true)]
    public void A_promo_code_makes_a_moderator_for_its_days(int days, bool inTwoDays)
    {
        // With two dollar signs a single brace is plain JSON text, and only the doubled ones
        // insert a value.
        SharedLogicCommand.PromoModule.UsePromo("CODE", "AddModerator", $$"""{ "DaysCount": {{days}} }""");

        Assert.Equal(inTwoDays, _Player.Get<CommunicationModule>().GetActualModeratorState(_Player.Now.AddDays(2)));
    }

    [Fact]
    public void A_backend_refuses_a_code_that_it_has_not_issued()
    {
        _Player.Logic.Container.RegisterInstance<IPromoValidator>(new NoCodes());

        // The command is called on the module itself, where the exception reaches the test, and
        // Unchanged checks that the refused code has altered nothing.
        var error = _Player.Unchanged(() => Assert.Throws<SharedLogicException>(() =>
            _Player.Get<PromoModuleCommands>().UsePromo("CODE", "AddDevItems", """{ "Parameter": "all" }""")));

        Assert.Equal(SharedLogicException.SharedLogicExceptionType.PROMO_CODE_ERROR, error.ExceptionType);
    }

    static PurchaseResult Buy(string shopId) => SharedLogicCommand.ShopModule.PurchaseItem(shopId);

    /// <summary>
    /// Turns down every code, as a backend does that has issued none.
    /// </summary>
    sealed class NoCodes : IPromoValidator
    {
        public bool Validate(string promoCode, string function, string parameter, Guid userId) => false;
    }
}
