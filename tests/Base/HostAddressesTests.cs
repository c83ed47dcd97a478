using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;

namespace Vantor.Tests;

public sealed class HostAddressesTests
{
    const int MoreThanItsQueueHolds = 8;

    [Fact]
    public async Task The_next_address_gets_its_turn_if_one_refuses_or_does_not_answer()
    {
        using var silent = Listener(queue: 1);
        using var good = Listener(queue: 1);
        var refusing = Listener(queue: 1);
        var refused = (IPEndPoint)refusing.LocalEndPoint!;
        refusing.Dispose();

        var crowd = Enumerable.Range(0, MoreThanItsQueueHolds).Select(_ => new Socket(SocketType.Stream, ProtocolType.Tcp)).ToList();
        using var end = new CancellationTokenSource();
        var calls = crowd.ConvertAll(caller => caller.ConnectAsync(silent.LocalEndPoint!, end.Token).AsTask());

        using var connection = await HostAddresses.ConnectAsync(
            [refused, (IPEndPoint)silent.LocalEndPoint!, (IPEndPoint)good.LocalEndPoint!], TestContext.Current.CancellationToken);
        Assert.Equal(((IPEndPoint)good.LocalEndPoint!).Port, ((IPEndPoint)connection.RemoteEndPoint!).Port);

        await end.CancelAsync();
        await Task.WhenAll(calls).ContinueWith(static _ => { }, TaskScheduler.Default);
        crowd.ForEach(caller => caller.Dispose());
    }

    static Socket Listener(int queue)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        socket.Listen(queue);
        return socket;
    }
}
