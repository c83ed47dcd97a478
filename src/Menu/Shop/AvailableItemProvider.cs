using Quill.Signals;
using Quill.UI.Notifications;

namespace Zeph.Shop;

/// <summary>Counts what the shop still gives away today.</summary>
public sealed class AvailableItemProvider : BadgeNotificationProvider
{
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override string Path => AvailableItemBadgeWidget.NEW_ITEM_PATH;

    public override void OnRegistered()
    {
        Recount();
        _SignalBus.Subscribe<ShopItemRefreshedSignal>(_ => Recount(), this);
    }

    public override void OnUnregistered() => _SignalBus.UnSubscribeFromAll(this);

    void Recount() => Value.Value = _ShopService.TabsOfFreePacks.Count;
}
