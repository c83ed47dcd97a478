/*
 * Runs the roulettes while the player is in port. TryDrop checks the keys, has DropRouletteService
 * spin and grant the prizes, and then starts ShowAnimation, which plays the result on the wheel
 * and opens the reward window. _Presentation marks a playback in progress; it ends through
 * EndPresentation, whether it ran out or was stopped by CancelRotation. Apart from that,
 * FollowSeason sets an alarm for the end of the season, and ChangeSeason answers it and calls
 * FollowSeason again for the next one.
 */
using System.Collections;
using Quill.Composition;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.State.Commands;
using TamberLib.Trade.Roulettes;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.Shop;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;

namespace Zeph.Events.Roulettes;

/// <summary>The roulettes in port: their tile, the ways to their screen, a spin from click to reward, and the change of seasons.</summary>
public sealed class MenuDropRouletteService : ILoadableService, IUnloadableService
{
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly DropRouletteAnimationSettings _AnimationSettings = null!;
    [Dependency] readonly DropRoulettePanel _Panel = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly IWindowsService _UIWindowService = null!;
    [Dependency] readonly UIWindowGatesService _UIWindowGatesService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly Alarm _SeasonEnd = new();
    /// <summary>
    /// Set from the start of the playback until EndPresentation. AnimationActive, SkipActive and
    /// PitchValue are all read from it.
    /// </summary>
    SpinPresentation? _Presentation;
    Routine? _Playback;
    /// <summary>
    /// The escape setting from before the playback; it has meaning only while _Presentation is set.
    /// </summary>
    bool _EscapeWasEnabled;

    public bool AnimationActive => _Presentation is not null;
    public bool SkipActive => _Presentation is { SkipActive: true };
    public float PitchValue => _Presentation?.PitchValue ?? 0;
    public DropRoulettePreviewWidget PreviewWidget { get; private set; } = null!;

    /// <summary>A spin is under way, or its prizes are on show.</summary>
    bool IsCelebrating => AnimationActive || (_Panel.IsShown && _UIWindowService.IsWindowActive(typeof(RewardWindow)));

    public void Load()
    {
        // Has to exist before FollowSeason, which refreshes it, and before the signals below,
        // whose handlers do the same.
        PreviewWidget = new DropRoulettePreviewWidget(_MainPanel[PortPlace.Roulette], () => Open(null));
        FollowSeason();
        _SignalBus.Subscribe<OpenDropRouletteSignal>(signal => Open(signal.TabToOpen), this);
        _SignalBus.Subscribe<CurrencyChangesSignal>(_ => PreviewWidget.Refresh(), this);
        _SignalBus.Subscribe<RookiePathStageClaimedSignal>(_ => PreviewWidget.Refresh(), this);
        _SignalBus.Subscribe<RookiePathStageCompletedSignal>(_ => PreviewWidget.Refresh(), this);
    }

    public void Unload()
    {
        // The alarm goes first, so that no change of season can begin once the service is
        // unloaded.
        _SeasonEnd.Stop();
        CancelRotation();
    }

    public void OpenNormalTab() => Open(DropRouletteSwitcher.StandartDrop);

    public void OpenClassifiedTab() => Open(DropRouletteSwitcher.ClassifiedDrop);

    public void OpenShopTab() => Open(DropRouletteSwitcher.Shop);

    public void OpenExplanationWindow(RouletteType type)
    {
        if (_Roulettes.RouletteOf(type) is not { } roulette || AnimationActive)
            return;
        var parameters = WindowsParameters.DefaultCritical with
        {
            BackButtonSupported = true, BackgroundButtonSupported = true, Only = true,
        };
        _UIWindowService.ScheduleWindowOpening<DropRouletteRulesWindow, bool, DropRouletteRulesWindow.SetupData>(
            parameters, new(roulette, type));
    }

    /// <summary>Spends the keys and grants the prizes before the wheel moves.</summary>
    public void TryDrop(RouletteType type, int count)
    {
        // A second spin during a playback would replace _Presentation and save the already
        // disabled escape setting as the one to restore.
        if (AnimationActive || _RewardWindowService.RejectHastyPress())
            return;
        // Rotate would merely return an empty list here, so the lack of keys is caught first and
        // the player is offered the shop tab.
        if (_Roulettes.CountKeys(type) < count)
        {
            _ShopService.ShowNotEnoughMoney(DropRouletteService.KeyOf(type), count, OpenShopTab);
            return;
        }

        // Brings the counters on the wheel up to date before the spin; from there each landing
        // adds its own win to them.
        _Panel.Refresh();

        // Look this up before the spin: once the player owns a ship, nothing shows whether the spin brought her or her worth.
        var worth = _Roulettes.RouletteOf(type)?.Slots.ToDictionary(slot => slot, _Roulettes.WorthOf);
        var won = _Roulettes.Rotate(type, count);
        if (won.Count == 0)
            return;
        ReportSpin(type, count, won);
        // Goes through the wins in order and looks up what each was worth before the spin. A slot
        // won twice adds its worth twice: two wins of a slot worth one entry give two entries.
        _VantorEventProvider.StartFiberSafe(ShowAnimation(type, won, [.. won.SelectMany(slot => worth![slot])]), ref _Playback);
    }

    public void SkipDropAnimation() => _Presentation?.Skip();

    /// <summary>Stops the playback. The player keeps the prizes, but no window shows them.</summary>
    public void CancelRotation()
    {
        // The stopped routine never reaches its own ending, so EndPresentation is called here to
        // unlock the screen and release the currencies. If nothing is playing, it returns at once.
        _VantorEventProvider.StopFiberSafe(ref _Playback);
        EndPresentation();
    }

    public void OnSwitcherTabChanged()
    {
        CancelRotation();
        _Panel.Refresh();
        if (_Panel.TabSwitcher.SelectedTabId == DropRouletteSwitcher.Shop)
            _SignalBus.FireSignal(new AnalyticsDropRouletteShopClick());
    }

    public void BuyKeys(IAPPurchaseDescriptor pack, RouletteType type)
    {
        if (!_ShopService.GetPurchaseCurrencyItemAvailable(pack))
            return;

        // Sent before the purchase begins, so a purchase that is given up still counts as a tap. A
        // gift skips the purchase window and reports no Buy.
        Report(AnalyticsAction.Tap);
        if (pack.IsGift)
            _ShopService.PurchaseItem(pack.Id);
        else
            _ShopService.ShowPurchaseItemWindow(pack.Id, onSuccessCallback: () => Report(AnalyticsAction.Buy));

        void Report(AnalyticsAction action)
        {
            var category = type == RouletteType.Premium ? AnalyticsShopCategory.PremiumKeys : AnalyticsShopCategory.NormalKeys;
            _SignalBus.ReportShopAction(AnalyticsShopType.RouletteShop, action, category, pack.Id, pack.PriceDescriptor);
        }
    }

    /// <param name="tab">If null, the roulette that was shown last.</param>
    void Open(string? tab)
    {
        // TabSwitcher is null until the panel is built, and the lines below read it.
        _Panel.EnsureBuilt();
        CancelRotation();
        // Read before the tab is changed. Without a given tab, anything but the classified tab,
        // the shop included, leads to the normal roulette.
        bool showedPremium = _Panel.TabSwitcher.SelectedTabId == DropRouletteSwitcher.ClassifiedDrop;
        tab ??= showedPremium ? DropRouletteSwitcher.ClassifiedDrop : DropRouletteSwitcher.StandartDrop;
        _Panel.TabSwitcher.SetSelectedTab(tab, immediate: !_Panel.IsShown);
        if (!_Panel.IsShown)
            _UIPanelService.SwitchToState<DropRouletteUIState>(needSaveHistory: true);
    }

    IEnumerator ShowAnimation(RouletteType type, List<DropRouletteSlotState> won, List<(string ItemId, int Count)> received)
    {
        var view = _Panel.ViewOf(type);
        // Set before any signal is fired, because DropRoulettePanel.CountKeys holds back the key
        // badges as long as AnimationActive is true.
        _Presentation = new SpinPresentation(view.Wheel, _AnimationSettings, _SignalBus);
        _EscapeWasEnabled = _EscapeUIService.HardwareEscapeEnable;
        _EscapeUIService.HardwareEscapeEnable = false;
        _Panel.ShowSpinning(true);

        // Neither the header nor a banner may reveal the prize before the wheel does.
        _SignalBus.FireSignal(new HoldCurrenciesSignal(DropRouletteService.KeyOf(type)));
        _SignalBus.FireSignal(new ChestOpenStartSignal());

        yield return _Presentation.Play(won);

        // The key that skipped the spin must not close the reward as well.
        yield return Wait.NextFrame;

        // Comes before the reward window, so that the lock is gone and the currencies are released
        // by the time the prizes are shown.
        EndPresentation();
        foreach (var prize in won.Where(slot => slot.FeaturedMessage).Select(slot => slot.Item))
        {
            // Passes only if the prize itself was received in its full amount. A prize that was
            // paid out as something else sends no such signal.
            if (received.Contains((prize.ItemTypeId, prize.Amount)))
                _SignalBus.FireSignal(new RouletteFeaturedWinSignal(type, prize.ItemTypeId, prize.Amount));
        }

        _RewardWindowService.ShowRewardItemTemplates(received, view.Refresh, stack: false);
    }

    void EndPresentation()
    {
        // Makes a second call harmless, and keeps _EscapeWasEnabled from being applied when no
        // playback has saved it.
        if (_Presentation is null)
            return;
        // Cleared before the signals below: handlers that test AnimationActive, such as CountKeys,
        // would otherwise still hold back.
        _Presentation = null;
        _Panel.ShowSpinning(false);
        _EscapeUIService.HardwareEscapeEnable = _EscapeWasEnabled;
        _SignalBus.FireSignal(new ForceUpdateCurrenciesSignal());
        _SignalBus.FireSignal(new ChestOpenEndSignal());
    }

    void ReportSpin(RouletteType type, int count, List<DropRouletteSlotState> won)
    {
        bool classified = type == RouletteType.Premium;
        _SignalBus.FireSignal(new AnalyticsDropRouletteRollSignal(classified, count));
        int spins = _Roulettes.RouletteOf(type)!.AlreadyRotatedCount;
        // Leaves out prizes without a limit, whose PickUpCount is negative.
        foreach (var (index, slot) in won.Index().Where(each => each.Item.PickUpCount > 0))
        {
            _SignalBus.FireSignal(new AnalyticsDropRouletteLimitedItemSignal(
                slot.Item.ItemTypeId, slot.Item.Amount, classified, slot.Id, slot.PickUpCount, slot.TakenCount, spins - 1 - index));
        }
    }

    /// <summary>
    /// Called by Load and by ChangeSeason. RefreshDropRoulette begins a new season if the last is
    /// over, so the alarm set below belongs to the season now running. If there is still none, no
    /// alarm is set.
    /// </summary>
    void FollowSeason()
    {
        _Roulettes.RefreshDropRoulette();
        if (_Roulettes.UnseenLapsedKeys > 0)
            TellOfLapsedKeys();
        PreviewWidget.Refresh();
        // The alarm waits for more than the end of the season: while a wheel turns or its rewards
        // are on show, the change is put off, since ChangeSeason leaves the screen.
        if (_Roulettes.HasRouletteActive)
            _SeasonEnd.SetFor(_ => !_Roulettes.HasRouletteActive && !IsCelebrating, ChangeSeason);
    }

    /// <summary>Until the player has closed the message, each return to the port brings it again.</summary>
    void TellOfLapsedKeys()
    {
        var message = new WarningPopUpWindow.SetupData(
            _Localization.Get("Menu/DropRoulette/Keys/Normal"),
            _Localization.Format("Menu/DropRoulette/KeysLapsed", _Roulettes.UnseenLapsedKeys));
        // While the scene is still being switched, the message is left at the gate for the loaded
        // menu, with a condition that drops it if the keys have been marked as seen by then.
        // Otherwise it is scheduled directly.
        if (_CompositionRoot.SwitchInProgress)
            _UIWindowGatesService.RegisterWindowRequest(Gates.MenuLoadedGate, new(
                typeof(WarningPopUpWindow), _ => _Roulettes.UnseenLapsedKeys > 0, WindowsParameters.Default, message, OnClosed));
        else
            _UIWindowService.ScheduleWindowOpening(
                typeof(WarningPopUpWindow), WindowsParameters.Default with { OpensUnasked = true }, message, OnClosed);

        static void OnClosed(object? result) => SharedLogicCommand.DropRouletteModule.SetLapsedKeysSeen();
    }

    void ChangeSeason()
    {
        // Leaves the roulettes before their state is replaced; hiding the panel also cancels any
        // playback.
        if (_Panel.IsShown)
            _UIPanelService.SwitchToState<PortUIState>(needSaveHistory: true);
        FollowSeason();
        // Makes the displays count again, as the new season may have changed the number of keys.
        _SignalBus.FireSignal(new ForceUpdateCurrenciesSignal());
    }
}
