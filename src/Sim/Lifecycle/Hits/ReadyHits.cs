namespace Zeph.Lifecycle.Hits;

/// <summary>The hits whose time has come. Each is met in exactly one frame.</summary>
public static class ReadyHits
{
    public static readonly Query All = Query.All<HitData>().None<ScheduledHitData>();
    public static readonly Query OfProjectiles = All.And<HitGameIdsData>();
}
