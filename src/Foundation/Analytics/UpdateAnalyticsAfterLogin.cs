using Quill.Tasks;

namespace Zeph.Analytics;

/// <summary>Tells every sink that the player has logged in.</summary>
public sealed class UpdateAnalyticsAfterLogin : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => _Container.ResolveAll<IAnalyticsIntegration>().ForEach(sink => sink.UpdateAfterLogin());
}
