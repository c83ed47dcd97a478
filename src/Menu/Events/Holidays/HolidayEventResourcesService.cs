using System.Text.Json;
using Quill.Services;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Remote.Backend;

namespace Zeph.Events.Holidays;

/// <summary>Stores the current or next event for the next start, whose loading screen appears before any definitions are loaded.</summary>
public sealed class HolidayEventResourcesService : ILoadableService
{
    public const string EVENT_RESOURCES_DATA_KEY = "EVENT_RESOURCES_DATA";

    static readonly TimeSpan _LookAhead = TimeSpan.FromDays(7);
    static readonly JsonSerializerOptions _FieldsOnly = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly List<HolidayEventDef> _HolidayEventDefs = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    public void Load()
    {
        var preferences = App.Current.Preferences;
        string stored = FindEvent() is { } def ? JsonSerializer.Serialize(def, _FieldsOnly) : "";
        if (stored == (preferences.GetString(EVENT_RESOURCES_DATA_KEY) ?? ""))
            return;
        preferences.SetString(EVENT_RESOURCES_DATA_KEY, stored);
        preferences.Flush();
    }

    HolidayEventDef? FindEvent()
    {
        var now = _SharedTime.Now;
        return _HolidayEventService.CurrentEvent ?? _HolidayEventDefs.Find(def => def.StartTime >= now && def.StartTime < now + _LookAhead);
    }
}
