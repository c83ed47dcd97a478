using System.Threading.RateLimiting;

namespace Quill.Web;

/// <summary>How often each caller may do something: a burst at once, and then so many in every period. It forgets idle callers.</summary>
public sealed class Allowances<TCaller>(int burst, int perPeriod, TimeSpan period) : IDisposable where TCaller : notnull
{
    readonly PartitionedRateLimiter<TCaller> _Limiter = PartitionedRateLimiter.Create<TCaller, TCaller>(caller =>
        RateLimitPartition.GetTokenBucketLimiter(caller, _ => new TokenBucketRateLimiterOptions
        {
            TokenLimit = burst,
            TokensPerPeriod = perPeriod,
            ReplenishmentPeriod = period,
        }));

    public bool TryTake(TCaller caller)
    {
        using var lease = _Limiter.AttemptAcquire(caller);
        return lease.IsAcquired;
    }

    public void Dispose() => _Limiter.Dispose();
}
