/*
 * Tests how a timer label writes a span of seconds and how its countdown runs and ends. Static
 * values go through DisplayStaticValue without any frames, while the countdown is driven by
 * running the app.
 */
using Vantor.Interface;
using Zeph.UI.Timers;

namespace Zeph.Tests.UI;

public sealed class TimerTests : IDisposable
{
    readonly App _App = new();

    public void Dispose() => _App.Dispose();

    [Theory]
    [InlineData(TypeFormat.Default, 5, "05s")]
    [InlineData(TypeFormat.Default, 60, "60s")]
    [InlineData(TypeFormat.Default, 61, "01m 01s")]
    [InlineData(TypeFormat.Default, 3600, "60m 00s")]
    [InlineData(TypeFormat.Default, 90_061, "1d 01h")]
    [InlineData(TypeFormat.Format3, 4.1f, "00m 05s")]
    [InlineData(TypeFormat.Format3, 3725, "01h 02m")]
    [InlineData(TypeFormat.Format2, 3725, "01:02:05")]
    [InlineData(TypeFormat.Format2, 5, "00:05")]
    [InlineData(TypeFormat.Format2, 60, "00:01:00")]
    [InlineData(TypeFormat.Format2, 90_061, "1:01:01")]
    public void A_span_is_shown_by_its_largest_units(TypeFormat format, float seconds, string expected)
    {
        var timer = Timer(format);
        timer.DisplayStaticValue(seconds);
        Assert.Equal(expected, timer.Text.Value);
    }

    [Fact]
    public void A_countdown_runs_while_the_game_stands_still_and_only_the_latest_calls_back()
    {
        var timer = Timer(TypeFormat.Default);
        List<string> calls = [];
        // Game time stands still, so the countdown has to use unscaled time.
        _App.Clock.TimeScale = 0;
        timer.StartDescendingTimer(1, () => calls.Add("replaced"));
        timer.StartDescendingTimer(3, () => calls.Add("latest"));
        Assert.Equal("03s", timer.Text.Value);

        App.Current.RunFor(2.9);
        Assert.Empty(calls);
        App.Current.RunFor(1);
        Assert.Equal(["latest"], calls);
        // The label ends on "01s", the last value before zero, and is not set to "00s" on
        // completion.
        Assert.Equal("01s", timer.Text.Value);
    }

    static TimeTimerController Timer(TypeFormat format)
    {
        var label = Ui.Screen("Timer").Label("");
        return label.Object.Add(new TimeTimerController { Text = label, Format = format });
    }
}
