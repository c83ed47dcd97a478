using Quill.Localization;
using Quill.UI.Windows;
using TamberLib.Trade.Shop;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;

namespace Zeph.Shop;

/// <summary>The message that every failed purchase shows.</summary>
static class PurchaseDialogs
{
    /// <param name="packId">The description names the goods in it.</param>
    public static void ShowPurchaseFailed(
        this IWindowsService windows, ShopModule shop, string packId, string descriptionKey = SharedStringKeys.PurchaseFailedDescription)
    {
        var texts = LocalizationService.Current;
        string goods = shop.NameKeyOf(packId) is { } nameKey ? texts.Get(nameKey) : packId;
        windows.ScheduleWindowOpening<ForceWarningWindow, ForceWarningWindow.WindowResult, ForceWarningWindow.SetupData>(
            WindowsParameters.DefaultCritical with { BackButtonSupported = true },
            new(
                texts.Get(SharedStringKeys.PurchaseFailed), texts.Format(descriptionKey, goods), Description: "", ButtonType.Blue,
                texts.Get(SharedStringKeys.OkText)));
    }

    /// <summary>The key of a pack's name. A pack without a name uses that of the first item in it. Null for an unknown pack.</summary>
    public static string? NameKeyOf(this ShopModule shop, string packId) => shop.GetPurchaseDef(packId) switch
    {
        { ShopDef.Name: { Length: > 0 } name } => name,
        { PackDefs: [var first, ..] } => SharedStringKeys.GetItemNameKey(first.ItemId),
        _ => null,
    };
}
