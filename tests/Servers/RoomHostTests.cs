using System.Net;
using System.Net.Sockets;
using Quill.Rooms;
using Quill.Transport;
using static Quill.Demo.SampleBattle;

namespace Quill.Tests;

/// <summary>The host of rooms, as bare clients meet it over real sockets.</summary>
public sealed class RoomHostTests : IDisposable
{
    readonly TestServers _Servers = new("--only", "rooms");
    readonly RoomGuest _Anna, _Ben, _Stranger;

    public RoomHostTests()
    {
        _Anna = new RoomGuest(_Servers);
        _Ben = new RoomGuest(_Servers);
        _Stranger = new RoomGuest(_Servers);
    }

    public void Dispose()
    {
        Array.ForEach([_Anna, _Ben, _Stranger], guest => guest.Dispose());
        _Servers.Dispose();
    }

    [Fact]
    public void Knowing_an_id_is_not_enough_to_connect() =>
        Assert.Throws<IOException>(() => new RoomGuest(_Servers, ticket: _Anna.Id.ToString()));

    [Fact]
    public void A_room_lets_in_its_players_alone_and_is_listed_only_to_them()
    {
        Assert.Equal(RoomRefusalCode.NoSuchRoom, _Ben.Enter(new("sea", RoomEntry.Join)));
        Assert.Equal(RoomRefusalCode.BadConfiguration, _Anna.Enter(new("sea", RoomEntry.JoinOrCreate, [])));
        Assert.Equal(RoomRefusalCode.BadConfiguration, _Stranger.Enter(RoomGuest.Creation("sea", _Anna, _Ben)));
        Assert.Null(_Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben)));

        Assert.Equal(RoomRefusalCode.NotAPlayer, _Stranger.Enter(RoomGuest.Creation("sea", _Stranger)));
        Assert.Equal(RoomRefusalCode.NotAPlayer, _Ben.Enter(new("sea", RoomEntry.Rejoin)));
        Assert.Equal(RoomRefusalCode.NotAPlayer, _Ben.Enter(new("sea", RoomEntry.Return)));
        Assert.Null(_Ben.Enter(new("sea", RoomEntry.Join)));
        Assert.Equal(["sea"], _Ben.Lobby());
        Assert.Empty(_Stranger.Lobby());
    }

    [Fact]
    public void Only_the_movement_of_pawns_that_the_sender_commands_is_passed_on_and_only_in_its_room()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        _Stranger.Enter(RoomGuest.Creation("lake", _Stranger));
        uint[] all = [Ship(0), Ship(1), Ship(2), Gun(0)];

        _Stranger.SendStates(all);
        _Anna.SendStates(all);
        _Ben.SendStates(all);
        Assert.Equal([Ship(0), Ship(2)], _Ben.NextStates());
        Assert.Equal([Ship(1)], _Anna.NextStates());
    }

    [Fact]
    public void Who_comes_back_is_told_where_the_stand_in_has_taken_their_ship()
    {
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        _Ben.Dispose();
        var host = _Servers.Set.Get<RoomHost>();
        Assert.True(SpinWait.SpinUntil(() => host.Ask(rooms => OwnerOfBensShip(rooms.Single())).Result == 0, RoomGuest.Patience));
        _Anna.SendStates([Ship(1)]);
        _Anna.Lobby();

        using var again = new RoomGuest(_Servers, _Ben.Id);
        Assert.Null(again.Enter(new("sea", RoomEntry.Rejoin)));
        Assert.Equal([Ship(1)], again.NextStates());

        static byte OwnerOfBensShip(HostedRoom room) => room.Room.Container.Require<Referee.Players.AIService>().GetBotOwner(1);
    }

    [Fact]
    public void A_flood_is_cut_off_and_noise_leaves_the_others_playing()
    {
        const int Asked = 200;
        _Anna.Enter(RoomGuest.Creation("sea", _Anna, _Ben));
        _Ben.Enter(new("sea", RoomEntry.Join));
        for (int i = 0; i < Asked; i++)
            _Stranger.Peer.SendPacket(RoomPacket.Lobby, [], reliable: true);
        _Stranger.Drain();
        Assert.InRange(_Stranger.Count(RoomPacket.Lobby), 1, Asked - 1);

        using var udp = new UdpClient();
        var random = new Random(1);
        for (int i = 0; i < 300; i++)
        {
            var noise = new byte[random.Next(1, 200)];
            random.NextBytes(noise);
            udp.Send(noise, new IPEndPoint(IPAddress.Loopback, _Servers.Address.RoomsPort));
            _Ben.Peer.SendPacket(i % 2 == 0 ? RoomPacket.ToRoom : RoomPacket.States, noise, reliable: true);
        }

        _Ben.Drain();
        _Anna.SendStates([Ship(0)]);
        Assert.Equal([Ship(0)], _Ben.NextStates());
    }
}
