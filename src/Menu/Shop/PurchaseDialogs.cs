using Quill.UI.Windows;
using TamberLib.Localization;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants;

namespace Zeph.Shop;

/// <summary>What every way to buy says when it fails.</summary>
static class PurchaseDialogs
{
    /// <param name="id">The pack or product, which the description names.</param>
    public static void ShowPurchaseFailed(
        this IWindowsService windows, ILocalization texts, string id, string descriptionKey = SharedStringKeys.PurchaseFailedDescription) =>
        windows.ScheduleWindowOpening<ForceWarningWindow, ForceWarningWindow.WindowResult, ForceWarningWindow.SetupData>(
            WindowsParameters.DefaultCritical with { BackButtonSupported = true },
            new(
                texts.Get(SharedStringKeys.WarningText), texts.Get(SharedStringKeys.PurchaseFailed), texts.Format(descriptionKey, id),
                ButtonType.Blue, texts.Get(SharedStringKeys.OkText)));
}
