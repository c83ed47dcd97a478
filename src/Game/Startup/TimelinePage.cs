/*
 * Writes the timeline into an overlay page: the time to the first scene once it is known, the five
 * slowest entries, then all of them in recorded order. Both lists go through the same local
 * function.
 */
using Vantor.Interface;

namespace Zeph.Startup;

/// <summary>The overlay's page of the <see cref="TaskTimeline"/>.</summary>
static class TimelinePage
{
    public const string Title = "Start-up";

    public static void Write(OverlayPage page, TaskTimeline timeline)
    {
        var entries = timeline.Entries;
        var slowest = entries.OrderByDescending(entry => entry.Duration).Take(5).ToList();
        if (timeline.FirstReady is { } ready)
            page.Heading("From the start of the process to the first scene", $"{ready.TotalSeconds:0.00} s");
        page.Heading("Slowest");
        foreach (var entry in slowest)
            Line(entry);
        page.Heading($"All {entries.Count} tasks in order");
        foreach (var entry in entries)
            Line(entry);

        void Line(TaskTimeline.Entry entry)
        {
            var (note, color) = entry.Outcome switch
            {
                TaskOutcome.Running => ("running · ", Palette.Signal),
                TaskOutcome.Failed => ("failed · ", Palette.BadText),
                _ => ("", Palette.TextHi),
            };
            // The share is relative to the slowest entry, so 50 ms against 200 ms gives 0.25. A
            // running entry's duration keeps growing after the sort and may overtake the slowest,
            // hence the cap at 1.
            double share = Math.Min(1, entry.Duration / slowest[0].Duration);
            page.Line(entry.Name, $"{note}{entry.Duration.TotalMilliseconds:0.0} ms", share, color: color);
        }
    }
}
