using TamberLib.Tables;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>The occasions for which there are events.</summary>
public enum HolidayType { Christmas, Easter, USIndependenceDay, Halloween, Launch, SpringFestival, GlobalRelease }

/// <summary>One holiday of one year.</summary>
public sealed class HolidayEventDef
{
    public string Id = "";

    /// <summary>Names the pictures that the port shows for it.</summary>
    public string ContentId = "";

    public HolidayType Type;

    /// <summary>The tokens that a click gives, and how long until the next one.</summary>
    public int FreePoints, FreePointsSecondsOfRepeat;

    public long StartTimeTicks;
    public int DurationInDays;

    /// <summary>The tokens for each ship's first impressive battle of the day.</summary>
    public int DailyShipWinPoints;

    public bool MainReweardOnPreview;

    /// <summary>The id under which the event's token has its name and its icon, such as "currency_holiday_halloween".</summary>
    public string TokenLook => $"{CurrencyConstants.HolidayCurrencyItemId}_{Type.ToString().ToLowerInvariant()}";

    public DateTime StartTime => new(StartTimeTicks, DateTimeKind.Utc);

    /// <summary>The first tick after the event.</summary>
    public long EndTimeTicks => StartTimeTicks + DurationInDays * TimeSpan.TicksPerDay;

    public DateTime EndTime => new(EndTimeTicks, DateTimeKind.Utc);

    public bool IsActiveAt(DateTime now) => StartTimeTicks <= now.Ticks && now.Ticks < EndTimeTicks;
}

/// <summary>One item of a step of an event. All rows with the same cost form one step.</summary>
public sealed class HolidayRewardDef
{
    public string EventId = "";

    /// <summary>The points that unlock the step. They are not spent on it.</summary>
    public int Cost;

    public string ItemId = "";
    public int Count;
}
