namespace TamberLib.HolidayEvents;

/// <summary>The occasions for which there are events.</summary>
public enum HolidayType { Christmas, Easter, USIndependenceDay, Halloween, Launch, SpringFestival, GlobalRelease }

/// <summary>The definition of a holiday event.</summary>
public sealed class HolidayEventDef
{
    public string Id = "";
    public string ContentId = "";
    public HolidayType Type;
    public int FreePoints;
    public int FreePointsSecondsOfRepeat;
    public long StartTimeTicks;
    public int DurationInDays;
    public int DailyShipWinPoints;
    public bool MainReweardOnPreview;
}
