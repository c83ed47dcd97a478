/*
 * Starts a team battle with the default fleet, checks its two teams of five, sinks the enemy team
 * and follows the game to its result and back to port without a warning.
 */
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Zeph.Core;
using Zeph.Match;

namespace Zeph.Tests;

public sealed class BattleRoadTests
{
    [Fact]
    public void A_team_battle_has_ten_ships_and_ends_when_a_team_is_sunk()
    {
        using var battle = TestBattle.TeamBattle();
        var players = battle.Get<PlayerConfigs>().Players;
        byte ownTeam = players[battle.OwnPlayer].Team;
        Assert.Equal(10, battle.World.Count<MainPawnTag>());
        Assert.Equal(10, players.DistinctBy(player => player.Nickname).Count());
        Assert.Equal(5, players.Count(player => player.Team == ownTeam));
        Assert.True(battle.World.Has<LocalPlayerControlTag>(battle.OwnShip));

        // The index is taken before the filter, so it is still the player's place in the full
        // list, which is what Hurt needs.
        foreach (var (index, _) in players.Index().Where(player => player.Item.Team != ownTeam))
            battle.Hurt(index);
        battle.RunUntil(() => battle.State == GameState.Finished, limitSeconds: 3);
        Assert.Equal(ownTeam, battle.Get<GameStateService>().WinnerTeam);
        battle.Game.ReturnToPort();
        Assert.Empty(battle.Game.Log.Warnings);
    }
}
