using System.Net;

namespace TamberLib.UI.DebugTools;

/// <summary>Finds out, without holding up the frame, whether a host's name can be resolved.</summary>
public sealed class DnsResolverTest : Component
{
    /// <summary>Calls back once, in a later frame; why it failed is in the log.</summary>
    public static void TestHost(string hostName, Action<bool> onResult)
    {
        var probe = new SceneObject(nameof(DnsResolverTest)).Add<DnsResolverTest>();
        probe.Object.KeepAcrossScenes();
        var lookup = probe.App.Workers.Run(() => Dns.GetHostAddresses(hostName));
        lookup.Then(() =>
        {
            probe.Object.Destroy();
            if (probe.IsRunning)
                onResult(lookup.Error is null);
        });
    }
}
