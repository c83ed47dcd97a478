using Zeph.Abilities.Kinds;
using Zeph.Detection;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Abilities;

public sealed class SonarSweepTests
{
    [Theory, InlineData(0, true), InlineData(1, false)]
    public void A_sweep_shows_the_enemy_to_its_user_and_not_to_the_player_who_runs_a_comrades_bot(int user, bool showsEnemy)
    {
        string[] ships = ["tarrick", "tarrick"];
        ships[user] = "khelmarrow";
        using var battle = TestBattle.Range(
            new PlacedShip(ships[0], -200, -260), new PlacedShip(ships[1], -200, -300), new PlacedShip("velnar", 200, -260, Team: 1));
        var world = battle.World;
        var uses = battle.Collect<UseAbilityStatisticSignal>();
        var enemy = battle.Ship(2);
        world.Remove<LocalGhostData>(enemy);

        world.Get<RechargingData>(world.First<GhostTriggerAbility>()).RechargeTime = 0.1f;
        battle.RunUntil(() => uses.Count > 0, limitSeconds: 5);
        battle.Wait(0.5);
        Assert.Equal(showsEnemy, world.Has<LocalGhostData>(enemy));
    }
}
