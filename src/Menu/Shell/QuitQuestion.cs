/*
 * Builds the quit dialog from texts fetched at the moment of asking, so they follow the current
 * language, and hands it App.Current.Quit as the action to run.
 */
using Quill.UI.Windows;
using TamberLib;
using Zeph.UI.Windows;

namespace Zeph.Shell;

/// <summary>Asks a player in port whether to quit the game.</summary>
static class QuitQuestion
{
    public static void Ask(IWindowsService windows, ILocalization localization)
    {
        var question = new DialogWindow.SetupData(
            localization.Get("Port/Quit"), localization.Get("Port/QuitQuestion"), localization.Get("Port/QuitNote"),
            CancelText: localization.Get("Port/Stay"), OkText: localization.Get("Port/Quit"));
        DialogWindow.Ask(windows, WindowsParameters.Default, question, App.Current.Quit);
    }
}
