using Quill.Tasks;

namespace Zeph.Events.Holidays;

/// <summary>Puts the holiday's decoration into the port while it loads.</summary>
public sealed class WaitForHolidayEventsResourceLoading : AutoCompletedTask
{
    [Dependency] readonly EventResourceLoader? _EventResourceLoader;

    protected override void AutoCompletedRun() => _EventResourceLoader?.LoadResource();
}
