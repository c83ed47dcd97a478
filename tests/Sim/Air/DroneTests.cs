/*
 * Flies one drone across the steepest island of a map, from four headings, to see that it gets
 * over the land to its target. The trial runs the flight systems next to its usual ones, and a
 * check in each frame records the nearest approach and any contact with the ground.
 */
using Vantor.Entities;
using Zeph.Air.Flight;
using Zeph.Models.Land;

namespace Zeph.Tests.Air;

public sealed class DroneTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(180)]
    [InlineData(270)]
    public void A_drone_reaches_what_lies_behind_the_steepest_island(float heading)
    {
        using var trial = new SeaTrial(
            moreSystems: EntityTypes.Systems.Where(system => system.Namespace == typeof(KamikazeFlySystem).Namespace));
        var map = MapLayout.Load("map_3_nordic");
        LandObjects.Build(map);
        var island = map.Islands[3].Place.AtHeight(0);
        var way = Rotations.Euler(0, heading, 0).Forward() * 110;
        var template = trial.World.Prototypes.Get(PrefabPaths.Ships + "pawn_drone_wespil");
        // It starts 110 before the island at height 8, and the target lies 110 beyond it at height
        // 0.
        var drone = trial.World.Instantiate(template, island - way + Vectors.Up * 8, Rotations.Look(way));
        trial.World.Add<LocalTag>(drone);
        trial.World.Add<KamikazeTag>(drone);
        trial.World.Remove<SquadronMemberTag>(drone);
        trial.World.Disable<TakeOffData>(drone);
        trial.World.Get<TargetData>(drone).TargetPosition = island + way;
        float nearest = float.MaxValue;

        trial.Run(35, () =>
        {
            var position = trial.Pose(drone).Position;
            nearest = MathF.Min(nearest, Vector3.Distance(position, island + way));
            // Touching is allowed once the drone has been within 5 of its target. The minimum is
            // updated first, so the arriving frame already counts.
            Assert.True(nearest < 5 || !trial.IsTouched(drone), $"It touches the ground at {position}.");
        });

        Assert.InRange(nearest, 0, 5);
    }
}
