/*
 * Tests the experience bar shown after a battle: AddExp sets the level, the gain and the
 * requirement of each level, and Play runs the bar to its end.
 */
using Vantor.Interface;
using Zeph.Hud.Results;

namespace Zeph.Tests.Match;

public sealed class LevelUpViewTests
{
    [Theory]
    [InlineData(0, "Level 1", "30 / 100")]
    [InlineData(70, "Level 2", "0 / 200")]
    [InlineData(295, "Level 3", "25 / 300")]
    [InlineData(5000, "Level 4", "Max")]
    public void The_bar_runs_through_every_level_that_was_earned_and_stops_at_the_highest(int added, string level, string experience)
    {
        const int MaxLevel = 4;
        using var app = new App();
        var view = new LevelUpView(Ui.Screen("Result"));
        // A requirement of 0 marks the highest level. With 295 added to 30 there are 325: 100
        // complete level 1 and 200 level 2, which leaves 25 of 300.
        view.AddExp(level: 1, experience: 30, added, requiredOf: each => each < MaxLevel ? 100 * each : 0);

        view.Play();
        Assert.Equal(("Level 1", "30 / 100"), view.Shown);
        // ShowTaskProgress turns false when the bar has finished; ten seconds is the limit for
        // that.
        Assert.True(app.RunUntil(() => !view.ShowTaskProgress, 10));
        Assert.Equal((level, experience), view.Shown);
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void At_the_highest_level_no_experience_is_gained(int level, bool gains)
    {
        const int MaxLevel = 5;
        using var app = new App();
        var view = new LevelUpView(Ui.Screen("Result"));
        view.AddExp(level, experience: 0, added: 50, requiredOf: each => each < MaxLevel ? 100 : 0);
        Assert.Equal(gains, view.ShowsGain);
    }
}
