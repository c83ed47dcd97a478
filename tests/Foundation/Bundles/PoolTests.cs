/*
 * Checks when a pool cluster creates, reuses or replaces instances, with a callback that counts
 * each creation.
 */
using Quill.Bundles;
using Quill.Hosting;

namespace Zeph.Tests.Bundles;

public sealed class PoolTests : IDisposable
{
    const string Folder = "Tests/Pooled";

    readonly App _App = new();

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_cluster_makes_an_instance_only_when_none_is_idle_and_alive()
    {
        int made = 0;
        var cache = new NameResourceCache(new ResourceLoaderService(), Folder);
        using var pools = new ResourceCachePoolCluster<string, Buoy>(cache, _ => made++);
        Assert.False(cache.Loaded);

        // PrewarmPool sets a minimum and does not add: 2 and then 1 leave two instances, not
        // three.
        pools.GetPool("Buoy").PrewarmPool(2);
        pools.GetPool("Buoy").PrewarmPool(1);
        var first = pools.Pop("Buoy");
        pools.Push("Buoy", first);
        Assert.False(first.Object.Active);
        Assert.Same(first, pools.Pop("Buoy"));

        pools.Push("Buoy", first);
        first.Object.DestroyNow();
        // The destroyed instance is passed over for the second prewarmed one, so the count stays
        // at 2.
        Assert.True(pools.Pop("Buoy").IsAlive());
        Assert.Equal(2, made);
        Assert.Contains(Folder, Assert.Throws<PlainException>(() => pools.Pop("Raft")).Message);
    }

    [Template(Folder + "/Buoy")]
    static SceneObject Build() => new SceneObject("Buoy").Add(new Buoy()).Object;

    sealed class Buoy : Component;
}
