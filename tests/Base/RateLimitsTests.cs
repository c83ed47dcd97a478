namespace Vantor.Tests;

public sealed class RateLimitsTests
{
    [Fact]
    public void A_crowd_of_callers_clears_nobodys_debt_and_only_time_does()
    {
        var clock = new Clock();
        var limits = new RateLimits<int>(perSecond: 1, atOnce: 10, clock);
        Assert.True(limits.TryTake(0, cost: 10));
        Assert.All(Enumerable.Range(1, 2000), other => Assert.True(limits.TryTake(other)));
        Assert.False(limits.TryTake(0));

        clock.Advance(1.5);
        Assert.True(limits.TryTake(0));
        Assert.False(limits.TryTake(0));
    }
}
