using Vantor.Entities;
using Zeph.Air.Landing;

namespace Zeph.Tests.Air;

public sealed class LandingSectorTests
{
    [Theory]
    [InlineData(30, 60, 70.71f, 70.71f, true)]
    [InlineData(30, 60, -70.71f, 70.71f, false)]
    [InlineData(30, 60, 42, 90, false)]
    [InlineData(30, 60, 30, 40, true)]
    [InlineData(30, 60, 29.94f, 39.92f, false)]
    [InlineData(30, 60, 120, 160, true)]
    [InlineData(30, 60, 121, 160, false)]
    [InlineData(150, -150, 0, -100, true)]
    [InlineData(150, -150, 0, 100, false)]
    public void A_beach_is_in_reach_between_the_edges_and_distances_of_the_sector(float start, float finish, float x, float z, bool reaches)
    {
        var sector = new StraightLandingSectorData { StartAngle = start, FinishAngle = finish, MinDistance = 50, MaxDistance = 200 };
        var place = new Vector3(x, 9, z);

        Assert.Equal(reaches, sector.Reaches(Vector3.Zero, heading: 0, Beach(place, facing: -place)));
        Assert.False(sector.Reaches(Vector3.Zero, heading: 0, Beach(place, facing: place)));
        Assert.Equal(reaches, sector.IsCutOff(Vector3.Zero, heading: 0, Beach(place, facing: place)));
    }

    static WorldMatrix Beach(Vector3 place, Vector3 facing) => new(Rotations.Matrix(place, Rotations.Look(facing.WithY(0)), Vector3.One));
}
