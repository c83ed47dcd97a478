/*
 * Checks that the servers neither grow in memory nor drop a running battle while their ports
 * receive bad input. One real player fights throughout, and hundreds of silent connections stay
 * open. Besiege sends each kind of traffic twice, a warm-up and then the measured load, and
 * reports the growth between. At the end the chat, the matchmaking and the player's battle must
 * still work.
 */
using System.Net;
using System.Net.Sockets;
using Quill.Serialization;
using Quill.Tests;
using Quill.Tests.Chat;
using Quill.Transport;
using TamberLib.Remote.Matchmaking;
using Zeph.Startup;
using Zeph.Tests.Online;

namespace Zeph.Bench.Rooms;

/// <summary>Sends noise, mangled messages, oversized frames and silence to every port of the servers, during a battle.</summary>
[Bench("battle-ports")]
public sealed class BattlePortsBench : Benchmark
{
    const int Messages = 100_000, WarmUpMessages = 20_000, SilentConnections = 600;

    /// <summary>Within what one player may send at once, so that the mangled messages reach their room.</summary>
    const int MessagesAGuest = 2500;

    /// <summary>The battle's own game and the sockets' pools vary by about this much.</summary>
    const double FlatMegabytes = 8;

    /// <summary>The chat's transport keeps a closed connection until its time-out.</summary>
    static readonly TimeSpan _UntilClosedLinesAreGone = TimeSpan.FromSeconds(17);

    /// <summary>
    /// The packets take these in turn, so three in five go to the room and one in five to each of
    /// the others.
    /// </summary>
    static readonly RoomPacket[] _Kinds = [RoomPacket.ToRoom, RoomPacket.ToRoom, RoomPacket.ToRoom, RoomPacket.States, RoomPacket.Bundle];

    /// <summary>
    /// A fixed seed makes the noise the same in each run, as long as the order of the calls stays
    /// the same.
    /// </summary>
    readonly Random _Random = new(1);

    public override void Run(Report report)
    {
        Log.TerminalLevel = LogLevel.Error;

        // The mangler puts the time into its messages.
        var outerClock = Clock.Use(new Clock());
        using var servers = new TestServers("--gather", "0");
        using var party = new Barrier(1);
        using var player = new OnlinePlayer(servers.Address, new StartOptions(FirstContext.TeamBattle), party);
        player.AwaitBattle();
        int breaks = 0;
        // Reconnections are counted from here on, after the battle has begun, so those while
        // joining do not matter.
        player.Do(() => OnlinePlayer.Get<Quill.Net.PhotonVantorClient>().OnReconnectStarted += () => breaks++);
        // The list keeps the sockets open and referenced until the end of the run.
        List<Socket> silent = [.. Enumerable.Range(0, SilentConnections).Select(_ => MatchSeeker.Dial(servers))];

        Besiege(report, "datagrams of noise", count => SendNoise(servers, count));
        Besiege(report, "mangled packets of players", count => SendMangled(servers, count));
        Besiege(report, "mangled requests for a match", count => SendRequests(servers, count));
        Besiege(report, "hostile requests to the web server", count => BackendTrials.Fuzz(servers, count));
        using var chat = new ChatSiege(servers.Address, servers.Tickets);
        // The wait belongs to the measured work. Both memory readings thus come after the closed
        // connections have gone, and these do not count as growth.
        Besiege(report, "hostile packets and as many stray ones to the chat", count =>
        {
            chat.Attack(count);
            Thread.Sleep(_UntilClosedLinesAreGone);
        });
        report.Figure("chat answers afterwards", chat.IsAnswered() ? 1 : 0, "", atLeast: 1);

        using var late = new MatchSeeker(servers, MatchSeeker.Wish(servers));
        // No verdict at all counts as a refusal too.
        report.Figure("searches refused afterwards", late.Verdict() is ServerClientKick or null ? 1 : 0, "", atMost: 0);
        report.Figure("breaks and errors in the battle meanwhile", breaks + player.Errors.Count, "", atMost: 0);
        silent.ForEach(socket => socket.Dispose());
        // Clock and log level apply beyond this bench, so they are set back.
        Clock.Use(outerClock);
        Log.TerminalLevel = LogLevel.Warning;
    }

    /// <summary>
    /// The warm-up fills pools and caches, which would otherwise look like growth. Memory is read
    /// for this whole process after a forced collection, and divided by 1,048,576.
    /// </summary>
    static void Besiege(Report report, string what, Action<int> send)
    {
        send(WarmUpMessages);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        send(Messages);
        double grown = (GC.GetTotalMemory(forceFullCollection: true) - before) / (double)(1 << 20);
        report.Figure($"{Messages:N0} {what}: memory grew by", grown, "MB", atMost: FlatMegabytes);
    }

    void SendNoise(TestServers servers, int count)
    {
        using var udp = new UdpClient();
        var host = new IPEndPoint(IPAddress.Loopback, servers.Address.RoomsPort);
        for (int sent = 0; sent < count; sent++)
        {
            // Every thousandth datagram may have up to 59,999 bytes, the others up to 199.
            udp.Send(Noise(sent % 1000 == 0 ? 60_000 : 200), host);
            // A short pause after each hundred keeps the sender from merely overflowing the
            // socket's buffer.
            if (sent % 100 == 0)
                Thread.Sleep(1);
        }
    }

    /// <summary>The rooms that are left over wait for their players, and count as growth.</summary>
    void SendMangled(TestServers servers, int count)
    {
        // The count is the seed, so the warm-up and the measured load get different messages.
        var mangler = new MessageMangler(seed: count, attacker: 0, players: 4);
        // Each guest sends 2500 messages: the warm-up takes 8 guests and the load 40, each with
        // its own room.
        for (int sent = 0; sent < count; sent += MessagesAGuest)
        {
            using var guest = new RoomGuest(servers);
            var creation = RoomGuest.Creation($"siege {count} {sent}", guest);
            byte[] nameless = SerializationExtensions.SerializeNonGeneric(typeof(EnterRoom), creation with { Name = "" });
            // The broken request goes first and the intact one after it, so that the guest has a
            // room before the mangled messages follow.
            guest.Peer.SendPacket(RoomPacket.Enter, Mangled(nameless), reliable: true);
            guest.Peer.SendRecord(RoomPacket.Enter, creation);
            guest.Peer.SendPacket(RoomPacket.ToRoom, Noise(200_000), reliable: true);
            for (int i = 0; i < MessagesAGuest; i++)
                guest.Peer.SendPacket(_Kinds[i % _Kinds.Length], mangler.Next(), reliable: true);
            guest.Drain();
        }
    }

    void SendRequests(TestServers servers, int count)
    {
        var answer = new byte[1 << 12];
        for (int sent = 0; sent < count; sent++)
        {
            using var socket = MatchSeeker.Dial(servers);

            // A connection that is closed with a reset does not block its port for another minute.
            socket.LingerState = new LingerOption(enable: true, seconds: 0);
            byte[] frame = MatchmakerMessageStream.Frame(MatchSeeker.Wish(servers));
            bool isWhole = sent % 10 != 0;
            // Nine in ten keep their first four bytes and have only the rest mangled, so the
            // server gets a frame to answer. Every tenth is plain noise, for which no answer is
            // awaited, as none may come.
            socket.Send(isWhole ? [.. frame[..sizeof(int)], .. Mangled(frame[sizeof(int)..])] : Noise(100));
            // A socket error lands in the discarded result and is not thrown, so a closed
            // connection does not stop the siege.
            if (isWhole)
                socket.Receive(answer, SocketFlags.None, out _);
        }
    }

    /// <summary>
    /// The upper bound is exclusive and the length at least 1.
    /// </summary>
    byte[] Noise(int maxBytes)
    {
        var noise = new byte[_Random.Next(1, maxBytes)];
        _Random.NextBytes(noise);
        return noise;
    }

    /// <summary>
    /// Flips one to three random bits in the given array itself, which must not be empty. Callers
    /// pass a fresh array or a slice, which is a copy.
    /// </summary>
    byte[] Mangled(byte[] bytes)
    {
        for (int flips = _Random.Next(1, 4); flips > 0; flips--)
            bytes[_Random.Next(bytes.Length)] ^= (byte)(1 << _Random.Next(8));
        return bytes;
    }
}
