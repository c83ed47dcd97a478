using Quill.Tasks;

namespace Zeph.UI;

/// <summary>What the player is told when a list has stopped. The words stand here, since the texts may be what is broken.</summary>
public static class Failures
{
    static Choice Quit => new("Quit", App.Current.Quit);
    static Choice Restart => new("Start again", App.Current.Restart);

    public static void CannotStart(Task task, Exception exception) => MessageScreen.Show(
        "The game could not start",
        "Something that it needs is missing or damaged. Start again; if it happens once more, install the game anew.",
        Describe(task, exception), Quit, Restart);

    public static void CannotLoad(Task task, Exception exception, Action retry) => MessageScreen.Show(
        "Loading has stopped",
        "The next screen could not be loaded. Try again; if it happens once more, install the game anew.",
        Describe(task, exception), Quit, new Choice("Try again", retry));

    /// <summary>A context is half taken down, so nothing in this run can be trusted any more.</summary>
    public static void CannotGoOn(Task task, Exception exception) => MessageScreen.Show(
        "The game cannot go on",
        "The last screen could not be closed properly, so the game has to start again.",
        Describe(task, exception), Quit, Restart);

    public static void BattleDidNotLoad(Task task, Exception exception) => MessageScreen.Show(
        "The battle could not be loaded",
        "You are back in port and can try again.",
        Describe(task, exception), new Choice("Close"));

    public static void FileIsDamaged(string fault) => MessageScreen.Show(
        "A file of the game is damaged",
        "You can play on, but something may be missing or look wrong. To mend it, install the game anew.",
        fault, Quit, new Choice("Play on"));

    /// <summary>The interface itself is broken. Returns when the player has read it.</summary>
    public static void CannotShowAnything(string fault)
    {
        string text = $"The game cannot show its screens, since a file is missing or damaged. Install the game anew.\n\n{fault}";
        Log.Error(text);
        if (!App.Current.IsSteady)
            App.Current.Window?.ShowPlainly($"{text}\n\nPress any key to quit.");
    }

    static string Describe(Task task, Exception exception) => $"{exception.Message}\nStep: {task}";
}
