using Quill.Protocol;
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
