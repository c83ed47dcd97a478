namespace Zeph.Events;

/// <summary>The running holiday event.</summary>
[NotBuilt]
public sealed class HolidayEventService
{
    public void RefreshEvent() { }
}
