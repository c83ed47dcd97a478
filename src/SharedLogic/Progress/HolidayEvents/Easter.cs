namespace TamberLib.Progress.HolidayEvents;

static class Easter
{
    const int DaysOfWeek = 7, MoonCycleInYears = 19, MoonMonthInDays = 30, EpactOfCentury = 24;

    /// <summary>The first Sunday after the first full moon of spring, as the church calculates both; valid from 1900 to 2199.</summary>
    public static DateTime SundayOf(int year)
    {
        int yearOfCycle = year % MoonCycleInYears;
        int age = (19 * yearOfCycle + EpactOfCentury) % MoonMonthInDays;

        // The last month of spring is a day short, and no two years of a cycle share a full moon.
        if (age == 29 || (age == 28 && yearOfCycle > 10))
            age--;
        var fullMoon = new DateTime(year, 3, 21, 0, 0, 0, DateTimeKind.Utc).AddDays(age);
        return fullMoon.AddDays(DaysOfWeek - (int)fullMoon.DayOfWeek);
    }
}
