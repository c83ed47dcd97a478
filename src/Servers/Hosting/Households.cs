using System.Net;
using System.Net.Sockets;

namespace Quill.Hosting;

static class Households
{
    const int NetworkBytes = 8;

    /// <summary>The part of an address to which limits apply: in IPv6 a household can use all addresses of its network.</summary>
    public static IPAddress Household(this IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            return address.MapToIPv4();
        if (address.AddressFamily != AddressFamily.InterNetworkV6)
            return address;
        byte[] bytes = address.GetAddressBytes();
        bytes.AsSpan(NetworkBytes).Clear();
        return new IPAddress(bytes);
    }
}
