using Vantor.Entities;
using Zeph.Air.Landing;

namespace Zeph.Tests.Air;

public sealed class LandingSectorTests
{
    [Theory]
    [InlineData(30, 60, 70.71f, 70.71f, LandingObstacle.None)]
    [InlineData(30, 60, -70.71f, 70.71f, LandingObstacle.Bearing)]
    [InlineData(30, 60, 42, 90, LandingObstacle.Bearing)]
    [InlineData(30, 60, 30, 40, LandingObstacle.None)]
    [InlineData(30, 60, 29.94f, 39.92f, LandingObstacle.TooNear)]
    [InlineData(30, 60, 120, 160, LandingObstacle.None)]
    [InlineData(30, 60, 121, 160, LandingObstacle.TooFar)]
    [InlineData(150, -150, 0, -100, LandingObstacle.None)]
    [InlineData(150, -150, 0, 100, LandingObstacle.Bearing)]
    public void A_beach_is_in_reach_between_the_edges_and_distances_of_the_sector(
        float start, float finish, float x, float z, LandingObstacle obstacle)
    {
        var sector = new StraightLandingSectorData { StartAngle = start, FinishAngle = finish, MinDistance = 50, MaxDistance = 200 };
        var place = new Vector3(x, 9, z);
        bool isNear = obstacle is LandingObstacle.None or LandingObstacle.Bearing;

        Assert.Equal(obstacle, sector.ObstacleTo(Vector3.Zero, heading: 0, Beach(place, facing: -place)));
        Assert.Equal(isNear ? LandingObstacle.Island : obstacle, sector.ObstacleTo(Vector3.Zero, heading: 0, Beach(place, facing: place)));
    }

    static WorldMatrix Beach(Vector3 place, Vector3 facing) => new(Rotations.Matrix(place, Rotations.Look(facing.WithY(0)), Vector3.One));
}
