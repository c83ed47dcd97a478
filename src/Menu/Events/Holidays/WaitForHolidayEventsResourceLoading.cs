using Quill.Tasks;
using VantorDI;

namespace Zeph.Events.Holidays;

/// <summary>Lets the port have its holiday's decoration.</summary>
public sealed class WaitForHolidayEventsResourceLoading : AutoCompletedTask
{
    [Dependency] readonly EventResourceLoader? _EventResourceLoader;

    protected override void AutoCompletedRun() => _EventResourceLoader?.LoadResource();
}
