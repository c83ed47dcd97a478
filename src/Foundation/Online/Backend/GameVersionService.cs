using Quill.Services;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using Vantor.Devices;

namespace Zeph.Online.Backend;

/// <summary>
/// Stores in the player's state which version of the game is running, and on the device which version's news was last shown.
/// </summary>
public sealed class GameVersionService : ILoadableService
{
    public const string LastAppVersionKey = "LastAppVersion";

    [Dependency] readonly GameVersionModule _GameVersionModule = null!;

    public bool HasNews => Preferences.GetString(LastAppVersionKey) != Build.Version;

    static Preferences Preferences => App.Current.Preferences;

    public void Load()
    {
        // Nothing is new to a player who has not played an older version.
        if (_GameVersionModule.LastApplicationVersion == GameVersionModule.DefaultApplicationVersion)
            RememberNews();
        SharedLogicCommand.GameVersionModule.ApplicationVersionLoaded(Device.AppVersion);
    }

    public void RememberNews()
    {
        Preferences.SetString(LastAppVersionKey, Build.Version);
        Preferences.Flush();
    }
}
