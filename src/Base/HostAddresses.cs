using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;

namespace Vantor;

/// <summary>The addresses that a host's name stands for, of which its servers may listen on only one.</summary>
public static class HostAddresses
{
    /// <summary>
    /// A machine that is off does not answer at all, while a busy one connects at once. A network may also drop all that is sent to one
    /// address, and the next must still get its turn.
    /// </summary>
    static readonly TimeSpan _Patience = TimeSpan.FromSeconds(2), _LastPatience = TimeSpan.FromSeconds(4);

    /// <summary>Looks up a host's addresses. Those of IPv4 come first, since servers listen on these by default.</summary>
    public static async Task<IPAddress[]> FindAsync(string host)
    {
        var found = await Dns.GetHostAddressesAsync(host).ConfigureAwait(false);
        return [.. found.OrderBy(address => address.AddressFamily != AddressFamily.InterNetwork)];
    }

    /// <summary>Opens a connection to the first address that answers.</summary>
    public static async Task<Socket> ConnectAsync(string host, int port, CancellationToken cancellation)
    {
        var addresses = await FindAsync(host).WaitAsync(cancellation).ConfigureAwait(false);
        return await ConnectAsync([.. addresses.Select(address => new IPEndPoint(address, port))], cancellation).ConfigureAwait(false);
    }

    internal static async Task<Socket> ConnectAsync(IPEndPoint[] places, CancellationToken cancellation)
    {
        for (int i = 0; ; i++)
        {
            bool isLast = i >= places.Length - 1;
            using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
            limit.CancelAfter(isLast ? _LastPatience : _Patience);
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            try
            {
                await socket.ConnectAsync(places[i], limit.Token).ConfigureAwait(false);
                return socket;
            }
            catch (Exception exception)
            {
                socket.Dispose();
                bool isSilent = exception is OperationCanceledException && !cancellation.IsCancellationRequested;
                if (isSilent && isLast)
                    throw new SocketException((int)SocketError.TimedOut);
                if (isLast || !isSilent && exception is not SocketException)
                    throw;
            }
        }
    }
}
