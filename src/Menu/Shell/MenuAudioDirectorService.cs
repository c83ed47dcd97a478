using Quill.UI.Windows;
using TamberLib.Fleet.Upgrades;
using Vantor.Sound;
using Zeph.Audio;
using Zeph.Events.Daily;
using Zeph.Shop;

namespace Zeph.Shell;

/// <summary>The sounds of the port's screens.</summary>
public sealed class MenuAudioDirectorService : AudioDirectorService
{
    const string Click = "Click01";

    /// <summary>The harbour falls silent behind these, as it does behind a screen that covers it.</summary>
    static readonly Type[] _QuietWindows = [typeof(DailyRewardWindow), typeof(OfferWindow)];

    [Dependency] readonly UIPanelService _UIService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    protected override void SubscribeOnSignals()
    {
        Single<ShipEquippedSignal>(_ => "SelectShip");
        Single<ShipAlreadyEquippedSignal>(_ => Click);
        Single<ItemEquippedOnShipSignal>(_ => "ChangeWeapon");
        Single<UpgradeClickSignal>(signal => signal.Success ? "ClickUpgradeButton" : Click);
        Single<UpgradeResultWheelAnimationSignal>(signal => TrackOf(signal.Result));
        Single<SlotSelectedSignal>(_ => Click);
        Single<SelectShipSound>(_ => Click);
        Single<ShowSlotInfoSignal>(_ => Click);
        Single<ItemPurchasedSoundSignal>(_ => "PurchaseItem");
        Single<StartBattleSoundSignal>(_ => "ToBattleButton");
        Single<ShopBuyButtonSoundSignal>(_ => "Click03");
        Single<PlaySoundSignal>(signal => signal.TrackName);

        foreach (var state in _UIService.States.OfType<ICoveringUIState>().Select(state => state.GetType()))
        {
            _UIService.AddCallbackToState(state, UIPanelService.CallbackType.Enter, () => MuteHarbour(true));
            _UIService.AddCallbackToState(state, UIPanelService.CallbackType.Exit, () => MuteHarbour(false));
        }

        _UIWindowsService.WindowOpened += OnWindowOpened;
        _UIWindowsService.WindowClosed += OnWindowClosed;
    }

    protected override void UnsubscribeOnSignals()
    {
        base.UnsubscribeOnSignals();
        _UIWindowsService.WindowOpened -= OnWindowOpened;
        _UIWindowsService.WindowClosed -= OnWindowClosed;
    }

    static string TrackOf(UpgradeResult result) => result switch
    {
        UpgradeResult.Failure => "FailUpgrade",
        UpgradeResult.EpicFailure => "EpicFailUpgrade",
        UpgradeResult.Success => "NormalUpgrade",
        UpgradeResult.UltraSuccess => "UltraUpgrade",
        _ => "",
    };

    void Single<TSignal>(Func<TSignal, string> track) => Play(track, single: true);

    void OnWindowOpened(string id, Type windowType)
    {
        if (_QuietWindows.Contains(windowType))
            MuteHarbour(true);
    }

    void OnWindowClosed(string id, Type windowType)
    {
        if (_QuietWindows.Contains(windowType))
            MuteHarbour(_UIService.CurrentState is ICoveringUIState);
    }

    void MuteHarbour(bool mute) => AudioService.MuteVolumeAudioGroup(SoundGroup.Effects, mute);
}
