using MessagePack;
using TamberLib.Modules;

namespace TamberLib.Players;

/// <summary>A player is in one of the first four; the other two are for settings that name groups.</summary>
public enum ExtendedTestGroup : byte { C, D, E, F, None, All }

[MessagePackObject]
public sealed class ABTestingModuleState;

/// <summary>Sorts players into groups for experiments, by the first byte of their id.</summary>
public sealed class ABTestingModule(ISharedLogic logic) : SharedLogicModule<ABTestingModuleState>(logic)
{
    const int ExtendedGroups = 4;

    public bool IsInExperimentGroup => FirstByte % 2 == 0;

    public ExtendedTestGroup ExtendedTestGroup => (ExtendedTestGroup)(FirstByte % ExtendedGroups);

    byte FirstByte => SharedLogic.PlayerId.ToByteArray()[0];
}
