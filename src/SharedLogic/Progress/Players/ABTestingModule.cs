using TamberLib.Remote.ServerShared;

namespace TamberLib.Progress.Players;

/// <summary>Players are in one of the first four groups; the other two are for settings that name groups.</summary>
public enum ExtendedTestGroup : byte { C, D, E, F, None, All }

[MessagePackObject]
public sealed class ABTestingModuleState;

/// <summary>Sorts players into groups for experiments, by the first byte of their id.</summary>
public sealed class ABTestingModule(ISharedLogic logic) : SharedLogicModule<ABTestingModuleState>(logic)
{
    const int ExtendedGroups = 4;

    public bool IsInExperimentGroup => AbTesting.IsInExperimentGroup(SharedLogic.PlayerId);

    public ExtendedTestGroup ExtendedTestGroup => (ExtendedTestGroup)(SharedLogic.PlayerId.ToByteArray()[0] % ExtendedGroups);
}
