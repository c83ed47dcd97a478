using Quill.Net;
using Quill.Signals;
using VantorDI;
using Zeph.Hosting;
using Zeph.Net;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Tests.Net;

public sealed class RoomDataTests : IDisposable
{
    readonly App _App = new();
    readonly SignalBus _Battle;
    readonly KeptMatch _Kept = new();

    public RoomDataTests() => _Battle = Enter("room", new Container().RegisterInstance(new PhotonVantorClient()));

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_battle_can_be_returned_to_until_it_has_ended()
    {
        Assert.Equal(("room", 7), (_Kept.RoomName, _Kept.Match?.Rank));
        _Battle.FireSignal(new FinishBattleSignal());
        Assert.Null(_Kept.RoomName);
    }

    [Fact]
    public void A_test_drive_or_lesson_in_between_is_not_returned_to()
    {
        var testDrive = Enter("room inside the game", new Container());
        Assert.Equal("room", _Kept.RoomName);
        testDrive.FireSignal(new FinishBattleSignal());
        Assert.Equal("room", _Kept.RoomName);
    }

    [Theory]
    [InlineData("{ not json")]
    [InlineData("[]")]
    [InlineData("""{ "Players": null }""")]
    public void What_cannot_be_read_leads_into_a_new_battle(string kept)
    {
        App.Current.Preferences.SetString("CurrentMatch", kept);
        Assert.Null(_Kept.RoomName);
    }

    static SignalBus Enter(string room, Container battle)
    {
        var bus = new SignalBus();
        battle
            .RegisterInstance(bus)
            .RegisterInstance(new MatchmakerMatchInfo { RoomName = room, Rank = 7 })
            .RegisterAndLoadNewService<RoomDataService>();
        bus.FireSignal(new SetRoomDataSignal(room));
        return bus;
    }
}
