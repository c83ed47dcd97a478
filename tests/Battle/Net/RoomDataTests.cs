using Quill.Signals;
using VantorDI;
using Zeph.Hosting;
using Zeph.Net;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Tests.Net;

public sealed class RoomDataTests : IDisposable
{
    readonly HeadlessApp _App = new();
    readonly SignalBus _Bus = new();
    readonly KeptMatch _Kept = new();

    public RoomDataTests()
    {
        new Container()
            .RegisterInstance(_Bus)
            .RegisterInstance(new MatchmakerMatchInfo { RoomName = "room", Rank = 7 })
            .RegisterAndLoadNewService<RoomDataService>();
        _Bus.FireSignal(new SetRoomDataSignal("room"));
    }

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_battle_can_be_returned_to_until_it_has_ended()
    {
        Assert.Equal(("room", 7), (_Kept.RoomName, _Kept.Match?.Rank));
        _Bus.FireSignal(new FinishBattleSignal());
        Assert.Null(_Kept.RoomName);
    }

    [Theory]
    [InlineData("{ not json")]
    [InlineData("[]")]
    public void What_cannot_be_read_leads_into_a_new_battle(string kept)
    {
        App.Current.Preferences.SetString("CurrentMatch", kept);
        Assert.Null(_Kept.RoomName);
    }
}
