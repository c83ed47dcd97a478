/*
 * Checks that a missile's warning is drawn along the line to the center of the screen until it is
 * clear of the panels.
 */
using Zeph.Markers.Projectiles;

namespace Zeph.Tests.Markers;

public sealed class ProjectileMarkerTests
{
    [Theory]
    [InlineData(200, 60, 200, 60)]
    [InlineData(450, 200, 250, 111)] // Out of the chart, and then out of the panel beside it.
    [InlineData(0, 240, 0, 200)]
    [InlineData(0, 0, 0, 0)]
    public void The_warning_of_a_missile_is_drawn_in_until_no_panel_hides_it(float x, float y, float expectedX, float expectedY)
    {
        Rect chart = new(300, 100, 200, 150), buttons = new(250, 100, 50, 60), compass = new(-80, 200, 160, 50);
        // This panel covers the whole screen, so no place lies outside it; the expected points
        // show that it is disregarded.
        Rect shadeOfWindow = new(-500, -250, 1000, 500);
        // From (450, 200) the line leaves the chart at x = 300 and the buttons at x = 250, where y
        // is 200 * 250 / 450, about 111.
        var place = TorpedoStatusMarkerWidget.OutsidePanels(new Vector2(x, y), [shadeOfWindow, buttons, chart, compass]);
        Assert.InRange(Vector2.Distance(new Vector2(expectedX, expectedY), place), 0, 1);
    }
}
