using System.Collections;
using Quill.Localization;
using Quill.UI.Windows;
using TamberLib;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Bundles;

/// <summary>The messages to the player when content cannot be fetched. Each routine ends when the player has answered.</summary>
static class BundleMessages
{
    static ILocalization Texts => LocalizationService.Current;

    public static IEnumerator AskToRetry(IWindowsService windows) =>
        Warn(windows, Texts.Get(BundleLoadingError), Texts.Get(CheckInternetConnection), Texts.Get(RetryText));

    public static IEnumerator TellOfNewerServer(IWindowsService windows) =>
        Warn(windows, Texts.Get("Window/GameIsOlder"), Texts.Get("Window/GameIsOlderAdvice"), Texts.Get(OkText));

    public static IEnumerator AskForSpace(IWindowsService windows, long megabytes) =>
        Warn(windows, Texts.Get(NotEnoughSpace), Texts.Format(ClearSpaceAdvice, megabytes), Texts.Get(OkText));

    static IEnumerator Warn(IWindowsService windows, string text, string description, string button)
    {
        bool answered = false;
        var setup = new ForceWarningWindow.SetupData(Texts.Get(WarningText), text, description, ButtonType.Blue, button);
        windows.ScheduleWindowOpening(typeof(ForceWarningWindow), WindowsParameters.DefaultCritical, setup, _ => answered = true);
        yield return Wait.Until(() => answered);
    }
}
