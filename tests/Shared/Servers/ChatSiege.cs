using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using LiteNetLib;
using Quill.Hosting;
using Quill.Net;
using TamberLib.Remote.Chat;

namespace Quill.Tests.Chat;

/// <summary>Attacks a chat server's port: with stray datagrams, silence, giant frames, and nonsense after a login.</summary>
public sealed class ChatSiege(ServerAddress address, Tickets tickets) : IDisposable
{
    const int PacketsOfAVisit = 50, GiantBytes = 400_000;

    static readonly TimeSpan _Patience = TimeSpan.FromMinutes(10);
    static readonly CommandType[] _Commands = Enum.GetValues<CommandType>();

    readonly IPEndPoint _Port = new(IPAddress.Loopback, address.ChatPort);
    readonly Random _Random = new(11);

    /// <summary>Enough players that they seldom reach their limits, and few enough to be known to the server soon.</summary>
    readonly Guid[] _Villains = [.. Enumerable.Range(0, 200).Select(_ => Guid.NewGuid())];
    readonly List<Visitor> _Silent = [];

    /// <summary>A packet with random fields; one in twenty also has some of its bytes changed.</summary>
    public static byte[] Nonsense(Random random, string token)
    {
        string?[] texts =
        [
            null, "", ChannelNames.MainChannel, ChannelNames.ReportChannel, "channel_region_" + (char)random.Next('a', 'z') + "x", token,
            "-1", $"{int.MaxValue}", "\ud83d", "<b>\n\0", new string('ж', 300),
        ];
        byte[] sound = ChatMetadata.Write(new ChatMessageMetadata { ProtocolVersion = 1 });
        byte[]?[] blobs = [null, [], [0xdd, 0x7f, 0xff, 0xff, 0xff], [.. Enumerable.Repeat<byte>(0x91, 600)],
            sound, ChatMetadata.Write(new ChatPlayerMeta { Level = -5 })];
        byte[] bytes = new ChatProtocol
        {
            CommandType = random.Next(3) == 0 ? CommandType.Message : Any(_Commands),
            ChannelName = Any([ChannelNames.MainChannel, Any(texts)]),
            Body = Any(texts),
            SendTo = Any([null, Any(texts)]),
            BanReason = (BanReason)random.Next(-1, 8),
            BodyMetadata = Any([sound, Any(blobs)]),
            ClientInfo = Any([null, ClientInfo.Create(Any(texts), Any(texts)!, Any(blobs))]),
            Clients = Any<ClientInfo[]?>([null, [], [null!], [ClientInfo.Create(Any(texts), "", null)]]),
        }.Write();
        for (int changes = random.Next(20) == 0 ? random.Next(1, 4) : 0; changes > 0; changes--)
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
        return bytes;

        T Any<T>(T[] choices) => choices[random.Next(choices.Length)];
    }

    /// <summary>Sends this many stray datagrams, and as many packets from players who have logged in.</summary>
    public void Attack(int packets)
    {
        using var stray = new UdpClient();
        _Silent.Add(new Visitor(_Port));
        for (int visit = 0; visit < packets / PacketsOfAVisit; visit++)
        {
            var player = _Villains[_Random.Next(_Villains.Length)];
            using var villain = new Visitor(_Port);
            villain.Send(Login(player));
            for (int i = 0; i < PacketsOfAVisit; i++)
            {
                byte[] noise = new byte[_Random.Next(1, 1400)];
                _Random.NextBytes(noise);
                stray.Send(noise, _Port);
                villain.Send(Nonsense(_Random, player.ToString("N")));
            }

            // The first is refused by the transport; the second by the rules, which ends the visit.
            if (visit % 20 == 0)
                villain.Send(new byte[GiantBytes]);
            villain.Send(new byte[Quill.Chat.ChatHub.MaxPacketBytes + 1]);
            villain.WaitFor(() => villain.IsGone, TimeSpan.FromSeconds(1));
        }
    }

    /// <summary>Whether an honest player can log in and receives their own message.</summary>
    public bool IsAnswered()
    {
        using var honest = new Visitor(_Port);
        honest.Send(Login(Guid.NewGuid()));
        byte[] metadata = ChatMetadata.Write(new ChatMessageMetadata { ProtocolVersion = 1 });
        honest.Send(new ChatProtocol { ChannelName = ChannelNames.MainChannel, Body = "ahoy", BodyMetadata = metadata }.Write());
        return honest.WaitFor(() => honest.Heard.Contains("ahoy"), _Patience);
    }

    public void Dispose() => _Silent.ForEach(visitor => visitor.Dispose());

    byte[] Login(Guid player) => new ChatProtocol
    {
        CommandType = CommandType.ClientLoginInform,
        ChannelName = ChannelNames.MainChannel,
        ClientInfo = new ClientInfo { AuthData = Encoding.UTF8.GetBytes(tickets.Issue(player)) },
    }.Write();

    sealed class Visitor : IDisposable
    {
        readonly NetManager _Net;
        readonly NetPeer _Server;

        public Visitor(IPEndPoint port)
        {
            var listener = new EventBasedNetListener();
            listener.NetworkReceiveEvent += (_, reader, _, _) => Heard.Add(ChatProtocol.Read(reader.GetRemainingBytes())?.Body);
            _Net = new NetManager(listener)
            {
                AutoRecycle = true,
                IPv6Enabled = false,
                MaxConnectAttempts = 100,
                DisconnectTimeout = 60_000,
            };
            _Net.StartInManualMode(0);
            _Server = _Net.Connect(port, Consts.ChatAppId);
            if (!WaitFor(() => _Server.ConnectionState == ConnectionState.Connected, _Patience))
                throw new TimeoutException("The chat server takes no connection.");
        }

        public List<string?> Heard { get; } = [];
        public bool IsGone => _Server.ConnectionState == ConnectionState.Disconnected;

        public void Send(byte[] packet) => _Server.Send(packet, Consts.DefaultDeliveryMethod);

        public bool WaitFor(Func<bool> condition, TimeSpan limit)
        {
            var waited = Stopwatch.StartNew();
            while (!condition() && waited.Elapsed < limit)
            {
                _Net.PollEvents();
                _Net.ManualUpdate(1);
                Thread.Sleep(1);
            }

            return condition();
        }

        public void Dispose() => _Net.Stop();
    }
}
