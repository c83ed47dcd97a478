using Quill.Tasks;
using TamberLib.Tables.Defs;

namespace Zeph.Online.Backend;

/// <summary>Reads the definitions that come with the game.</summary>
public sealed class LoadDefinitions : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => _Container.RegisterInstance(Definitions.Load(App.Current.Content));
}
