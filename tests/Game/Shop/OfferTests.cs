/*
 * Follows offers from their card in the shop through the window, the store's answer and the reward
 * to what the player owns. The game starts at a fixed noon, and tests move its date to bring an
 * offer to its end. Start puts a chosen offer in place by writing to the saved state, FeatureOffer
 * makes it the featured one, and Returns imitates coming back to the port. Purchases stay open
 * until TellStore gives the store's answer.
 */
using Quill.Composition;
using Quill.Net;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Tables;
using TamberLib.Trade.Offers;
using Vantor.Interface;
using Zeph.Events;
using Zeph.Online;
using Zeph.Online.Matchmaking;
using Zeph.Pass.Windows;
using Zeph.Profile.Challenges;
using Zeph.Shell;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Tests.Pass;
using Zeph.UI.Windows;
using static Zeph.Tests.Shopping;

namespace Zeph.Tests.Shop;

public sealed class OfferTests : IDisposable
{
    const string Featured = "offer_line_of_battle", PassOffer = "offer_season_pass";

    readonly BootedGame _Game = BootedGame.At(Noon).CloseWindows();

    OffersService Offers => _Game.Get<OffersService>();
    ShopPanel Shop => _Game.Get<ShopPanel>();

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void A_bought_offer_delivers_is_reported_and_leaves_the_shop()
    {
        // Collecting begins before the offer is opened, so the report of its showing is included
        // beside the purchase.
        var reports = _Game.Collect<AnalyticsOfferSignal>();
        var offer = OpenFirstOffer();
        var before = offer.Goods.ConvertAll(line => _Game.Owned(line.ItemId));

        _Game.Click(_Game.InFront<OfferWindow>().BuyButton);
        _Game.TellStore(TestStoreAnswer.Deliver);
        _Game.InFront<RewardWindow>().CloseWindow();
        _Game.Wait();

        // Each line is compared alone with the count before plus its own amount, so this relies on
        // no item standing in two lines of the offer.
        Assert.Equal(offer.Goods.Select((line, index) => before[index] + line.Count), offer.Goods.Select(line => _Game.Owned(line.ItemId)));
        Assert.Equal([OfferActionType.show, OfferActionType.purchase], reports.Select(report => report.ActionType));
        Assert.DoesNotContain(Shop.OfferCards, card => card.OfferId == offer.Id);
    }

    [Fact]
    public void At_its_end_an_offer_closes_its_window_and_the_shop_shows_what_follows()
    {
        var offer = OpenFirstOffer();
        // Two seconds before the end the window must still be in front. The wait of three seconds
        // then crosses the end with the window open.
        _Game.SetDate(offer.End.AddSeconds(-2));
        _Game.InFront<OfferWindow>();

        _Game.Wait(3);
        Assert.Null(_Game.Window<OfferWindow>());
        Assert.NotEmpty(Offers.CommonOffers);
        Assert.All(Offers.CommonOffers, next => Assert.True(next.End > offer.End));
        Assert.Equal(Offers.CommonOffers.Select(next => next.Id), Shop.OfferCards.Select(card => card.OfferId));
    }

    [Fact]
    public void An_offer_that_ends_while_the_store_is_slow_is_still_a_purchase()
    {
        var offer = OpenFirstOffer();
        // Collecting starts after the window has opened, so its showing is not among the reports
        // and the purchase must be the single one.
        var reports = _Game.Collect<AnalyticsOfferSignal>();
        _Game.Click(_Game.InFront<OfferWindow>().BuyButton);
        _Game.TellStore(TestStoreAnswer.Slow);

        // The offer is over while the store has yet to answer. Nothing may be reported until the
        // answer comes, and then it still counts as a purchase.
        _Game.SetDate(offer.End.AddSeconds(1));
        Assert.Empty(reports);
        _Game.Wait((float)TestStore.SlowSeconds);
        Assert.Equal(OfferActionType.purchase, Assert.Single(reports).ActionType);
    }

    [Fact]
    public void A_featured_offer_waits_for_the_rookie_path_and_then_opens_at_every_fourth_return()
    {
        var feature = FeatureOffer();
        Assert.Null(feature.Preview.OfferId);
        Assert.Equal("----", Returns(4));

        // As long as these features are listed, the featured offer is held back. Clearing them
        // ends that without playing the path.
        _Game.Get<RookiePathAvailableFeatureSettings>().Features.Clear();
        Assert.Equal("---O---O", Returns(8));
        Assert.Equal(Featured, feature.Preview.OfferId);

        _Game.Click(feature.Preview.Button);
        var window = _Game.InFront<OfferWindow>();
        Assert.Equal("pawn_ship_cruiser_halvgard", window.CardViews[0].TemplateId);
        Assert.Contains("The ship comes fitted with", _Game.Words);
    }

    [Fact]
    public void No_offer_opens_over_the_way_back_to_a_battle()
    {
        FeatureOffer();
        _Game.Get<RookiePathAvailableFeatureSettings>().Features.Clear();
        var server = ServerAddress.Parse("localhost");
        // The gates service was built without an online session, so the new one is registered and
        // then injected into the existing service.
        CompositionRoot.Container.RegisterInstance(new OnlineSession(server)).Inject(_Game.Get<ZephWindowGatesService>());
        var battle = new KeptMatch(server);
        battle.Keep("room", new MatchmakerMatchInfo());
        // Four returns would open the offer at the last one, were it not for the kept match.
        Assert.Equal("----", Returns(4));

        // No further return is made: the offer that was held back must open by itself once the
        // match is forgotten.
        battle.Forget();
        _Game.Wait();
        _Game.InFront<OfferWindow>();
    }

    [Fact]
    public void An_offer_of_the_pass_has_its_own_window_which_sells_the_pack_of_the_offer()
    {
        Start(PassOffer);
        var purchases = _Game.Collect<IapPurchasedSignal>();
        _Game.Open<ShopUIState>();

        _Game.Click(Shop.OfferCards.Single(card => card.OfferId == PassOffer).Button);
        _Game.Click(_Game.InFront<OfferBattlePassWindow>().ItemsView.Premium.BuyButton);
        _Game.TellStore(TestStoreAnswer.Deliver);
        _Game.InFront<RewardWindow>().CloseWindow();
        _Game.Wait();

        // The purchase must carry the id of the offer, although the window it was made in shows
        // the pass.
        Assert.Equal(PassOffer, Assert.Single(purchases).PurchaseId);
        Assert.True(_Game.Pass.HasPremium);
        Assert.DoesNotContain(Shop.OfferCards, card => card.OfferId == PassOffer);
    }

    [Fact]
    public void A_holder_of_the_premium_pass_is_not_offered_it_again()
    {
        Start(PassOffer);
        Assert.True(Offers.GetOfferActive(PassOffer));
        // Owning the token must switch the offer off at once, with no refresh and no change of
        // date.
        _Game.Give(ItemConstants.TokenBattlePassId);
        Assert.False(Offers.GetOfferActive(PassOffer));
    }

    /// <summary>
    /// Replaces the first current offer and lets it start at the game's noon, so it is running.
    /// There must be a current offer to replace and a state entry for the new one. Tests call this
    /// before they open the shop.
    /// </summary>
    void Start(string offer)
    {
        var offers = _Game.Get<ZephOffersModule>().State;
        offers.CurrentOffers[0].OfferId = offer;
        offers.OffersStates[offer].LastOfferStartTimeTicks = Noon.Ticks;
    }

    OfferFeatureService FeatureOffer()
    {
        Start(Featured);
        var feature = _Game.Get<OfferFeatureService>();
        // The state was changed behind the service's back, so it has to choose its offer again.
        feature.RefreshFeatureOffer();
        return feature;
    }

    /// <summary>One letter for each return to the port: O if the offer's window has opened.</summary>
    string Returns(int count) => string.Concat(Enumerable.Range(0, count).Select(_ =>
    {
        // The signal and the gate together stand for one return. Whether the window is open is
        // read before CloseWindows, which clears the port so that the next return starts with
        // nothing in the way.
        _Game.Get<SignalBus>().FireSignal(new MenuLoadTriggerSignal());
        _Game.Get<UIWindowGatesService>().ActivateGate(Gates.MenuLoadedGate);
        _Game.App.Step(2);
        bool opened = _Game.Get<IWindowsService>().IsWindowActive(typeof(OfferWindow));
        _Game.CloseWindows();
        return opened ? 'O' : '-';
    }));

    Offer OpenFirstOffer()
    {
        _Game.Open<ShopUIState>();
        // Skips the cards of the pass, since those open a different window from the OfferWindow
        // that the callers expect.
        var card = Shop.OfferCards.First(card => card is not OfferBattlePassItemWidget);
        _Game.Click(card.Button);
        return Offers.GetOffer(card.OfferId);
    }
}
