using Quill.Localization;

namespace Zeph.UI.Timers;

public enum TypeFormat
{
    /// <summary>The two largest units: "1d 01h", "05s".</summary>
    Default,

    /// <summary>Like a clock: "01:02:05".</summary>
    Format2,

    /// <summary>The two largest units, but never seconds alone: "00m 05s".</summary>
    Format3,

    /// <summary>The two largest units, but never seconds alone, with figures of equal width.</summary>
    Format4,
}

/// <summary>A timer that shows days, hours, minutes and seconds.</summary>
public sealed class TimeTimerController : TimerController
{
    const string EqualWidths = "<mspace=0.65em>";

    public TypeFormat Format { get; init; }

    protected override string CurrentFormattedTime => Format switch
    {
        TypeFormat.Format2 => Span.FormatTime(displayedItems: 3, TimeDisplayStart.Day, TimeDisplayStart.Hour, markers: [], ":"),
        TypeFormat.Format3 => TwoUnits(TimeDisplayStart.Minute),
        TypeFormat.Format4 => EqualWidths + TwoUnits(TimeDisplayStart.Minute),
        _ => TwoUnits(TimeDisplayStart.Second),
    };

    TimeSpan Span => TimeSpan.FromSeconds(FlooredTime);

    string TwoUnits(TimeDisplayStart forceStart) =>
        Span.FormatTime(LocalizationService.Current, displayedItems: 2, TimeDisplayStart.Day, forceStart, " ");
}
