using Quill.Composition;
using Quill.Rooms;
using Quill.Tests;
using Quill.UI.Windows;
using TamberLib.Online.Backend;
using TamberLib.UI.Library;
using Zeph.Contexts;
using Zeph.Startup;
using Zeph.UI;
using Zeph.UI.Windows;
using static Zeph.Tests.Online.OnlinePlayer;

namespace Zeph.Tests.Online;

public sealed class LostLineTests : IDisposable
{
    static readonly TimeSpan _LongestWait = TimeSpan.FromMinutes(1);

    readonly TestServers _Servers = new("--gather", "1");
    readonly Barrier _Party = new(1);

    public void Dispose()
    {
        _Servers.Dispose();
        _Party.Dispose();
    }

    [Fact]
    public void Whoever_loses_the_line_while_the_battle_loads_can_still_go_to_port()
    {
        var line = new PoorLine(_Servers.Address.RoomsPort);
        using var player = new OnlinePlayer(_Servers, new StartOptions(FirstContext.TeamBattle), _Party, line, CutBeforeTheShipComes);
        player.Await("the window opened", () => Warning is not null);
        player.Await("its button heard the click", () =>
        {
            Warning?.Button.Click();
            return Warning is null;
        });

        Assert.True(SpinWait.SpinUntil(() => player.Ask(IsInPort), _LongestWait));
        Assert.False(player.Ask(() => App.Current.Stage.Find<MessageScreen>() is not null));

        void CutBeforeTheShipComes(Quill.Tasks.Task task) => line.Loss = task is SendGameLoadedMessageTask ? 1 : line.Loss;
    }

    [Fact]
    public void A_ban_counts_in_a_battle_under_way()
    {
        using var player = new OnlinePlayer(_Servers, new StartOptions(FirstContext.TeamBattle), _Party);
        player.AwaitBattle();
        int number = player.Ask(() => Get<RequestQueue>().ShortId);
        _Servers.Order($$"""{ "bans": [{ "player": {{number}}, "reason": "Ramming friends" }] }""");
        player.Await("the ban was told", () => Get<Gui>().Get<GenericMessageBoxScreen>() is not null);
        var host = _Servers.Set.Get<RoomHost>();
        Assert.True(SpinWait.SpinUntil(() => host.Ask(rooms => rooms.All(room => room.IsEmpty)).Result, _LongestWait));
    }

    static bool IsInPort() =>
        !Get<CompositionRoot>().SwitchInProgress && Get<GameContextInfoService>().CurrentContext == GameContextType.Menu;

    static ForceWarningWindow? Warning => CompositionRoot.Container.Resolve<IWindowsService>()?.GetActiveWindow() as ForceWarningWindow;
}
