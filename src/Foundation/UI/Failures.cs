using System.Reflection;
using Quill.Hosting;
using Quill.Localization;
using Zeph.Online.Matchmaking;

namespace Zeph.UI;

/// <summary>
/// The messages to the player when a task list has failed. The English texts are here because the text files may be what is broken; those
/// files contain only the translations.
/// </summary>
public static class Failures
{
    static readonly Dictionary<string, string> _English = new()
    {
        ["Failure/Start/Title"] = "The game could not start",
        ["Failure/Start/Text"] = "Something it needs is missing or damaged. Restart the game; if it happens again, reinstall it.",
        ["Failure/Start/IsRunning"] = "It may already be running: go back to it, or close it and start again.",
        ["Failure/Start/NoFolder"] = "It cannot write to its folder. Give it permission, or free up some space on the disk.",
        ["Failure/Load/Title"] = "Loading failed",
        ["Failure/Load/Text"] = "The next screen could not be loaded. Try again; if it keeps happening, reinstall the game.",
        ["Failure/GoOn/Title"] = "The game cannot continue",
        ["Failure/GoOn/Text"] = "The last screen could not be closed properly, so the game has to restart.",
        ["Failure/Battle/Title"] = "The battle could not be loaded",
        ["Failure/Battle/Text"] = "You are back in port and can try again.",
        ["Failure/Battle/NoAnswer"] = "There was no response.",
        ["Failure/Battle/Refused"] = "Entry to the battle was refused.",
        ["Failure/File/Title"] = "A game file is damaged",
        ["Failure/File/Text"] = "You can play on, but something may be missing or look wrong. To fix it, reinstall the game.",
        ["Failure/NoMemory"] = "The computer is out of memory. Close other programs.",
        ["Failure/Log"] = "Details are in {0}",
        ["Failure/Quit"] = "Quit",
        ["Failure/Restart"] = "Restart",
        ["Failure/Retry"] = "Try again",
        ["Failure/Close"] = "Close",
        ["Failure/PlayOn"] = "Play on",
    };

    public static IEnumerable<string> Keys => _English.Keys;

    static Choice Quit => new(Text("Quit"), App.Current.Quit);
    static Choice Restart => new(Text("Restart"), App.Current.Restart);

    public static void CannotStart(Exception exception) => Show("Start", exception, Quit, Restart);

    public static void FolderIsRefused(DataFolderException exception) => MessageScreen.Show(
        Text("Start/Title"), Text(exception.IsInUse ? "Start/IsRunning" : "Start/NoFolder"),
        $"{exception.Folder}\n{exception.InnerException?.Message}", Quit, Restart);

    public static void CannotLoad(Exception exception, Action retry) =>
        Show("Load", exception, Quit, new Choice(Text("Retry"), retry));

    /// <summary>A context is only partly unloaded, so nothing in this run can be trusted any more.</summary>
    public static void CannotGoOn(Exception exception) => Show("GoOn", exception, Quit, Restart);

    public static void BattleDidNotLoad(Exception exception) => Show("Battle", exception, new Choice(Text("Close")));

    public static void FileIsDamaged(string fault) =>
        MessageScreen.Show(Text("File/Title"), Text("File/Text"), fault, Quit, new Choice(Text("PlayOn")));

    /// <summary>The interface itself is broken. Returns when the player has read it.</summary>
    public static void CannotShowAnything(string fault)
    {
        string text = $"The game cannot show its screens because a file is missing or damaged. Reinstall the game.\n\n{fault}";
        Log.Error(text);
        if (!App.Current.IsSteady)
            App.Current.Window?.ShowErrorBox(text);
    }

    /// <summary>Null for a key that is not one of these messages.</summary>
    public static string? English(string key) => _English.GetValueOrDefault(key);

    static void Show(string failure, Exception exception, params Choice[] choices)
    {
        string log = string.Format(Text("Log"), App.Current.Data.PathOf(LogFile.Name));
        if (exception.GetBaseException() is OutOfMemoryException)
            MessageScreen.Show(Text(failure + "/Title"), Text("NoMemory"), log, choices);
        else
            MessageScreen.Show(Text(failure + "/Title"), Text(failure + "/Text"), $"{Cause(exception)}\n{log}", choices);
    }

    /// <summary>Messages from files and from the system are not translated, because they help whoever fixes the problem.</summary>
    static string Cause(Exception exception) => exception switch
    {
        NoBattleException { WasRefused: true } => Text("Battle/Refused"),
        NoBattleException or TimeoutTask.TimeoutException => Text("Battle/NoAnswer"),

        // The runtime wraps what a static constructor or a reflected call throws, and its own message does not say what happened.
        TypeInitializationException or TargetInvocationException when exception.InnerException is { } inner => Cause(inner),
        _ => exception.Message,
    };

    static string Text(string key) => LocalizationService.Current.Get("Failure/" + key);
}
