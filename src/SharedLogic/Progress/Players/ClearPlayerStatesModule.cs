using TamberLib.State.Commands;

namespace TamberLib.Progress.Players;

[MessagePackObject]
public sealed class ClearPlayerStatesModuleState;

/// <summary>Resets the account. The modules are not reloaded, so the game must be restarted afterwards.</summary>
public sealed class ClearPlayerStatesModule(ISharedLogic logic) : SharedLogicModule<ClearPlayerStatesModuleState>(logic)
{
    [SharedCommand]
    public void ClearPlayerStates()
    {
        foreach (var module in SharedLogic.ModulesByPriority())
            module.MakeDefaultState();
    }
}
