/*
 * Maps signals from the port's screens to one-shot sound tracks and mutes the effects group while
 * something covers the harbour. SubscribeOnSignals links each signal type to a function that picks
 * its track, then hooks the covering screens and the window events. Screens mute on enter and
 * unmute on exit. The quiet windows also mute on opening, but on closing they leave the decision
 * to the screen beneath them.
 */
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
        PlaySingleOn<ShipEquippedSignal>(_ => "SelectShip");
        PlaySingleOn<ShipAlreadyEquippedSignal>(_ => Click);
        PlaySingleOn<ItemEquippedOnShipSignal>(_ => "ChangeWeapon");
        PlaySingleOn<UpgradeClickSignal>(signal => signal.Success ? "ClickUpgradeButton" : Click);
        // The track depends on how the upgrade ended, through TrackOf.
        PlaySingleOn<UpgradeResultWheelAnimationSignal>(signal => TrackOf(signal.Result));
        PlaySingleOn<SlotSelectedSignal>(_ => Click);
        PlaySingleOn<SelectShipSound>(_ => Click);
        PlaySingleOn<ShowSlotInfoSignal>(_ => Click);
        PlaySingleOn<ItemPurchasedSoundSignal>(_ => "PurchaseItem");
        PlaySingleOn<StartBattleSoundSignal>(_ => "ToBattleButton");
        PlaySingleOn<ShopBuyButtonSoundSignal>(_ => "Click03");
        // Here the sender names the track itself, so a new sound can be played without a new
        // signal type.
        PlaySingleOn<PlaySoundSignal>(signal => signal.TrackName);

        // Callbacks are registered by the runtime class of each state, so a new screen is muted as
        // soon as it implements ICoveringUIState and is listed in States. IShadedUIState alone is
        // not enough, which keeps the chat's harbour audible.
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
        // The window events are plain C# events, so they are detached here by hand, next to the
        // base class's own clean-up.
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

    void PlaySingleOn<TSignal>(Func<TSignal, string> track) => PlayOn(track, single: true);

    void OnWindowOpened(string id, Type windowType)
    {
        if (_QuietWindows.Contains(windowType))
            MuteHarbour(true);
    }

    void OnWindowClosed(string id, Type windowType)
    {
        // A quiet window can close over a covering screen. Asking for the current state keeps the
        // effects muted there, where a plain false would bring the engines back.
        if (_QuietWindows.Contains(windowType))
            MuteHarbour(_UIService.CurrentState is ICoveringUIState);
    }

    void MuteHarbour(bool mute) => AudioService.MuteVolumeAudioGroup(SoundGroup.Effects, mute);
}
