using Quill.UI.Notifications;

namespace Zeph.Shop;

/// <summary>The badge for what the shop gives away today. It waits for the header to set it up.</summary>
public sealed class AvailableItemBadgeWidget : BadgeNotificationWidget
{
    public const string NEW_ITEM_PATH = "Shop/AvailableItem";

    protected override bool InitializeOnAwake => false;

    public void Setup()
    {
        Path = NEW_ITEM_PATH;
        Initialize();
    }
}
