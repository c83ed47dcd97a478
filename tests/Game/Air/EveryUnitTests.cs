using Quill.Protocol;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Projectiles;

namespace Zeph.Tests.Air;

public sealed class EveryUnitTests
{
    public static TheoryData<string, int> Airplanes => Rows(PawnType.Airplane);

    public static TheoryData<string, int> Escorts => Rows(PawnType.Satellite);

    [Theory, MemberData(nameof(Airplanes))]
    public void Airplanes_that_the_player_launches_and_leaves_find_the_enemy_and_hurt_it(string id, int framesASecond)
    {
        using var sortie = new Sortie(id, framesASecond);
        float health = sortie.Battle.HealthOf(1);

        sortie.Launch();
        sortie.ReturnToShip();
        sortie.WaitUntilAirborne();
        Assert.Equal(ItemCatalogue.Shipped.Get<UnitItem>(id).Stats.SquadronSize, sortie.Units.Count);

        sortie.Battle.RunUntil(() => sortie.Battle.HealthOf(1) < health, limitSeconds: 45);
    }

    [Theory, MemberData(nameof(Escorts))]
    public void An_escort_sails_with_its_ship_to_the_enemy_and_hurts_it(string id, int framesASecond)
    {
        using var sortie = new Sortie(id, framesASecond, distance: 190);
        float health = sortie.Battle.HealthOf(1);
        var escort = Assert.Single(sortie.Units);

        sortie.Battle.Hold(Key.W, 0.2);
        sortie.Battle.Wait(0.2);
        sortie.Battle.Hold(Key.W, 0.2);
        sortie.Battle.Wait(20);

        // A flame boat has gone ahead by now.
        if (!id.StartsWith("pawn_satellite_embrand", StringComparison.Ordinal))
            Assert.InRange(Vector3.Distance(sortie.Battle.PoseOf(escort).Position, sortie.Battle.PoseOf(sortie.Ship).Position), 10, 22);

        // A minelayer has no gun: the enemy must come its way.
        if (sortie.World.TryGet(sortie.World.First<NavalMineProjectileTag>(), out TransformData mine))
            sortie.World.Place(sortie.Enemy, new TransformData(mine.Position.WithY(0) - Vectors.Right * 5));

        sortie.Battle.RunUntil(() => sortie.Battle.HealthOf(1) < health, limitSeconds: 90);
    }

    static TheoryData<string, int> Rows(PawnType type) =>
    [
        .. from unit in ItemCatalogue.Shipped.All<UnitItem>()
           where unit.Body is not null && unit.Stats.PawnType == type
           from framesASecond in (int[])[60, 20]
           select (unit.Id, framesASecond),
    ];
}
