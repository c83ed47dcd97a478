using TamberLib;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Signals;
using static Zeph.Localization.Constants;
using static Zeph.UI.Notifications.MenuNotificationIconType;
using Keys = Zeph.Localization.Constants.Notifications;

namespace Zeph.UI.Notifications;

/// <summary>Turns signals into toasts, in every context. To show one, fire its signal.</summary>
public sealed class GlobalNotificationService : NotificationService<MenuNotificationDescriptor, MenuNotificationWidget>
{
    [Dependency] readonly NotificationScreen _NotificationScreen = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    protected override RectTransform GetRoot() => _NotificationScreen.NotificationRoot;

    protected override void Initialize()
    {
        ToastOn<ShipAlreadyEquippedSignal>(Info, Keys.ShipAlreadyEquipped);
        ToastOn<ComingSoonSignal>(Info, Keys.ComingSoonKey);
        ToastOn<CopyToClipboardSignal>(Info, Keys.CopiedToClipboardKey);
        ToastOn<MergeAdditionalItemNullSignal>(Info, Keys.MergeAdditionalItemNullKey);
        ToastOn<RookiePathCantStageClaimSignal>(Info, Keys.RookiePathCantStageClaimKey);
        ToastOn<ReportSendNotificationSignal>(Info, Keys.ReportSendKey);
        ToastOn<ModeratorStateUpdatedNotificationSignal>(Success, Keys.ModeratorUpdatedKey);
        ToastOn<ReportBlockedNotificationSignal>(Fail, Keys.ReportBlockedKey);
        ToastOn<RequirementsNotPassSignal>(Info, signal => signal.Requirement);
        ToastOn<BackendConnectionChangedSignal>(Info, signal => signal.Message);
        ToastOn<ErrorPromoCodeSignal>(Fail, signal => signal.Message);
        ToastOn<BanChatNotificationSignal>(Info, signal => _Localization.Get(Keys.GetBanChatKey(signal.BanReason)));
        ToastOn<ItemEquippedOnShipSignal>(Success, Describe);
        SignalBus.Subscribe<ShipEquippedSignal>(OnShipEquipped, this);
        SignalBus.Subscribe<SetNotificationOffsetSignal>(signal => _NotificationScreen.Offset = signal.Offset, this);
    }

    void ToastOn<TSignal>(MenuNotificationIconType icon, string key) => ToastOn<TSignal>(icon, _ => _Localization.Get(key));

    void ToastOn<TSignal>(MenuNotificationIconType icon, Func<TSignal, string> message) =>
        SignalBus.Subscribe<TSignal>(signal => EnqueueNotificationWithCurrentManager(new(message(signal), icon)), this);

    void OnShipEquipped(ShipEquippedSignal signal)
    {
        if (signal.ByChooseMenu)
            EnqueueNotificationWithCurrentManager(new(_Localization.Get(Keys.ShipEquipped)));
    }

    /// <summary>An emptied slot is described by its new state, as in "No escort", which cannot be "fitted".</summary>
    string Describe(ItemEquippedOnShipSignal change) => string.IsNullOrEmpty(change.ItemModelId)
        ? NameOf(SharedStringKeys.GetDefaultItemForSlotKey(change.SlotType))
        : _Localization.Format(Keys.ItemEquippedOnShipKey, NameOf(change.ItemModelId));

    string NameOf(string itemId) => _Localization.Get(ItemTexts.SharedKey(itemId));
}
