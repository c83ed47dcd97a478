/*
 * Tests who may enter a room, whose movement is passed on and when a room closes, with guests that
 * talk to a real host over loopback. Enter gives null for success or else the refusal, and
 * NextStates gives the pawns whose movement has arrived. What guests cannot see is asked of the
 * host itself: Ask runs a function on its rooms, and AwaitInRoom and AwaitAllLeft repeat such a
 * question until it holds or RoomGuest.Patience runs out. Guests have to enter a room before their
 * states count.
 */
using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;
using LiteNetLib;
using Quill.Rooms;
using Quill.Transport;
using static Quill.Demo.SampleBattle;

namespace Quill.Tests;

/// <summary>The host of rooms, as bare clients see it over real sockets.</summary>
public sealed class RoomHostTests : IDisposable
{
    readonly TestServers _Servers = new("--only", "rooms");
    /// <summary>
    /// Anna opens the rooms that she shares with Ben, which makes her player 0 and him player 1;
    /// the third guest is on neither's list.
    /// </summary>
    readonly RoomGuest _Anna, _Ben, _Stranger;

    public RoomHostTests()
    {
        _Anna = new RoomGuest(_Servers);
        _Ben = new RoomGuest(_Servers);
        _Stranger = new RoomGuest(_Servers);
    }

    public void Dispose()
    {
        // Guests go before the servers. Some tests have already disposed of a guest, so RoomGuest
        // must bear a second call.
        Array.ForEach([_Anna, _Ben, _Stranger], guest => guest.Dispose());
        _Servers.Dispose();
    }

    [Fact]
    public void Knowing_an_id_is_not_enough_to_connect() =>
        Assert.Throws<IOException>(() => new RoomGuest(_Servers, ticket: _Anna.Id.ToString()));

    [Fact]
    public async Task A_guest_who_cannot_be_checked_is_refused_at_once_and_may_try_again()
    {
        // The capture is started inside Ask so that it catches what the host logs, and not just
        // what the test does.
        var log = await _Servers.Set.Get<RoomHost>().Ask(_ => Log.Capture());
        List<DisconnectReason> ends = [];
        var events = new EventBasedNetListener();
        events.PeerDisconnectedEvent += (_, end) => ends.Add(end.Reason);
        var socket = RoomWire.CreateSocket(events);
        socket.Start();
        void Knock()
        {
            var host = new IPEndPoint(IPAddress.Loopback, _Servers.Address.RoomsPort);
            var guest = socket.Connect(host, RoomWire.Hello(_Servers.Tickets.Issue(Guid.NewGuid())));
            // The socket only learns of an answer when it is polled, so the loop polls until the
            // attempt is decided either way.
            while (guest.ConnectionState == ConnectionState.Outgoing)
            {
                socket.PollEvents();
                Thread.Sleep(1);
            }
        }

        _Servers.Tickets.IsBanned = _ => throw new IOException("The disk is gone.");
        Knock();
        _Servers.Tickets.IsBanned = _ => false;
        Knock();
        socket.Stop();
        // Two knocks but one end: the first was rejected, the second let in. The reason also shows
        // that the host answered, where silence would have ended in a timeout.
        Assert.Equal([DisconnectReason.ConnectionRejected], ends);
        Assert.Contains("The disk is gone.", Assert.Single(log.Errors));
    }

    [Fact]
    public void A_room_lets_in_its_players_alone_and_is_listed_only_to_them()
    {
        Assert.Equal(RoomRefusalCode.NoSuchRoom, _Ben.Enter(new("sea", RoomEntry.Join)));
        Assert.Equal(RoomRefusalCode.BadConfiguration, _Anna.Enter(new("sea", RoomEntry.JoinOrCreate, [])));
        // Whoever creates a room must be on its list of players.
        Assert.Equal(RoomRefusalCode.BadConfiguration, _Stranger.Enter(RoomGuest.Creation("sea", _Anna, _Ben)));
        Assert.Null(_Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben)));

        // The room exists by now, so the list that comes with this request does not count, though
        // it names the sender.
        Assert.Equal(RoomRefusalCode.NotAPlayer, _Stranger.Enter(RoomGuest.Creation("sea", _Stranger)));
        // Ben is on the list but has not been inside yet, so he can neither rejoin nor return,
        // only join.
        Assert.Equal(RoomRefusalCode.NotAPlayer, _Ben.Enter(new("sea", RoomEntry.Rejoin)));
        Assert.Equal(RoomRefusalCode.NotAPlayer, _Ben.Enter(new("sea", RoomEntry.Return)));
        Assert.Null(_Ben.Enter(new("sea", RoomEntry.Join)));
        Assert.Equal(["sea"], _Ben.Lobby());
        Assert.Empty(_Stranger.Lobby());
    }

    [Fact]
    public void A_ban_ends_the_players_battle_and_nobody_elses()
    {
        Assert.Null(_Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben)));
        Assert.Null(_Ben.Enter(new("sea", RoomEntry.Join)));
        // Ben is already connected, so this only works if the host checks for bans again during
        // play. Draining in IsThere lets a guest notice that its connection has ended.
        _Servers.Tickets.IsBanned = player => player == _Ben.Id;
        Assert.True(SpinWait.SpinUntil(() => !IsThere(_Ben), RoomGuest.Patience));
        Assert.True(IsThere(_Anna));

        static bool IsThere(RoomGuest guest)
        {
            guest.Drain();
            return guest.Peer.ConnectionState is ConnectionState.Connected;
        }
    }

    [Fact]
    public void One_address_cannot_fill_the_host_with_rooms()
    {
        const int MaxRooms = 20;
        // All guests come from the loopback address, so the one beyond the twentieth meets the
        // limit.
        var guests = Enumerable.Range(0, MaxRooms + 1).Select(_ => new RoomGuest(_Servers)).ToList();
        var answers = guests.Select((guest, number) => guest.Enter(RoomGuest.Creation($"sea {number}", guest))).ToList();
        Assert.All(answers[..MaxRooms], Assert.Null);
        Assert.Equal(RoomRefusalCode.HostIsFull, answers[MaxRooms]);

        guests[0].Dispose();
        var host = _Servers.Set.Get<RoomHost>();
        // The host learns of the departure a little later. Once a room is empty, a new one can be
        // opened in spite of the limit.
        Assert.True(SpinWait.SpinUntil(() => host.Ask(rooms => rooms.Any(room => room.IsEmpty)).Result, RoomGuest.Patience));
        Assert.Null(guests[MaxRooms].Enter(RoomGuest.Creation("lake", guests[MaxRooms])));
        guests.ForEach(guest => guest.Dispose());
    }

    [Fact]
    public async Task A_player_who_opens_room_after_room_cannot_bury_the_log()
    {
        const int Rooms = 15;
        var log = await _Servers.Set.Get<RoomHost>().Ask(_ => Log.Capture());
        for (int number = 0; number < Rooms; number++)
        {
            using var again = new RoomGuest(_Servers, _Anna.Id);
            Assert.Null(again.Enter(RoomGuest.Creation($"sea {number}", again)));
            again.Peer.Disconnect();
            AwaitAllLeft();
        }

        Assert.Null(_Ben.Enter(RoomGuest.Creation("lake", _Ben)));
        var lines = await _Servers.Set.Get<RoomHost>().Ask(_ => log.Entries.ConvertAll(entry => entry.Message));
        // There are at least 2 lines, so the log is not simply shut, and at most 14, so some of
        // Anna's 15 rooms were left out. The last line must still be about Ben's room: one
        // player's noise may not hide another's.
        Assert.InRange(lines.Count(line => line.Contains("is open for")), 2, Rooms - 1);
        Assert.StartsWith("Room lake is open", lines[^1]);
    }

    [Fact]
    public void Only_the_movement_of_pawns_that_the_sender_commands_is_passed_on_and_only_in_its_room()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        _Stranger.Enter(RoomGuest.Creation("lake", _Stranger));
        // Each guest sends the same four pawns, so the differences come from the host alone:
        // Ship(0) and Ship(2) are Anna's to command, Ship(1) is Ben's, and the gun is not passed
        // on at all. The stranger sends first, so a leak from the other room would show up first.
        uint[] all = [Ship(0), Ship(1), Ship(2), Gun(0)];

        _Stranger.SendStates(all);
        _Anna.SendStates(all);
        _Ben.SendStates(all);
        Assert.Equal([Ship(0), Ship(2)], _Ben.NextStates());
        Assert.Equal([Ship(1)], _Anna.NextStates());
    }

    [Fact]
    public void A_ship_that_is_faster_than_any_lies_still_for_the_others()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        // Moves the ship to 0, 50, 100 and 150 within one question to the host, so hardly any time
        // passes between the steps. Returning true makes AwaitInRoom do this just once.
        AwaitInRoom(room =>
        {
            var positions = room.Room.Container.Require<Referee.Pawns.PositionService>();
            for (int step = 0; step < 4; step++)
                positions.UpdatePosition(Ship(0), new(50 * step, 0, 0), rotation: 0, speed: 0);
            return true;
        });
        _Anna.SendStates([Ship(0), Ship(2)]);
        Assert.Equal([Ship(2)], _Ben.NextStates());
    }

    [Fact]
    public void A_player_who_comes_back_is_told_where_the_stand_in_has_taken_their_ship()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        _Ben.Dispose();
        AwaitInRoom(room => room.Room.Container.Require<Referee.Players.AIService>().GetBotOwner(1) == 0);
        _Anna.SendStates([Ship(1)]);
        // Waiting for this answer gives the host time to take in the states before Ben comes back.
        _Anna.Lobby();

        using var again = new RoomGuest(_Servers, _Ben.Id);
        Assert.Null(again.Enter(new("sea", RoomEntry.Rejoin)));
        Assert.Equal([Ship(1)], again.NextStates());
    }

    [Fact]
    public void An_empty_room_waits_a_minute_and_longer_for_those_who_left_before_the_end_of_its_match()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        _Ben.Dispose();
        _Anna.Dispose();
        // The match is unfinished, so the room outlasts 15 minutes without players but not 25.
        // Finishing it changes nothing as long as nobody has come back for the result.
        Assert.Equal([false, false, true], IsClosedAfterMinutes(1.5, 15, 25));
        AwaitInRoom(Finish);
        Assert.Equal([false, false, true], IsClosedAfterMinutes(1.5, 15, 25));

        foreach (var guest in new[] { _Anna, _Ben })
        {
            using var back = new RoomGuest(_Servers, guest.Id);
            Assert.Null(back.Enter(new("sea", RoomEntry.Return)));
        }

        // Both have returned and left again, so the room now closes between half a minute and a
        // minute and a half.
        Assert.Equal([false, true, true], IsClosedAfterMinutes(0.5, 1.5, 15));
    }

    [Fact]
    public void A_player_whose_line_breaks_moments_before_the_end_can_still_fetch_their_reward()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        // Ben vanishes without a goodbye, so the host still takes him for present when the match
        // ends. He must nevertheless count as one who has yet to fetch his reward, which keeps the
        // room for the longer time.
        _Ben.FallSilent();
        AwaitInRoom(Finish);
        _Anna.Dispose();
        Assert.Equal([false, false, true], IsClosedAfterMinutes(1.5, 15, 25));
    }

    [Fact]
    public async Task A_host_that_stalls_keeps_its_guests()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        await _Servers.Set.Get<RoomHost>().Ask(_ =>
        {
            // Sleeping inside Ask holds up the host itself for longer than the silence it allows.
            // It must not blame its guests for messages that it could not read meanwhile.
            Thread.Sleep(RoomWire.SilenceMs + 100);
            return true;
        });
        Assert.Equal(["sea"], _Anna.Lobby());
    }

    [Fact]
    public void A_flooding_player_is_thrown_out_and_noise_leaves_the_others_playing()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        for (int i = 0; i < 200; i++)
            _Stranger.Peer.SendPacket(RoomPacket.Lobby, [], reliable: true);
        _Stranger.Drain();
        Assert.NotEqual(ConnectionState.Connected, _Stranger.Peer.ConnectionState);

        using var udp = new UdpClient();
        // A fixed seed gives the same noise on each run.
        var random = new Random(1);
        for (int i = 0; i < 300; i++)
        {
            var noise = new byte[random.Next(1, 200)];
            random.NextBytes(noise);
            udp.Send(noise, new IPEndPoint(IPAddress.Loopback, _Servers.Address.RoomsPort));
            // Ben sends noise through his own connection as well, and must still receive Anna's
            // movement afterwards.
            _Ben.Peer.SendPacket(i % 2 == 0 ? RoomPacket.ToRoom : RoomPacket.States, noise, reliable: true);
        }

        _Ben.Drain();
        _Anna.SendStates([Ship(0)]);
        Assert.Equal([Ship(0)], _Ben.NextStates());
    }

    static bool Finish(HostedRoom room)
    {
        room.Room.Container.Require<Referee.Flow.GameStateService>().FinishGame();
        return true;
    }

    void AwaitAllLeft()
    {
        var host = _Servers.Set.Get<RoomHost>();
        Assert.True(SpinWait.SpinUntil(() => host.Ask(rooms => rooms.All(room => room.IsEmpty)).Result, RoomGuest.Patience));
    }

    /// <summary>
    /// The host must have exactly one room, or Single throws. The condition may run many times, so
    /// one that changes something should return true at once.
    /// </summary>
    void AwaitInRoom(Func<HostedRoom, bool> condition)
    {
        var host = _Servers.Set.Get<RoomHost>();
        Assert.True(SpinWait.SpinUntil(() => host.Ask(rooms => condition(rooms.Single())).Result, RoomGuest.Patience));
    }

    bool[] IsClosedAfterMinutes(params double[] minutes)
    {
        // The wait for an empty room comes first because the time to closing depends on it. All
        // moments are then judged in one question, with nothing happening in between.
        AwaitInRoom(room => room.IsEmpty);
        return _Servers.Set.Get<RoomHost>().Ask(rooms => Array.ConvertAll(minutes, later => IsOverIn(rooms.Single(), later))).Result;
    }

    static bool IsOverIn(HostedRoom room, double minutes)
    {
        var then = new Clock();
        then.Advance(Clock.Current.RealTime + 60 * minutes);
        // Use returns the clock that it replaces, which is put back after the look ahead;
        // otherwise the host would go on living in the future. RealTime counts seconds, so 1.5
        // minutes add 90.
        var now = Clock.Use(then);
        bool isOver = room.IsOver;
        Clock.Use(now);
        return isOver;
    }
}
