using MessagePack;
using TamberLib.Modules;
using VantorDI;

namespace TamberLib.HolidayEvents;

/// <summary>The event in which the player takes part.</summary>
[MessagePackObject]
public sealed class HolidayEventModuleState
{
    /// <summary>Empty when there is none.</summary>
    [Key(1)] public string CurrentEventId = "";

    [Key(2)] public int EventPoints;
    [Key(3)] public long FreePointsTimeOfEnd;
    [Key(4)] public List<int> ClaimedSteps = [];
}

/// <summary>The holiday events. So far it only answers what the inventory asks: the player never joins one.</summary>
[NotBuilt]
public sealed class HolidayEventModule(ISharedLogic logic) : SharedLogicModule<HolidayEventModuleState>(logic)
{
    [Dependency] readonly Dictionary<string, HolidayEventDef> _HolidayEventDefsDict = null!;

    public string CurrentEventId => State.CurrentEventId;

    public bool EventIsActive(string eventId, DateTime now) =>
        _HolidayEventDefsDict.TryGetValue(eventId, out var def)
        && def.StartTimeTicks <= now.Ticks && now.Ticks < def.StartTimeTicks + def.DurationInDays * TimeSpan.TicksPerDay;
}
