using System.Threading.Tasks;
using Quill.Backend;

namespace Quill.Tests;

public sealed class TurnsTests
{
    [Fact]
    public async Task A_device_waits_for_its_own_requests_and_for_nobody_elses()
    {
        var turns = new Turns();
        var first = await turns.Await("flood");
        var second = turns.Await("flood");
        Assert.All(Enumerable.Range(1, 200), other => Assert.True(turns.Await($"{other}").IsCompletedSuccessfully));

        Assert.False(second.IsCompleted);
        first.Dispose();
        (await second).Dispose();
    }
}
