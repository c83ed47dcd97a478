using Quill.Localization;
using Zeph.Profile.Inventory;

namespace Zeph.Events;

public static class PaidOutNote
{
    /// <summary>Says in advance that a ship among the rewards is paid out because the player already has her, or hides the text.</summary>
    public static void SaysIfPaidOut(this Text note, string itemId, int count, InventoryService inventory, TextIconRegister icons)
    {
        var (worthId, worthCount) = inventory.WorthOf(itemId, count).FirstOrDefault((itemId, count));
        if (note.Shown(worthId != itemId).Object.Active)
        {
            var name = new LocalizedString(Constants.SharedStringKeys.GetItemNameKey(itemId));
            note.Says("Reward/PaidOut", name, icons.Price(worthId, worthCount));
        }
    }
}
