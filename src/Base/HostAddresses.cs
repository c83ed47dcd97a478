using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;

namespace Vantor;

/// <summary>The addresses that a host's name stands for, of which its servers may listen on only one.</summary>
public static class HostAddresses
{
    /// <summary>Those of IPv4 come first, since servers listen on these by default.</summary>
    public static async Task<IPAddress[]> FindAsync(string host)
    {
        var found = await Dns.GetHostAddressesAsync(host).ConfigureAwait(false);
        return [.. found.OrderBy(address => address.AddressFamily != AddressFamily.InterNetwork)];
    }
}
