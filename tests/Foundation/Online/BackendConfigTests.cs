/*
 * Checks that Config.MergeWith sets what its JSON names and leaves the rest, here LogServer, as it
 * was.
 */
using TamberLib.Online.Backend;

namespace Zeph.Tests.Online;

public sealed class BackendConfigTests
{
    [Fact]
    public void Merging_overwrites_only_what_the_text_names()
    {
        var config = new Config { LogServer = "logs.example" };

        config.MergeWith("""{ "logServerEnabled": true }""");

        Assert.Equal((true, "logs.example"), (config.LogServerEnabled, config.LogServer));
    }
}
