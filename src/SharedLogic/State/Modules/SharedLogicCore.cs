using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.Tables.Defs;

namespace TamberLib.State.Modules;

/// <summary>The game's shared logic, ready for commands once constructed.</summary>
public sealed class SharedLogicCore : SharedLogicDefault<Definitions>
{
    /// <summary>The version of the modules' states; older profiles are upgraded to it step by step.</summary>
    public const int ActualStateVersion = 4;

    public SharedLogicCore(UserProfile state, Definitions defs, IFeature? features = null) : base(state, defs, features)
    {
        StateUpgrader.UpgradeState(state, ActualStateVersion, Container);
        foreach (var module in this.ModulesByPriority().OfType<ILoadableModule>())
            module.Load();
    }

    /// <summary>
    /// A command that this version does not know counts as done, so that the serial numbers of two versions stay in step.
    /// </summary>
    public override object? ProcessAutoCommand(CommandContainer envelope) =>
        CommandTable.Find(envelope) is null ? null : base.ProcessAutoCommand(envelope);
}

/// <summary>Creates the profiles of new players. Their modules create their first states when a shared logic is created for them.</summary>
public static class DefaultStateFactory
{
    public static UserProfile MakeDefaultState(Guid userId) =>
        new() { UserId = userId.ToByteArray(), Version = SharedLogicCore.ActualStateVersion };
}
