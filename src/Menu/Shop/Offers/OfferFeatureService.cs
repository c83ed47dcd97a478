/*
 * Keeps an offer in the port's preview and opens offer windows by turns. Each entry to the port
 * goes through OnEnterPort to TryShowFeatureOffer, and after enough entries a turn adds 1 to the
 * counter of each featured offer. Offers that have waited long enough are queued as window
 * requests, and the first of them is stored as the one to preview. RefreshFeatureOffer reads that
 * stored id when offers, seasons or rookie stages change. A counter goes back to 0 in TakeTurn,
 * when its window is about to open.
 */
using System.Text.Json;
using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using TamberLib.Trade.Offers;
using Zeph.Profile.Challenges;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>Chooses the offer that the port shows. Every few returns, the offer that has waited longest opens its window.</summary>
public sealed class OfferFeatureService : ILoadableService, IUnloadableService
{
    const string ForceShowTriggerCountKey = "ForceShowTriggerCountKey";
    const string EnterMainScreenCountKey = "EnterMainScreenCountKey";
    const string CurrentlyFeaturedOfferIdKey = "CurrentlyFeaturedOfferId";

    /// <summary>In ticks: just long enough for the refresh that the trigger itself causes.</summary>
    const long EnterPortLifetime = 3600;

    [Dependency] readonly UIWindowGatesService _UIWindowGatesService = null!;
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly OfferQueueSettings _Settings = null!;
    [Dependency] readonly OfferFeatureResourceLoadService _Resources = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IStorage _Storage = null!;

    List<ShowTriggerCountContainer> _Counters = [];

    public OfferPreviewWidget Preview { get; private set; } = null!;

    bool IsUnlocked => _RookiePathService.IsFeatureAvailable(Feature.OffersPreview);

    /// <summary>
    /// The sort is stable, so offers with equal counts keep the order of _Counters.
    /// </summary>
    IEnumerable<ShowTriggerCountContainer> LongestWaitingFirst => _Counters.OrderByDescending(counter => counter.TriggeredCount);

    public void Load()
    {
        _Counters = LoadCounters();
        // Must exist before the first refresh, since RefreshFeatureOffer uses it.
        Preview = new OfferPreviewWidget(_MainPanel[PortPlace.Offers]);
        _SignalBus.Subscribe<MenuLoadTriggerSignal>(_ => OnEnterPort(), this);
        _SignalBus.Subscribe<BattlePassSeasonChangedSignal>(_ => RefreshFeatureOffer(), this);
        _SignalBus.Subscribe<RookiePathStageClaimedSignal>(_ => RefreshFeatureOffer(), this);
        _SignalBus.Subscribe<RookiePathStageCompletedSignal>(_ => RefreshFeatureOffer(), this);
        _SignalBus.Subscribe<RefreshDropRouletteSignal>(_ => RefreshFeatureOffer(), this);
        _OffersService.OffersRefreshed += RefreshFeatureOffer;
        RefreshFeatureOffer();
    }

    public void Unload() => _OffersService.OffersRefreshed -= RefreshFeatureOffer;

    public void RefreshFeatureOffer()
    {
        string? offerId = _Storage.LoadData(CurrentlyFeaturedOfferIdKey, "");
        // A stored offer stays in the preview while it is active. The substitute chosen here is
        // not stored, so the next refresh chooses again.
        if (!_OffersService.GetOfferActive(offerId))
        {
            // Drops the counters of ended offers first, so that the substitute is an active one.
            FollowFeaturedOffers();
            offerId = LongestWaitingFirst.FirstOrDefault()?.OfferId;
        }

        Preview.Setup(offerId is not null && IsUnlocked ? _OffersService.GetOffer(offerId) : null);
        if (offerId is not null)
            _Resources.StartCachingOfferContent(offerId);
    }

    public void TryShowFeatureOffer()
    {
        if (!IsUnlocked || _OffersService.FeaturedOffer.Count == 0)
            return;

        // With EnterMenuToTriggerCount at 4, entries 1 to 3 are saved and return; the fourth makes
        // a turn and saves 0.
        int entries = _Storage.LoadData(EnterMainScreenCountKey, 0) + 1;
        bool isTurn = entries >= _Settings.EnterMenuToTriggerCount;
        _Storage.SaveData(EnterMainScreenCountKey, isTurn ? 0 : entries);
        if (!isTurn)
            return;

        FollowFeaturedOffers();
        _Counters.ForEach(counter => counter.TriggeredCount++);
        // With ForceShowCount 1 and one window at a time, offers A and B both reach 1, and A is
        // shown and reset. On the next turn A has 1 and B has 2, so B is shown. ToList fixes the
        // choice before a counter is reset.
        var due = LongestWaitingFirst.Where(counter => counter.TriggeredCount >= counter.ForceShowCount)
            .Take(_Settings.MaxOfferShowAtOneTime).ToList();
        if (due is [var first, ..])
        {
            _Storage.SaveData(CurrentlyFeaturedOfferIdKey, first.OfferId);
            RefreshFeatureOffer();
        }

        due.ForEach(QueueWindow);
        SaveCounters();
    }

    void OnEnterPort()
    {
        // Comes first, so that an offer which this trigger brings in can take part in the same
        // turn.
        _OffersService.AddOfferTrigger(Triggers.EnterPortTrigger, EnterPortLifetime);
        TryShowFeatureOffer();
    }

    void QueueWindow(ShowTriggerCountContainer counter)
    {
        var request = _OffersService.WindowRequest(counter.OfferId, OfferSourceType.popup);
        // Replaces the condition that is always true, so that the counter is reset and the show
        // reported only when the gate reaches this window.
        _UIWindowGatesService.RegisterWindowRequest(Gates.MenuLoadedGate, request with { ShowCondition = _ => TakeTurn(counter) });
    }

    /// <summary>The offer may have ended while the windows before it were open.</summary>
    bool TakeTurn(ShowTriggerCountContainer counter)
    {
        if (!_OffersService.GetOfferActive(counter.OfferId))
            return false;

        counter.TriggeredCount = 0;
        SaveCounters();
        _OffersService.ReportShown(counter.OfferId, OfferSourceType.popup);
        return true;
    }

    /// <summary>Leaves exactly one counter for each featured offer.</summary>
    void FollowFeaturedOffers()
    {
        var featured = _OffersService.FeaturedOffer.ConvertAll(offer => offer.Id);
        _Counters.RemoveAll(counter => !featured.Contains(counter.OfferId));
        // A counter keeps the ForceShowCount it was created with, even if the setting changes
        // later. An offer that leaves and comes back starts again at 0.
        foreach (string offerId in featured.Where(id => !_Counters.Exists(counter => counter.OfferId == id)))
            _Counters.Add(new ShowTriggerCountContainer { OfferId = offerId, ForceShowCount = _Settings.CommonForceShowCount });
    }

    List<ShowTriggerCountContainer> LoadCounters()
    {
        try
        {
            return JsonSerializer.Deserialize<List<ShowTriggerCountContainer>>(_Storage.LoadData(ForceShowTriggerCountKey, "[]")) ?? [];
        }
        catch (JsonException)
        {
            // The counters only say how long each offer has waited for its window, so all of them can start at 0 again.
            return [];
        }
    }

    void SaveCounters() => _Storage.SaveData(ForceShowTriggerCountKey, JsonSerializer.Serialize(_Counters));

    /// <summary>
    /// Stored as JSON under these property names, so renaming one loses its saved values.
    /// </summary>
    sealed class ShowTriggerCountContainer
    {
        public string OfferId { get; init; } = "";

        /// <summary>The turns that the offer has waited.</summary>
        public int TriggeredCount { get; set; }

        public int ForceShowCount { get; init; }
    }
}
