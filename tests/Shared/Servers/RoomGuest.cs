using System.Diagnostics;
using System.Net;
using LiteNetLib;
using Quill.Demo;
using Quill.Transport;

namespace Quill.Tests;

/// <summary>A connection to the host of rooms that only does what a test asks for.</summary>
public sealed class RoomGuest : IDisposable
{
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(10);

    readonly List<(RoomPacket Kind, byte[] Body)> _Inbox = [];
    readonly NetManager _Socket;
    int _Undelivered;

    /// <param name="port">Where its line to the host begins, if it does not connect directly.</param>
    /// <exception cref="IOException">The host has refused it.</exception>
    public RoomGuest(TestServers servers, Guid? id = null, string? ticket = null, int? port = null)
    {
        Id = id ?? Guid.NewGuid();
        var events = new EventBasedNetListener();
        events.NetworkReceiveEvent += (_, packet, _, _) => _Inbox.Add(((RoomPacket)packet.GetByte(), packet.GetRemainingBytes()));
        events.DeliveryEvent += (_, _) => _Undelivered--;
        _Socket = RoomWire.CreateSocket(events);
        _Socket.DisconnectTimeout = (int)Patience.TotalMilliseconds;
        _Socket.Start();
        var host = new IPEndPoint(IPAddress.Loopback, port ?? servers.Address.RoomsPort);
        Peer = _Socket.Connect(host, RoomWire.Hello(ticket ?? servers.Tickets.Issue(Id)));
        Await(() => Peer.ConnectionState != ConnectionState.Outgoing);
        if (Peer.ConnectionState == ConnectionState.Connected)
            return;
        Dispose();
        throw new IOException("The host has refused the connection.");
    }

    public Guid Id { get; }
    public NetPeer Peer { get; }

    /// <summary>A battle of four: these humans first, then bots.</summary>
    public static EnterRoom Creation(string name, params RoomGuest[] humans)
    {
        var battle = new SampleBattle(players: 4, humans.Length);
        foreach (var (place, human) in humans.Index())
            battle.Players.Players[place].Id = human.Id.ToString();
        var properties = battle.ToRoomProperties().ToDictionary(each => each.Key, each => (byte[])each.Value!);
        return new EnterRoom(name, RoomEntry.JoinOrCreate, properties);
    }

    /// <summary>Null when it has entered.</summary>
    public RoomRefusalCode? Enter(EnterRoom wish)
    {
        Peer.SendRecord(RoomPacket.Enter, wish);
        var (kind, body) = Next(RoomPacket.Entered, RoomPacket.Refused);
        return kind is RoomPacket.Refused ? RoomWire.Read<RoomRefusal>(body)!.Code : null;
    }

    public List<string> Lobby()
    {
        Peer.SendPacket(RoomPacket.Lobby, [], reliable: true);
        return RoomWire.Read<RoomList>(Next(RoomPacket.Lobby).Body)!.Names;
    }

    /// <summary>The states arrive in order with whatever is sent after them.</summary>
    public void SendStates(uint[] pawns)
    {
        var batch = new StateBatch();
        batch.Begin(ageMs: 0);
        Array.ForEach(pawns, pawn => batch.TryAdd(pawn, [1, 2, 3]));
        Peer.Send(batch.Packet, DeliveryMethod.ReliableOrdered);
    }

    public List<uint> NextStates()
    {
        List<uint> pawns = [];
        var states = new StateBatch.Reader(Next(RoomPacket.States).Body);
        while (states.Next(out uint pawn, out _))
            pawns.Add(pawn);
        return pawns;
    }

    /// <summary>Waits until the host has received everything that was sent reliably, and its answers are here.</summary>
    public void Drain()
    {
        // An acknowledgement can be read before the answers that travel with it, but not before those of an earlier round.
        for (int round = 0; round < 2; round++)
        {
            _Undelivered++;
            Peer.SendWithDeliveryEvent([0], DeliveryMethod.ReliableOrdered, userData: this);
            Await(() => _Undelivered == 0 || Peer.ConnectionState != ConnectionState.Connected);
        }
    }

    public int Count(RoomPacket kind) => _Inbox.Count(packet => packet.Kind == kind);

    /// <summary>Stops without a word, as if the line had been cut.</summary>
    public void FallSilent() => _Socket.Stop(sendDisconnectMessages: false);

    public void Dispose() => _Socket.Stop();

    (RoomPacket Kind, byte[] Body) Next(params RoomPacket[] kinds)
    {
        Await(() => _Inbox.Exists(packet => kinds.Contains(packet.Kind)));
        var next = _Inbox.Find(packet => kinds.Contains(packet.Kind));
        _Inbox.Remove(next);
        return next;
    }

    void Await(Func<bool> condition)
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            if (watch.Elapsed > Patience)
                throw new TimeoutException("The host of rooms has not answered.");
            Thread.Sleep(1);
            _Socket.PollEvents();
        }
    }
}
