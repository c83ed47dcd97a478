/*
 * Answers which offers can be bought now, and keeps that answer up to date. RefreshOffers runs the
 * shared refresh command at most once a minute unless forced, then sets _NextEnd for the offer
 * that ends first. When the alarm goes off, End expires that offer and refreshes again, which sets
 * the alarm for the next one. Changes in the offers module and in pending store purchases go
 * through OnOffersChanged, which resets the alarm and raises OffersRefreshed. Windows are
 * described by WindowRequest, which also reports how they were closed.
 */
using Quill.Localization;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.State.Commands;
using TamberLib.Trade.Offers;
using Zeph.Pass.Windows;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>The current offers: refreshes them, ends each on time, and opens their windows.</summary>
public sealed class OffersService : ILoadableService, IUnloadableService
{
    const int MaxCommonOffers = 3;

    static readonly TimeSpan _RefreshRate = TimeSpan.FromSeconds(60);

    [Dependency] readonly ZephOffersModule _OffersModule = null!;
    [Dependency] readonly BattlePassModule _BattlePassModule = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly IAPShopService _IAPShopService = null!;
    [Dependency] readonly IAPMapService _IAPMapService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>
    /// Holds only the earliest end; WatchLifetimes sets it again after each change.
    /// </summary>
    readonly Alarm _NextEnd = new();
    DateTime? _LastRefreshUTCTime;

    public event Action? OnOfferTrigger, OffersRefreshed;

    /// <summary>An offer that the port does not feature has entered a slot.</summary>
    public event Action<string>? OnOfferAddedEvent;

    /// <summary>What can be bought now, the highest priority first.</summary>
    public List<Offer> CurrentActiveOffers =>
    [
        .. _OffersModule.OffersSlotsCopy.Select(slot => slot.OfferId).OfType<string>().Where(GetOfferActive).Select(GetOffer)
            .OrderByDescending(offer => offer.Def.Priority),
    ];

    /// <summary>
    /// A new list at each read, still in order of priority.
    /// </summary>
    public List<Offer> FeaturedOffer => CurrentActiveOffers.FindAll(offer => offer.Def.Featured);

    /// <summary>What the shop shows.</summary>
    public List<Offer> CommonOffers => [.. CurrentActiveOffers.Take(MaxCommonOffers)];

    public void Load()
    {
        _OffersModule.OfferAdded.Subscribe(OnOfferAdded);
        _OffersModule.OfferRemoved.Subscribe(OnOfferGone);
        _OffersModule.OfferDeactivated.Subscribe(OnOfferGone);
        // A purchase on its way makes its offer inactive although no slot has changed, so this
        // needs its own notice.
        _IAPShopService.OnItsWayChanged += OnOffersChanged;
    }

    public void Unload()
    {
        _OffersModule.OfferAdded.Unsubscribe(OnOfferAdded);
        _OffersModule.OfferRemoved.Unsubscribe(OnOfferGone);
        _OffersModule.OfferDeactivated.Unsubscribe(OnOfferGone);
        _IAPShopService.OnItsWayChanged -= OnOffersChanged;
        // Otherwise End could still run after the unload.
        _NextEnd.Stop();
    }

    /// <summary>
    /// Takes the pack from the first content row and the end from the offer's state, so the offer
    /// needs both.
    /// </summary>
    public Offer GetOffer(string offerId) => new(
        _OffersModule.OfferDefsDict[offerId], _OffersModule.ZephOfferDefsDict[offerId].OfferType,
        _ShopService.GetDescriptor(GetOfferContents(offerId)[0].ShopId), GetOfferEnd(offerId));

    /// <summary>False for an offer that has been bought but not delivered yet, and for passes that the player already has.</summary>
    public bool GetOfferActive(string offerId) =>
        _OffersModule.GetOfferActive(offerId)
        && !(_BattlePassModule.HasPremium && _OffersModule.ZephOfferDefsDict[offerId].OfferType == OfferType.BattlePass)
        && !GetOfferContents(offerId).Exists(row => _IAPShopService.IsOnItsWay(row.ShopId));

    public OfferDef? GetOfferDef(string? offerId) => _OffersModule.GetOfferDef(offerId);

    public List<OfferContentDef> GetOfferContents(string offerId) => _OffersModule.GetOfferContents(offerId);

    public List<string> GetOfferIaps(string offerId) =>
        GetOfferContents(offerId).ConvertAll(row => _IAPMapService.GetPackIAPId(row.ShopId));

    /// <summary>
    /// An offer that started at 10:00 with a lifetime of 2 hours ends at 12:00. The offer must
    /// already have a state.
    /// </summary>
    public DateTime GetOfferEnd(string offerId) =>
        _OffersModule.GetOfferStateCopy(offerId)!.LastOfferStartTime + _OffersModule.OfferDefsDict[offerId].LifetimeParsed;

    /// <summary>Empty without a discount.</summary>
    public static string GetSaleText(OfferDef offer) =>
        offer.LastPriceMultiplier > 0 ? LocalizationService.Current.Format("Offer/Sale", (decimal)offer.LastPriceMultiplier) : "";

    /// <param name="force">Also when the last refresh was less than a minute ago.</param>
    public void RefreshOffers(bool force)
    {
        // At 45 seconds after a refresh, 15 are left and the call returns; at 70 seconds the rest
        // is -10 and the refresh runs. Before the first refresh the result is null, which does not
        // match the pattern, so the refresh runs too.
        if (!force && _LastRefreshUTCTime + _RefreshRate - Clock.Current.UtcNow is { Ticks: >= 0 } left)
        {
            Log.Info($"next refresh in {left}");
            return;
        }

        // Noted before the command, so an unforced call made while it runs is held back.
        _LastRefreshUTCTime = Clock.Current.UtcNow;
        SharedLogicCommand.BaseOffersModule.RefreshOffers();
        WatchLifetimes();
    }

    /// <param name="lifetime">In ticks.</param>
    public void AddOfferTrigger(string trigger, long lifetime)
    {
        // Added before the event, so listeners that refresh the offers already find the trigger.
        SharedLogicCommand.BaseOffersModule.AddTrigger(trigger, lifetime);
        OnOfferTrigger?.Invoke();
    }

    public void ShowOfferWindow(string offerId, OfferSourceType source)
    {
        var request = WindowRequest(offerId, source);
        _UIWindowsService.ScheduleWindowOpening(
            request.WindowType, request.WindowParameters, request.SetupDataContainer, request.ResultCallback);
        // Reported as soon as the opening is scheduled, while windows queued by
        // OfferFeatureService are reported from their ShowCondition.
        ReportShown(offerId, source);
    }

    /// <summary>The window that suits the offer, with a callback that reports how it was closed.</summary>
    public UIWindowGateRequest WindowRequest(string offerId, OfferSourceType source)
    {
        // Kept for ReportClosed, which may run when the offer is no longer active.
        var offer = GetOffer(offerId);
        var window = offer.Type == OfferType.BattlePass ? typeof(OfferBattlePassWindow) : typeof(OfferWindow);
        // The time is counted from the request, so waiting in a queue is included: asked at 100.0
        // and closed at 112.7 gives 12 seconds.
        double asked = Clock.Current.RealTime;
        return new(window, _ => true, WindowsParameters.OfferParameters, new OfferWindowSetupData(offerId, source), ReportClosed);

        void ReportClosed(object? answer)
        {
            // Other answers, null among them, are not reported.
            if (answer is not OfferWindowResult result)
                return;

            var action = result.ResultType == OfferWindowResultType.Purchase ? OfferActionType.purchase : OfferActionType.close;
            Report(action, source, offer, result.IapId, (int)(Clock.Current.RealTime - asked));
        }
    }

    public void ReportShown(string offerId, OfferSourceType source)
    {
        foreach (string product in GetOfferIaps(offerId))
            Report(OfferActionType.show, source, GetOffer(offerId), product, seconds: 0);
    }

    void Report(OfferActionType action, OfferSourceType source, Offer offer, string iapId, int seconds) => _SignalBus.FireSignal(
        new AnalyticsOfferSignal(action, source, offer.Id, offer.Pack.Def, OfferPurchaseType.offer_inapp, iapId, seconds));

    void WatchLifetimes()
    {
        // MinBy gives null for an empty list, and then there is no end to wait for.
        if (CurrentActiveOffers.MinBy(offer => offer.End) is { } first)
            _NextEnd.Set(first.End, () => End(first.Id));
        else
            _NextEnd.Stop();
    }

    void End(string offerId)
    {
        SharedLogicCommand.BaseOffersModule.OfferLifetimeTimerExpired(offerId);

        // Otherwise its place would stay empty for a player who is looking at the shop.
        RefreshOffers(force: true);
    }

    void OnOfferAdded(string offerId, string slotId)
    {
        OnOffersChanged();
        // An offer without a definition raises no event here either.
        if (GetOfferDef(offerId) is { Featured: false })
            OnOfferAddedEvent?.Invoke(offerId);
    }

    void OnOfferGone(string offerId) => OnOffersChanged();

    void OnOffersChanged()
    {
        WatchLifetimes();
        OffersRefreshed?.Invoke();
    }
}
