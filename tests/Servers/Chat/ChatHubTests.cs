using System.Net;
using System.Text;
using LiteNetLib;
using Quill.Chat;
using Quill.Hosting;
using TamberLib.Remote.Chat;

namespace Quill.Tests.Chat;

public sealed class ChatHubTests
{
    readonly Clock _Clock = new();
    readonly Tickets _Tickets;
    readonly ChatHub _Hub;

    public ChatHubTests()
    {
        _Tickets = new Tickets(new byte[32], _Clock);
        _Hub = new ChatHub(_Tickets, _Clock);
    }

    [Fact]
    public void An_id_or_a_foreign_ticket_gives_no_access_and_silent_callers_are_disconnected()
    {
        var ann = LogIn("Ann");
        byte[][] proofs = [ann.Id.ToByteArray(), Encoding.UTF8.GetBytes(new Tickets([1, 2, 3], _Clock).Issue(ann.Id)), []];
        var intruders = proofs.Select(proof => Open().Tell(Login("Ann", proof))).Append(Open().Tell(Message("hello"))).ToList();
        var silent = Open();

        ann.Tell(Message("a secret"));
        Pass(1);
        Assert.All(intruders, intruder => Assert.Equal(("false", true), (Assert.Single(intruder.Heard).Body, intruder.IsHungUp)));
        Assert.False(silent.IsHungUp);
        Pass(ChatHub.SecondsToLogIn);
        Assert.Equal((true, 0, false), (silent.IsHungUp, silent.Heard.Count, ann.IsHungUp));
    }

    [Fact]
    public void The_server_says_who_wrote_and_who_moderates_and_passes_no_ticket_on()
    {
        var ann = LogIn("Ann");
        var bob = LogIn("Bob");
        var moderator = LogIn("Mo", isModerator: true);
        var forged = Message("one\ntwo\0" + new string('x', 300), from: ann.Id);
        forged.ClientInfo = ClientInfo.Create(ann.Token, "Ann", ChatMetadata.Write(new ChatPlayerMeta { Moderator = true }));
        bob.Tell(forged);
        moderator.Tell(Message("calm down"));

        var (first, second) = (ann.Messages[0], ann.Messages[1]);
        Assert.Equal((bob.Token, "Bob"), (first.ClientInfo!.Token, first.ClientInfo.Name));
        Assert.Equal(bob.Id, ChatMetadata.Read<ChatMessageMetadata>(first.BodyMetadata)!.FromPlayerId);
        Assert.Equal("one two" + new string('x', Consts.MaxMessageLength - 8), first.Body);
        Assert.Equal(new ChatPlayerMeta { Level = 7 }, ChatMetadata.Read<ChatPlayerMeta>(first.ClientInfo.ClientMeta));
        Assert.True(ChatMetadata.Read<ChatPlayerMeta>(second.ClientInfo!.ClientMeta)!.Moderator);
        Assert.All(ann.Heard, packet => Assert.Null(packet.ClientInfo?.AuthData ?? packet.ClientInfo?.Id));
    }

    [Fact]
    public void A_channel_keeps_its_last_messages_for_those_who_have_joined_it()
    {
        const string French = "channel_region_fr_fr";
        var (ann, bob) = (LogIn("Ann"), LogIn("Bob"));
        ann.Ask(CommandType.JoinChannel, French).Ask(CommandType.JoinChannel, "my own");
        for (int i = 0; i < 25; i++)
            ann.Tell(Message($"{i}", channel: French));
        bob.Tell(Message("from outside", channel: French)).Ask(CommandType.SendHistory, French);
        Assert.Equal([CommandType.LoginResult], bob.Heard.Select(packet => packet.CommandType));

        bob.Ask(CommandType.JoinChannel, French).Ask(CommandType.SendHistory, French);
        Assert.Equal(Enumerable.Range(5, 20).Select(i => $"{i}"), bob.Heard[^1].MessageHistory!.Select(message => message.Body));
        bob.Tell(new ChatProtocol { CommandType = CommandType.ListChannels, Tag = 9 });
        Assert.Equal((9, $"""["{ChannelNames.MainChannel}","{French}"]"""), (bob.Heard[^1].Tag, bob.Heard[^1].Body));

        _Hub.Close(ann.Session);
        Pass(3);
        Assert.Equal(CommandType.ClientsChanged, bob.Heard[^1].CommandType);
        Assert.Equal("Bob", Assert.Single(bob.Ask(CommandType.SendClientList, French).Heard[^1].Clients!).Name);
    }

    [Fact]
    public void A_player_who_leaves_a_channel_hears_it_again_once_they_are_back()
    {
        const string French = "channel_region_fr_fr";
        var ann = LogIn("Ann").Ask(CommandType.JoinChannel, French);
        var bob = LogIn("Bob").Ask(CommandType.JoinChannel, French);

        bob.Ask(CommandType.LeaveChannel, French);
        ann.Tell(Message("missed", channel: French));
        bob.Ask(CommandType.JoinChannel, French);
        ann.Tell(Message("heard", channel: French));

        Assert.Equal("heard", Assert.Single(bob.Messages).Body);
    }

    [Fact]
    public void A_message_that_comes_again_on_the_next_connection_is_passed_on_once()
    {
        var (ann, bob) = (LogIn("Ann"), LogIn("Bob"));
        var message = Message("hello");
        bob.Tell(message);
        _Hub.Close(bob.Session);
        LogIn("Bob", bob.Id).Tell(message).Tell(Message("hello"));
        Assert.Equal(["hello", "hello"], ann.Messages.Select(heard => heard.Body));
    }

    [Fact]
    public void A_private_message_reaches_its_two_alone_and_waits_for_one_who_is_away()
    {
        var ann = LogIn("Ann");
        var bob = LogIn("Bob");
        var eve = LogIn("Eve");
        _Hub.Close(bob.Session);
        var whisper = Message("at dawn");
        whisper.SendTo = bob.Token;
        ann.Tell(whisper);
        eve.Tell(new ChatProtocol { CommandType = CommandType.SendPrivateHistory, ClientInfo = ClientInfo.Create(bob.Token, "Bob", null) });

        var history = LogIn("Bob", bob.Id).Ask(CommandType.SendPrivateHistory).Heard[^1];
        Assert.Equal((ann.Token, "at dawn"), (history.ClientInfo!.Token, Assert.Single(history.MessageHistory!).Body));
        Assert.Single(ann.Messages);
        Assert.Single(eve.Heard);
    }

    [Fact]
    public void A_private_message_waits_for_one_who_has_not_been_here_since_the_server_started()
    {
        var (ann, bob) = (LogIn("Ann"), Guid.NewGuid());
        var whisper = Message("still there?");
        whisper.SendTo = bob.ToString("N");
        ann.Tell(whisper).Ask(CommandType.SendPrivateHistory);
        Assert.Equal(("still there?", 2), (ann.Heard[^1].Body, ann.Heard.Count));

        Assert.Equal("still there?", Assert.Single(LogIn("Bob", bob).Ask(CommandType.SendPrivateHistory).Heard[^1].MessageHistory!).Body);
        Assert.Equal("Bob", ann.Ask(CommandType.SendPrivateHistory).Heard[^1].ClientInfo!.Name);
    }

    [Fact]
    public void A_player_keeps_even_a_hundred_short_conversations()
    {
        const int Partners = 100;
        var ann = LogIn("Ann");
        for (int i = 0; i < Partners; i++)
        {
            var whisper = Message("ahoy");
            whisper.SendTo = ann.Token;
            LogIn($"{i}").Tell(whisper);
        }

        ann.Ask(CommandType.SendPrivateHistory);
        Assert.Equal(Partners, ann.Heard.Count(packet => packet.CommandType == CommandType.SendPrivateHistory));
    }

    [Fact]
    public void Flooding_brings_a_ban_that_grows_and_outlasts_the_connection()
    {
        var (ann, bob) = (LogIn("Ann"), LogIn("Bob"));
        for (int i = 0; i <= Consts.FloodMessagesPerMinute + Consts.FloodInBanMessageCountLevelUp; i++)
            bob.Tell(Message("spam"));
        Assert.Equal(Consts.FloodMessagesPerMinute, ann.Messages.Count);
        Assert.Equal(["15", "30"], bob.Heard.Where(each => each.CommandType == CommandType.StopFlood).Select(each => each.Body).Distinct());

        bob = LogIn("Bob", bob.Id).Tell(Message("again"));
        Pass(31);
        bob.Tell(Message("sorry"));
        Assert.Equal(["spam", "sorry"], ann.Messages.Select(message => message.Body).Distinct());
    }

    [Fact]
    public void Repeated_findings_of_the_filter_ban_and_so_does_a_moderator_but_nobody_else()
    {
        var ann = LogIn("Ann");
        var bob = LogIn("Bob");
        var moderator = LogIn("Mo", isModerator: true);
        var order = new ChatProtocol { CommandType = CommandType.BanUser, Clients = [ClientInfo.Create(ann.Token, "", null)], Body = "90" };
        bob.Tell(order);
        Assert.Single(ann.Heard);
        moderator.Tell(order);
        var ban = ann.Heard[^1];
        Assert.Equal((CommandType.BanGranted, BanReason.AdminBan, "90"), (ban.CommandType, ban.BanReason, ban.Body));

        for (int i = 0; i < Consts.BadMessageLimit; i++)
            bob.Tell(new ChatProtocol { CommandType = CommandType.MessageFilterReport, BanReason = BanReason.Links }).Tell(Message($"{i}"));
        ann.Tell(Message("unheard"));
        Assert.Equal(["0", "1", "2"], moderator.Messages.Select(message => message.Body));
        Assert.Equal(BanReason.Links, bob.Heard[^1].BanReason);
    }

    [Fact]
    public void A_player_whom_the_backend_bans_is_disconnected_before_their_next_message_and_leaves_none_behind()
    {
        var ann = LogIn("Ann");
        var bob = LogIn("Bob");
        var moderator = LogIn("Mo", isModerator: true);
        var whisper = Message("you too");
        whisper.SendTo = ann.Token;
        bob.Tell(Message("you fools")).Tell(whisper);
        ann.Heard.RemoveAll(packet => packet.CommandType == CommandType.Message);
        _Tickets.IsBanned = id => id != ann.Id;
        bob.Tell(Message("you again"));
        var order = new ChatProtocol { CommandType = CommandType.BanUser, Clients = [ClientInfo.Create(ann.Token, "", null)], Body = "90" };
        moderator.Tell(order);
        ann.Tell(Message("peace"));
        Pass(0.01);
        Assert.Equal("peace", Assert.Single(ann.Messages).Body);
        Assert.Equal((true, true, false), (bob.IsHungUp, moderator.IsHungUp, ann.IsHungUp));

        ann.Ask(CommandType.SendHistory, ChannelNames.MainChannel);
        Assert.Equal("peace", Assert.Single(ann.Heard[^1].MessageHistory!).Body);
        ann.Ask(CommandType.SendPrivateHistory);
        Assert.Equal(CommandType.SendHistory, ann.Heard[^1].CommandType);
    }

    [Fact]
    public void A_corrected_clock_makes_no_flood_of_a_message_a_minute()
    {
        var (ann, bob) = (LogIn("Ann"), LogIn("Bob"));
        _Clock.SetDate(_Clock.UtcNow.AddHours(-1));
        const int Minutes = Consts.FloodMessagesPerMinute + 1;
        for (int minute = 0; minute < Minutes; minute++)
        {
            bob.Tell(Message("still here"));
            Pass(61);
        }

        Assert.Equal(Minutes, ann.Messages.Count);
    }

    [Fact]
    public void A_new_moderator_needs_no_new_login()
    {
        var (ann, bob) = (LogIn("Ann"), LogIn("Bob"));
        var order = new ChatProtocol { CommandType = CommandType.BanUser, Clients = [ClientInfo.Create(ann.Token, "", null)], Body = "90" };
        bob.Tell(order);
        Assert.Single(ann.Heard);

        _Tickets.ModeratorUntil = id => id == bob.Id ? long.MaxValue : 0;
        bob.Tell(order);
        Assert.Equal(CommandType.BanGranted, ann.Heard[^1].CommandType);
    }

    [Fact]
    public void However_many_players_are_online_the_list_has_the_askers_partners()
    {
        var ann = LogIn("Ann");
        for (int i = 0; i < 150; i++)
            LogIn($"{i}");
        var bob = LogIn("Bob");
        var whisper = Message("ahoy");
        whisper.SendTo = bob.Token;
        ann.Tell(whisper).Ask(CommandType.SendClientList, ChannelNames.MainChannel);

        Assert.Contains(ann.Heard[^1].Clients!, client => client.Token == bob.Token);
    }

    [Fact]
    public void A_report_logs_who_has_written_what()
    {
        var (ann, bob) = (LogIn("Ann"), LogIn("Bob").Tell(Message("you all\nsail like bricks")));
        ann.Ask(CommandType.JoinChannel, ChannelNames.ReportChannel);
        using var log = Log.Capture();
        var whisper = Message("you most of all");
        whisper.SendTo = ann.Token;
        bob.Tell(whisper);
        Report("channel_main");
        Report("");
        string report = $"Ann ({ann.Id}) reports Bob ({bob.Id}), who last wrote: ";
        Assert.Equal([report + "you all sail like bricks", report + "you most of all"], log.Entries.Select(entry => entry.Message));

        void Report(string channel)
        {
            var packet = Message($$"""{"Channel":"{{channel}}"}""", channel: ChannelNames.ReportChannel);
            packet.BodyMetadata = ChatMetadata.Write(new ChatMessageMetadata { ProtocolVersion = 1, ToPlayerId = bob.Id });
            ann.Tell(packet);
        }
    }

    [Fact]
    public void Random_and_mutated_packets_break_nothing()
    {
        var (ann, random) = (LogIn("Ann"), new Random(5));
        var villain = LogIn("Villain", isModerator: true);
        for (int i = 0; i < 20_000; i++)
        {
            _Hub.Receive(villain.Session, ChatSiege.Nonsense(random, villain.Token));
            Pass(0.01);
            if (villain.IsHungUp)
                villain = LogIn("Villain", isModerator: true);
        }

        Assert.Equal("still here", ann.Tell(Message("still here")).Messages[^1].Body);
        Assert.True(ann.Messages.Count > 100, "Too few of the packets were sound enough to reach the rules");
    }

    [Fact]
    public void The_port_outlasts_a_siege()
    {
        using var servers = new TestServers("--only", "chat");
        using var siege = new ChatSiege(servers.Address, servers.Tickets);
        siege.Attack(packets: 2000);
        Assert.True(siege.IsAnswered());
    }

    [Fact]
    public void A_crowd_of_silent_strangers_loses_its_oldest_and_no_player()
    {
        var ann = LogIn("Ann");
        var strangers = Enumerable.Range(0, ChatHub.MaxStrangers + 10).Select(_ => Open()).ToList();
        Pass(0.01);
        Assert.Equal(strangers[..10], strangers.FindAll(stranger => stranger.IsHungUp));
        Assert.False(ann.IsHungUp);
    }

    [Fact]
    public void A_greeting_that_is_not_text_is_turned_away()
    {
        using var servers = new TestServers("--only", "chat");
        DisconnectReason? end = null;
        var listener = new EventBasedNetListener();
        listener.PeerDisconnectedEvent += (_, info) => end = info.Reason;
        var net = new NetManager(listener) { MaxConnectAttempts = 100 };
        net.Start();
        net.Connect(new IPEndPoint(IPAddress.Loopback, servers.Address.ChatPort), [3, 0, 0xff, 0xff, 0xff, 0xff]);
        while (end is null)
        {
            net.PollEvents();
            Thread.Sleep(1);
        }

        net.Stop();

        Assert.Equal(DisconnectReason.ConnectionRejected, end);
    }

    static ChatProtocol Login(string name, byte[] proof) => new()
    {
        CommandType = CommandType.ClientLoginInform,
        ChannelName = ChannelNames.MainChannel,
        ClientInfo = new ClientInfo
        {
            Name = name,
            Id = proof,
            AuthData = proof,
            ClientMeta = ChatMetadata.Write(new ChatPlayerMeta { Level = 7, Moderator = true }),
        },
    };

    static ChatProtocol Message(string text, Guid from = default, string channel = ChannelNames.MainChannel) => new()
    {
        ChannelName = channel,
        Body = text,
        BodyMetadata = ChatMetadata.Write(new ChatMessageMetadata { ProtocolVersion = 1, FromPlayerId = from }),
    };

    Caller Open(Guid id = default) => new(_Hub, id);

    Caller LogIn(string name, Guid? id = null, bool isModerator = false)
    {
        var caller = Open(id ?? Guid.NewGuid());
        return caller.Tell(Login(name, Encoding.UTF8.GetBytes(_Tickets.Issue(caller.Id, isModerator ? long.MaxValue : 0))));
    }

    void Pass(double seconds)
    {
        _Clock.Advance(seconds);
        _Hub.Tick();
    }

    sealed class Caller : IChatLine
    {
        readonly ChatHub _Hub;

        public Caller(ChatHub hub, Guid id)
        {
            _Hub = hub;
            Id = id;
            Session = hub.Open(this);
        }

        public Guid Id { get; }
        public ChatSession Session { get; }
        public List<ChatProtocol> Heard { get; } = [];
        public bool IsHungUp { get; private set; }
        public bool IsJammed => false;
        public string Token => Heard[0].ClientInfo!.Token!;
        public List<ChatProtocol> Messages => Heard.FindAll(packet => packet.CommandType == CommandType.Message);

        public void Send(byte[] packet) => Heard.Add(ChatProtocol.Read(packet)!);

        public void HangUp() => IsHungUp = true;

        public Caller Tell(ChatProtocol packet)
        {
            _Hub.Receive(Session, packet.Write());
            return this;
        }

        public Caller Ask(CommandType type, string? channel = null) => Tell(new ChatProtocol { CommandType = type, ChannelName = channel });
    }
}
