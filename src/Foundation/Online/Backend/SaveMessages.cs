using Quill.Localization;
using TamberLib.State.SaveSystem;
using Zeph.UI;

namespace Zeph.Online.Backend;

/// <summary>The messages to the player about problems with their save. None of the choices here deletes or overwrites a save.</summary>
public static class SaveMessages
{
    static OnlineSession Session => ContainerHolder.Container.Require<OnlineSession>();

    static Choice Quit => new(Text("Quit"), App.Current.Quit);

    /// <summary>The start-up has stopped at the save.</summary>
    public static MessageScreen CannotOpen(SaveException failure)
    {
        var retry = new Choice(Text("TryAgain"), App.Current.Restart);
        bool isUnreadable = failure.Fault is SaveFault.Damaged or SaveFault.OtherKey;
        if (isUnreadable && Session.Server is not null)
            return Show("ServerHasIt", Quit, retry, new Choice(Text("FetchProfile"), StartAfresh));

        // The player may now put a backup in its place, for which Windows must not see it open.
        if (isUnreadable)
            CloseSave();
        return isUnreadable
            ? Show($"{failure.Fault}", new Choice(Text("StartAfresh"), StartAfresh), Quit, retry)
            : Show($"{failure.Fault}", Quit, retry);

        MessageScreen Show(string reason, params Choice[] choices) =>
            MessageScreen.Show(Text("CannotOpen/Title"), Text($"CannotOpen/{reason}"), failure.Message, choices);
    }

    public static MessageScreen CannotSave(SaveException failure, Action retry)
    {
        string reason = failure.Fault is SaveFault.DiskFull or SaveFault.Replaced ? $"{failure.Fault}" : "Refused";
        return MessageScreen.Show(
            Text("CannotSave/Title"), Text($"CannotSave/{reason}"), failure.Message, Quit, new Choice(Text("TryAgain"), retry));
    }

    public static MessageScreen CommandFailed(string detail) => MessageScreen.Show(
        Text("CommandFailed/Title"), Text("CommandFailed/Text"), detail, Quit, new Choice(Text("Restart"), App.Current.Restart));

    static void StartAfresh()
    {
        CloseSave();
        try
        {
            Log.Info($"The old save is kept as {SqliteStorage.SetAside(Session.SaveFolder)}.");
            App.Current.Restart();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            CannotOpen(new SaveException(SaveFault.Inaccessible, exception.Message, exception));
        }
    }

    static void CloseSave() => ContainerHolder.Container.Resolve<IStorage>()?.Dispose();

    static string Text(string key) => LocalizationService.Current.Get("Save/" + key);
}
