using Quill.UI.Notifications;

namespace Zeph.Shop;

/// <summary>The badge for items that have become available in a shop.</summary>
[NotBuilt]
public sealed class AvailableItemProvider : BadgeNotificationProvider
{
    public override string Path => AvailableItemBadgeWidget.NEW_ITEM_PATH;
}
