/*
 * Checks that a plate keeps its height where nothing is in its way and otherwise rises to the top
 * of what it meets, here from 10 to 65 past two plates.
 */
using Zeph.Markers.Status;

namespace Zeph.Tests.Markers;

public class PlateStackTests
{
    [Theory]
    [InlineData(200, 0, 0)]
    [InlineData(-90, 10, 30)]
    [InlineData(60, 10, 65)]
    public void A_plate_climbs_over_all_that_are_in_its_way(float x, float y, float expected)
    {
        List<Rect> taken = [new(120, 35, 100, 30), new(0, 0, 100, 30)];
        Assert.Equal(expected, PlateStack.FreePlace(new Rect(x, y, 100, 30), taken).Y);
    }
}
