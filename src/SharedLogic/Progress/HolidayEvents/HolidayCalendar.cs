/*
 * Turns a yearly list of holidays into dated events. HolidayPages reads the calendar from its
 * content file, checks the holidays that have a fixed day, and adds one HolidayEventDef for each
 * holiday and year, followed by its HolidayRewardDef rows. The rewards point to their event by the
 * id that EventOf builds from holiday and year. HolidayEventModule finds a player's past events by
 * the same id, so points from one year do not carry over to the next.
 */
using System.Globalization;
using TamberLib.Tables.Defs;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>The holidays that come back every year. Each year's holiday is a new event, with an id like "ghost_fleet_2031".</summary>
[ContentKind]
public sealed class HolidayCalendar
{
    public const string Path = "Config/HolidayCalendar";

    public required int FirstYear { get; init; }
    public required int LastYear { get; init; }
    public required IReadOnlyList<Holiday> Holidays { get; init; }

    /// <summary>One holiday. It begins at midnight UTC.</summary>
    public sealed record Holiday
    {
        public required string Id { get; init; }
        public required HolidayType Type { get; init; }
        /// <summary>
        /// Month and Day are not read when DaysToEaster is set, so they can be left out there.
        /// </summary>
        public int Month { get; init; }
        public int Day { get; init; }

        /// <summary>For a holiday that begins this many days before Easter Sunday, instead of a month and a day.</summary>
        public int? DaysToEaster { get; init; }

        public required int DurationInDays { get; init; }
        public required int FreePoints { get; init; }
        public required int FreePointsEveryHours { get; init; }
        public required int DailyShipWinPoints { get; init; }
        /// <summary>
        /// Rewards with the same Cost form one step and are paid together.
        /// </summary>
        public required IReadOnlyList<Reward> Rewards { get; init; }

        /// <summary>
        /// DaysToEaster wins whenever it is set, even to 0, which means Easter Sunday itself; 7
        /// means the Sunday before. Otherwise the DateTime constructor throws for a day that the
        /// year lacks, which is why AddRows tests Month and Day first.
        /// </summary>
        public DateTime StartIn(int year) => DaysToEaster is { } days
            ? Easter.SundayOf(year).AddDays(-days)
            : new DateTime(year, Month, Day, 0, 0, 0, DateTimeKind.Utc);
    }

    /// <summary>One item of a step.</summary>
    public sealed record Reward(int Cost, string ItemId, int Count);
}

/// <summary>Expands the calendar into the tables of events and their rewards.</summary>
sealed class HolidayPages : IDefinitionsSource
{
    const int YearWithoutLeapDay = 2001, MonthsOfYear = 12;

    public void AddRows(Definitions defs, ContentFiles files)
    {
        var calendar = files.Read<HolidayCalendar>(HolidayCalendar.Path);
        foreach (var holiday in calendar.Holidays)
        {
            string place = $"{ContentFiles.DisplayPath(HolidayCalendar.Path + ContentFiles.DataEnding)}, {holiday.Id}";
            // A holiday with neither DaysToEaster nor a month is refused here too, since its Month
            // is 0.
            if (holiday.DaysToEaster is null && !IsInEveryYear(holiday.Month, holiday.Day))
                throw new ContentException(place, $"not every year has a day {holiday.Day} in month {holiday.Month}");

            // Both ends count: 2030 to 2032 gives three events.
            for (int year = calendar.FirstYear; year <= calendar.LastYear; year++)
            {
                var row = EventOf(holiday, year);
                defs.Add(row, place);
                foreach (var (cost, itemId, count) in holiday.Rewards)
                    defs.Add(new HolidayRewardDef { EventId = row.Id, Cost = cost, ItemId = itemId, Count = count }, place);
            }
        }
    }

    /// <summary>
    /// The month is tested first because DaysInMonth throws outside 1 to 12. February has 28 days
    /// in the year used here, so a holiday on its 29th is refused.
    /// </summary>
    static bool IsInEveryYear(int month, int day) =>
        month is >= 1 and <= MonthsOfYear && day >= 1 && day <= DateTime.DaysInMonth(YearWithoutLeapDay, month);

    /// <summary>
    /// The wait is converted from hours to seconds: 4 hours become 14400.
    /// </summary>
    static HolidayEventDef EventOf(HolidayCalendar.Holiday holiday, int year) => new()
    {
        Id = string.Create(CultureInfo.InvariantCulture, $"{holiday.Id}_{year}"),
        ContentId = holiday.Id,
        Type = holiday.Type,
        StartTimeTicks = holiday.StartIn(year).Ticks,
        DurationInDays = holiday.DurationInDays,
        FreePoints = holiday.FreePoints,
        FreePointsSecondsOfRepeat = (int)(holiday.FreePointsEveryHours * TimeSpan.SecondsPerHour),
        DailyShipWinPoints = holiday.DailyShipWinPoints,
        MainReweardOnPreview = true,
    };
}
