using Quill.Protocol.Configs;
using VantorDI;
using Zeph.Lifecycle.Spawning;
using Zeph.Presentation;

namespace Zeph.Tests.Lifecycle;

public sealed class PennantTests
{
    [Fact]
    public void No_two_ships_of_a_battle_share_a_number_and_a_player_keeps_that_of_the_port()
    {
        var (tarrick, velnar) = (ShipRoster.Require("tarrick"), ShipRoster.Require("velnar"));
        var pennants = new PennantService();
        uint[] ships = [.. Enumerable.Range(0, 10).Select(player => DefaultLoadout.ShipId((byte)player))];
        var players = new PlayerConfigs { Players = [.. ships.Select((_, i) => new BasePlayerInfo { IsBot = i != 7 })] };
        var fleet = ships.Select((ship, i) => new BaseShipInfo { GameId = ship, ShipItemId = (i == 9 ? velnar : tarrick).Id });
        new Container().RegisterInstance(players).RegisterInstance(new ShipConfigs { Ships = [.. fleet] }).Inject(pennants);
        pennants.Load();

        int[] given = [.. ships.Select(pennants.PennantOf)];
        Assert.Equal(10, given.Distinct().Count());
        Assert.All(given, pennant => Assert.InRange(pennant, 1, 99));
        Assert.Equal((tarrick.Model.Pennant, velnar.Model.Pennant), (given[7], given[9]));
    }
}
