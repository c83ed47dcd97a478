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
        Toast<ShipAlreadyEquippedSignal>(Info, Keys.ShipAlreadyEquipped);
        Toast<ComingSoonSignal>(Info, Keys.ComingSoonKey);
        Toast<CopyToClipboardSignal>(Info, Keys.CopiedToClipboardKey);
        Toast<MergeAdditionalItemNullSignal>(Info, Keys.MergeAdditionalItemNullKey);
        Toast<RookiePathCantStageClaimSignal>(Info, Keys.RookiePathCantStageClaimKey);
        Toast<ReportSendNotificationSignal>(Info, Keys.ReportSendKey);
        Toast<ModeratorStateUpdatedNotificationSignal>(Success, Keys.ModeratorUpdatedKey);
        Toast<ReportBlockedNotificationSignal>(Fail, Keys.ReportBlockedKey);
        Toast<RequirementsNotPassSignal>(Info, signal => signal.Requirement);
        Toast<BackendConnectionChangedSignal>(Info, signal => signal.Message);
        Toast<ErrorPromoCodeSignal>(Fail, signal => signal.Message);
        Toast<BanChatNotificationSignal>(Info, signal => _Localization.Get(Keys.GetBanChatKey(signal.BanReason)));
        Toast<ItemEquippedOnShipSignal>(Success, Describe);
        SignalBus.Subscribe<ShipEquippedSignal>(OnShipEquipped, this);
        SignalBus.Subscribe<SetNotificationOffsetSignal>(signal => _NotificationScreen.Offset = signal.Offset, this);
    }

    void Toast<TSignal>(MenuNotificationIconType icon, string key) => Toast<TSignal>(icon, _ => _Localization.Get(key));

    void Toast<TSignal>(MenuNotificationIconType icon, Func<TSignal, string> message) =>
        SignalBus.Subscribe<TSignal>(signal => EnqueueNotificationWithCurrentManager(new(message(signal), icon)), this);

    void OnShipEquipped(ShipEquippedSignal signal)
    {
        if (signal.ByChooseMenu)
            EnqueueNotificationWithCurrentManager(new(_Localization.Get(Keys.ShipEquipped)));
    }

    // An emptied slot is described by its new state, as in "No escort", which cannot be "fitted".
    string Describe(ItemEquippedOnShipSignal change) => string.IsNullOrEmpty(change.ItemModelId)
        ? NameOf(SharedStringKeys.GetDefaultItemForSlotKey(change.SlotType))
        : _Localization.Format(Keys.ItemEquippedOnShipKey, NameOf(change.ItemModelId));

    string NameOf(string itemId) => _Localization.Get(ItemTexts.SharedKey(itemId));
}
