using Quill.Tasks;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.SaveSystem;

namespace Zeph.Online.Backend;

/// <summary>
/// After the login at a server's new address, fetches what the player did while the server could not be reached at the old one, and notes
/// the folders of the server's earlier addresses.
/// </summary>
public sealed class FetchUnsentCommands : AutoCompletedTask
{
    [Dependency] readonly UserProfile _UserProfile = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly MessageCoder _Coder = null!;
    [Dependency] readonly IStorage _Storage = null!;

    protected override void AutoCompletedRun()
    {
        if (_Session.Server is null)
            return;
        foreach (string folder in _Session.OtherSaveFolders.Where(folder => File.Exists(Path.Combine(folder, SqliteStorage.FileName))))
            FetchFrom(folder);
    }

    void FetchFrom(string folder)
    {
        try
        {
            using var earlier = new SqliteStorage(folder, _Coder);
            if (!LocalProfile.IsOf(_UserProfile, earlier))
                return;
            _Session.EarlierSaveFolders.Add(folder);
            UnsentCommands.TakeOver(_UserProfile, earlier, _Storage);
        }
        catch (SaveException failure) when (failure.Fault != SaveFault.DiskFull)
        {
            Log.Warning($"Nothing is taken over from the save of another address: {failure.Message}");
        }
    }
}
