/*
 * Connects the daily gifts to the port. Load injects the presenter, builds the tile and listens
 * for two things: the menu's load signal, upon which OfferAtGate renews the reminder and registers
 * the window, and the module's claim event, upon which OnClaimedRewards refreshes the tile,
 * reports the gifts and shows them. This class makes no claim itself and learns of one only
 * through that event.
 */
using Quill.Services;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Progress.DailyRewards;
using Zeph.Shell;
using Zeph.Shell.Port;
using Zeph.UI.Windows;

namespace Zeph.Events.Daily;

/// <summary>The daily gift in port: its tile, its window when the port opens, and what follows a claim.</summary>
public sealed class MenuDailyRewardService : ILoadableService, IUnloadableService
{
    [Dependency] readonly DailyRewardService _DailyRewardService = null!;
    [Dependency] readonly DailyRewardModule _DailyRewardModule = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly IWindowsService _WindowsService = null!;
    [Dependency] readonly UIWindowGatesService _UIWindowGatesService = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    readonly GiftPresenter _Gifts = new();

    public DailyRewardPreviewWidget PreviewWidget { get; private set; } = null!;

    public void Load()
    {
        // The presenter is made with new, so its dependencies are null until this call, and
        // OnClaimedRewards needs them.
        _Container.Inject(_Gifts);
        PreviewWidget = new DailyRewardPreviewWidget(_MainPanel[PortPlace.DailyReward], ShowDailyRewardWindow);
        PreviewWidget.Refresh();
        _DailyRewardModule.OnClaimedRewards.Subscribe(OnClaimedRewards);
        _SignalBus.Subscribe<MenuLoadTriggerSignal>(_ => OfferAtGate(), this);
    }

    public void Unload() => _DailyRewardModule.OnClaimedRewards.Unsubscribe(OnClaimedRewards);

    public void ShowDailyRewardWindow() => _WindowsService.ScheduleWindowOpening<DailyRewardWindow, bool, DailyRewardWindow.SetupData>(
        WindowsParameters.Default with { Cache = true, Only = true }, new());

    void OfferAtGate()
    {
        _DailyRewardService.UpdateNotification();
        // The condition is a lambda, so readiness is asked when the gate runs it and not at
        // registration.
        _UIWindowGatesService.RegisterWindowRequest(Gates.MenuLoadedGate, new UIWindowGateRequest(
            typeof(DailyRewardWindow), _ => _DailyRewardService.CanClaimReward,
            WindowsParameters.Default with { Only = true }, new DailyRewardWindow.SetupData(), _ => { }));
    }

    void OnClaimedRewards(List<(string ItemId, int Count)> rewards)
    {
        PreviewWidget.Refresh();
        string day = $"{_DailyRewardService.CurrentPool}_{_DailyRewardService.LastStep}";
        // Turns instance ids into template ids, which the reward window and ShowShipAmong both
        // take.
        var gifts = _Gifts.ReportGifts(rewards, CurrencyCategory.DailyRewards, day);
        _SignalBus.FireSignal(new DailyRewardClaimedSignal());
        // ShowShipAmong is handed over as a callback, so the switch to a ship's screen is left to
        // the reward window.
        _RewardWindowService.ShowRewardItemTemplates(
            gifts, () => _Gifts.ShowShipAmong(gifts.Select(gift => gift.ItemId)), modalWindow: true);
    }
}
