using System.Globalization;

namespace Vantor;

/// <summary>How an <see cref="App"/> runs. The default is for tests: no window, frames of 1/60 s, a temporary data folder.</summary>
public sealed record AppOptions
{
    public const double SteadyFrameSeconds = 1.0 / 60;

    /// <summary>The switches that every program with a window understands.</summary>
    public const string Usage = """
          --data DIR         keep settings and progress in this folder
          --size 1920x1080   the size of the window
          --quality 0..3     the graphics quality
          --seed N           the same number rolls the same dice
          --date WHEN        start the game's clock at this time in UTC, such as 2027-03-31T23:59
          --overlay          open the developers' overlay (F12)
          --developer        offer the developers' battle options in the settings
          --shot FILE        save a screenshot and quit
          --after SECONDS    of game time before that screenshot (4)
        """;

    const int FirstYear = 2000, LastYear = 2999;
    const double UsualSecondsBeforeShot = 4;

    static readonly string[] _DateForms = ["yyyy-MM-dd", "yyyy-MM-dd'T'HH:mm", "yyyy-MM-dd'T'HH:mm:ss"];

    /// <summary>Null runs all steps of a frame except drawing. The caller owns the window, so several runs can share one.</summary>
    public Window? Window { get; init; }

    /// <summary>Makes models and particles even without a window, so that the work of drawing them can be measured.</summary>
    public bool HasScenery { get; init; }

    /// <summary>The size of the window for this run only; null uses the saved size and saves changes.</summary>
    public WindowPlace? Place { get; init; }

    /// <summary>Seconds that each frame lasts, whatever the machine needs for it; null follows the real clock.</summary>
    public double? FrameSeconds { get; init; } = SteadyFrameSeconds;

    /// <summary>Null makes a temporary one.</summary>
    public string? DataPath { get; init; }
    public ContentFiles? Content { get; init; }
    public CommandLine CommandLine { get; init; } = new();

    /// <summary>The requested graphics level, 0 to 3; null leaves it to the settings.</summary>
    public int? Quality { get; init; }

    /// <summary>Null draws one, or in a steady run takes 1.</summary>
    public long? Seed { get; init; }

    /// <summary>Where the clock's date starts, in UTC. Null takes the computer's, or in a steady run noon on 1 January 2026.</summary>
    public DateTime? Date { get; init; }
    public bool IsDeveloper { get; init; }
    public string? ShotFile { get; init; }
    public double ShotAfterSeconds { get; init; }

    /// <summary>Reads all options but the window, which is opened only when they are valid.</summary>
    public static AppOptions From(CommandLine line, string defaultDataPath) => new()
    {
        CommandLine = line,
        DataPath = line.Value("--data") ?? defaultDataPath,
        Place = WindowPlace.FromCommandLine(line),
        FrameSeconds = line.Has("--shot") ? SteadyFrameSeconds : null,
        Quality = line.Number<int>("--quality") switch
        {
            < 0 or > Drawing.Quality.MaxLevel =>
                throw new PlainException($"--quality needs 0, 1, 2 or 3, not '{line.Value("--quality")}'."),
            var level => level,
        },
        Seed = line.Number<long>("--seed"),
        Date = line.Has("--date") ? ReadDate(line.Value("--date")) : null,
        IsDeveloper = line.Has("--developer"),
        ShotFile = line.Has("--shot") ? line.Value("--shot") ?? throw new PlainException("--shot needs the name of a file.") : null,
        ShotAfterSeconds = ReadSecondsBeforeShot(line),
    };

    static double ReadSecondsBeforeShot(CommandLine line)
    {
        double seconds = line.Number<double>("--after") ?? UsualSecondsBeforeShot;
        return double.IsFinite(seconds) && seconds >= 0
            ? seconds
            : throw new PlainException($"--after needs a number of seconds, not '{line.Value("--after")}'.");
    }

    static DateTime ReadDate(string? text)
    {
        const DateTimeStyles inUtc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        bool isDate = DateTime.TryParseExact(text, _DateForms, CultureInfo.InvariantCulture, inUtc, out var date);
        return isDate && date.Year is >= FirstYear and <= LastYear
            ? date
            : throw new PlainException($"--date needs a time like 2027-03-31T23:59 in the years {FirstYear} to {LastYear}, not '{text}'.");
    }
}
