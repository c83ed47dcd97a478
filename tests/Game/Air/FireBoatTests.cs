using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Entities;
using Zeph.Bots;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Signals;

namespace Zeph.Tests.Air;

public sealed class FireBoatTests
{
    const string Boat = "pawn_satellite_embrand_1";

    [Theory, InlineData(-30), InlineData(30)]
    public void It_burns_a_ship_under_way_from_whichever_side_it_comes(float toStarboard)
    {
        using var sortie = new Sortie(Boat, distance: 90);
        var hits = sortie.Battle.Collect<DamageSignal>();
        var boat = Assert.Single(sortie.Units);
        var enemy = sortie.Battle.PoseOf(sortie.Enemy);
        sortie.World.Place(boat, new TransformData(enemy.Position + enemy.Right * toStarboard, enemy.Rotation));

        bool isHeard = false;
        sortie.Battle.RunUntil(() =>
        {
            sortie.World.Get<MoveData>(sortie.Enemy).Value = new Vector2(0, 0.7f);
            isHeard |= sortie.Battle.App.Sound.Playing.Any(sound => sound.Info.Name == "flame_jet_loop");
            return hits.Count(hit => hit.SourceId.GetPawnId() == sortie.IdOf(boat)) > 10;
        }, limitSeconds: 60);
        Assert.True(isHeard);
    }

    [Fact]
    public void It_saves_its_flames_for_an_enemy_in_reach_and_then_burns_her_as_long_each_time()
    {
        using var sortie = new Sortie(Boat, distance: 200);
        var boat = Assert.Single(sortie.Units);
        var uses = sortie.Battle.Collect<UseAbilityStatisticSignal>();
        var shots = sortie.Battle.Collect<ShootData>();
        bool IsOfBoat(uint id) => id.GetPawnId() == sortie.IdOf(boat);
        sortie.Battle.Wait(20);
        Assert.DoesNotContain(uses, use => IsOfBoat(use.AbilityGameId));

        var enemy = sortie.Battle.PoseOf(sortie.Enemy);
        sortie.World.Place(boat, new TransformData(enemy.Position + enemy.Right * 16, enemy.Rotation));
        List<int> flames = [];
        for (int use = 1; use <= 3; use++)
        {
            shots.Clear();
            sortie.Battle.RunUntil(() => uses.Count(each => IsOfBoat(each.AbilityGameId)) == use, limitSeconds: 20);
            sortie.Battle.Wait(6);
            flames.Add(shots.Count(shot => IsOfBoat(shot.ProjectileId)));
        }

        int magazine = ItemCatalogue.Shipped.Get<WeaponItem>("weapon_flamethrower_s_cindrel").Stats.MagasinSize;

        // The first use breaks off while the boat takes up its station.
        Assert.InRange(flames[0], 1, magazine - 1);
        Assert.Equal([magazine, magazine], flames[1..]);
    }

    [Fact]
    public void That_of_a_bot_goes_on_when_its_ship_is_sunk()
    {
        var carrier = PlacedShip.Carrying(ItemCatalogue.Shipped.Get<UnitItem>(Boat), -90, -260, heading: 0) with { Team = 1 };
        using var battle = TestBattle.TeamBattle(
            new PlacedShip("velnar", 0, -260), carrier, new PlacedShip("tarrick", 0, -460, Team: 1), new PlacedShip("tarrick", 0, -500));
        battle.Get<AIService>().UnregisterPlayerAI(2);
        battle.Get<AIService>().UnregisterPlayerAI(3);
        battle.Hurt(1);
        battle.Wait(8);
        float health = battle.HealthOf(0);

        battle.RunUntil(() => battle.HealthOf(0) < health - 200, limitSeconds: 100);
    }
}
