using Quill.Services;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using Vantor.Devices;
using VantorDI;

namespace Zeph.Online.Backend;

/// <summary>Notes in the player's state which version of the game is running.</summary>
public sealed class GameVersionService : ILoadableService
{
    [Dependency] readonly GameVersionModule _GameVersionModule = null!;

    public string Version => _GameVersionModule.LastApplicationVersion;

    public void Load() => SharedLogicCommand.GameVersionModule.ApplicationVersionLoaded(Device.AppVersion);
}
