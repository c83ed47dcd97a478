/*
 * Checks the numbers and bars of the health display by feeding it HealthData directly and reading
 * the texts and fills it produces. Initialize marks the takeover of a unit, and the updates after
 * it are judged against that unit alone.
 */
using Vantor.Interface;
using Zeph.Hud.Hull;
using Zeph.Lifecycle;

namespace Zeph.Tests.Hud;

public sealed class HealthbarWidgetTests
{
    [Fact]
    public void The_health_of_an_upgraded_ship_is_rounded_as_on_her_card()
    {
        using var app = new App();
        var widget = new HealthbarWidget(Ui.Screen("Hull"), width: 360);
        widget.UpdateHealth(new HealthData { MaxHealth = 905.7f, RawHealth = 905.7f, HealthApproved = 905.7f });
        var words = widget.RectTransform.Object.FindAll<Text>(Scope.Descendants).Select(text => text.Value).ToList();
        // 905.7 must come out as 906 in both the current and the maximum value; cutting off the
        // fraction would give 905.
        Assert.Contains("906", words);
        Assert.Contains("/ 906", words);
    }

    [Fact]
    public void A_unit_that_was_hurt_before_does_not_seem_to_lose_its_health_when_it_is_taken_over()
    {
        using var app = new App();
        var widget = new HealthbarWidget(Ui.Screen("Hull"), width: 360);
        var bar = Assert.Single(widget.RectTransform.Object.FindAll<Bar>(Scope.Descendants));
        widget.Initialize("plane");
        widget.UpdateHealth(new HealthData { MaxHealth = 100, RawHealth = 100, HealthApproved = 100 });
        app.RunFor(0.5f);

        // Initialized again under the same name, so the name cannot tell the units apart. The fall
        // from 100 to 40 must then appear as a fill of 0.4 with no loss beside it.
        widget.Initialize("plane");
        widget.UpdateHealth(new HealthData { MaxHealth = 100, RawHealth = 40, HealthApproved = 40 });
        app.Step();
        Assert.Equal((0.4f, 0), (bar.Filling.Fill, bar.Loss!.Fill));

        // A real hit on the same unit: raw health falls to 20 while 40 is still approved, and the
        // loss bar stands at 0.4, the level before the hit.
        widget.UpdateHealth(new HealthData { MaxHealth = 100, RawHealth = 20, HealthApproved = 40 });
        app.Step();
        Assert.Equal(0.4f, bar.Loss.Fill);
    }
}
