using System.Collections;
using Quill.UI.Windows;
using TamberLib.Localization;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Bundles;

/// <summary>What the player is told when content cannot be had. Each routine ends when the player has answered.</summary>
static class BundleMessages
{
    public static IEnumerator AskToRetry(IWindowsService windows, ILocalization texts) =>
        Warn(windows, texts, texts.Get(BundleLoadingError), texts.Get(CheckInternetConnection), texts.Get(RetryText));

    public static IEnumerator TellOfNewerServer(IWindowsService windows, ILocalization texts) =>
        Warn(windows, texts, texts.Get("Window/GameIsOlder"), texts.Get("Window/GameIsOlderAdvice"), texts.Get(OkText));

    public static IEnumerator AskForSpace(IWindowsService windows, ILocalization texts, long megabytes) =>
        Warn(windows, texts, texts.Get(NotEnoughSpace), texts.Format(ClearSpaceAdvice, megabytes), texts.Get(OkText));

    static IEnumerator Warn(IWindowsService windows, ILocalization texts, string text, string description, string button)
    {
        bool answered = false;
        var setup = new ForceWarningWindow.SetupData(texts.Get(WarningText), text, description, ButtonType.Blue, button);
        windows.ScheduleWindowOpening(typeof(ForceWarningWindow), WindowsParameters.DefaultCritical, setup, _ => answered = true);
        yield return Wait.Until(() => answered);
    }
}
