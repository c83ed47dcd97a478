/*
 * Creates the SharedLogicCore and registers it as ISharedLogic, followed by the tables of the
 * definitions and, if wanted, the modules. The profile and the definitions must already be in the
 * container. With a backend, the profile first goes through UnsentCommands.CatchUp, and the logic
 * is built from the result; with local state it is used as it is.
 */
using Quill.Tasks;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;

namespace Zeph.Online.Backend;

/// <summary>Builds the shared logic from the profile and the definitions, and makes their tables injectable.</summary>
/// <param name="registerModules">Makes the modules injectable too.</param>
public sealed class LoadSharedLogic(bool registerModules) : AutoCompletedTask
{
    [Dependency] readonly UserProfile _UserProfile = null!;
    [Dependency] readonly Definitions _Definitions = null!;
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly IStorage _Storage = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        // Null without a server. Worked out first, because CatchUp and the logic must both get the
        // same value.
        var leaderboards = _Session.Server is { } server ? LeaderboardsController.FeatureFor(server) : null;
        var profile = _UserProfile;
        if (!_ConnectionSettings.UseLocalState)
        {
            profile = UnsentCommands.CatchUp(
                _UserProfile, _Storage, _Definitions, _ConnectionSettings.SharedConfig, leaderboards, out bool isProgressMissing);
            // Set only on this path; local state leaves the session's value untouched.
            _Session.IsProgressMissing = isProgressMissing;
        }

        var logic = new SharedLogicCore(profile, _Definitions, leaderboards);
        _Container.RegisterInstance<ISharedLogic>(logic);
        SharedLogicCore.RegisterDefsInContainer(_Definitions, _Container);
        if (registerModules)
            logic.RegisterModulesInContainer(_Container);
    }
}
