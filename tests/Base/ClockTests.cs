using System.Threading.Tasks;

namespace Vantor.Tests;

public class ClockTests
{
    [Theory]
    [InlineData(1.0 / 60, 1, 600, 300)]
    [InlineData(1.0 / 30, 1, 9000, 9000)]
    [InlineData(5, 1, 2, 16)]
    [InlineData(1.0 / 60, 0, 100, 0)]
    [InlineData(1.0 / 60, 4, 10, 20)]
    public void Fixed_steps_follow_game_time(double frameSeconds, float timeScale, int frames, int expectedSteps)
    {
        var clock = new Clock { TimeScale = timeScale };
        int steps = 0;
        for (int frame = 0; frame < frames; frame++)
        {
            clock.Advance(frameSeconds);
            while (clock.NextFixedStep())
                steps++;
        }

        Assert.Equal(expectedSteps, steps);
    }

    [Fact]
    public void Timers_run_in_real_time_earliest_first_and_can_be_withdrawn()
    {
        using var log = new StrictLog();
        var clock = new Clock { TimeScale = 0 };
        List<string> calls = [];
        clock.After(0.9, () => calls.Add("late"));
        clock.After(0.1, () => throw new InvalidOperationException("broken"));
        clock.After(0.2, () => calls.Add("early"));
        clock.After(0.3, () => calls.Add("withdrawn")).Dispose();
        var delay = Task.Delay(TimeSpan.FromSeconds(2), clock, TestContext.Current.CancellationToken);

        clock.Advance(1);
        clock.RunTimers();
        Assert.Equal(["early", "late"], calls);
        Assert.Single(log.Errors);
        Assert.False(delay.IsCompleted);

        clock.Advance(1);
        clock.RunTimers();
        Assert.True(delay.IsCompleted);
    }

    [Fact]
    public void Timers_keep_their_own_rhythm_through_a_stall()
    {
        var clock = new Clock();
        List<double> calls = [];
        foreach (double first in new[] { 1, 1.5 })
            clock.CreateTimer(_ => calls.Add(clock.RealTime), null, TimeSpan.FromSeconds(first), TimeSpan.FromSeconds(1));

        foreach (double seconds in new[] { 1, 0.5, 3.25, 0.25, 0.5, 0.5 })
        {
            clock.Advance(seconds);
            clock.RunTimers();
        }

        Assert.Equal([1, 1.5, 4.75, 4.75, 5, 5.5, 6], calls);
    }
}
