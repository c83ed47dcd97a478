using Zeph.Startup;

namespace Zeph.Tests.Startup;

public class CommandLineTests
{
    [Theory]
    [InlineData("--fly", "--weather NAME")]
    [InlineData("--overlay now", "'now'")]
    [InlineData("--data", "--data DIR")]
    [InlineData("--data --overlay", "--data DIR")]
    [InlineData("--data ", "--data DIR")]
    [InlineData("--quality 9", "0, 1, 2 or 3")]
    [InlineData("--size 99999x99999", "8192")]
    [InlineData("--seed many", "a number")]
    [InlineData("--shot a.png --after NaN", "seconds")]
    [InlineData("--date tomorrow", "2027-03-31T23:59")]
    [InlineData("--date 9999-12-31", "2999")]
    [InlineData("--test-sail nosuch", "Velnar")]
    [InlineData("--battle --context menu", "Only one of --battle, --test-sail, --context")]
    public void A_wrong_word_is_refused_with_what_is_allowed(string words, string hint) =>
        Assert.Contains(hint, Assert.Throws<PlainException>(() => Read(words)).Message);

    [Fact]
    public void A_switch_may_go_without_a_value_that_is_optional() =>
        Assert.Equal(7, Read("--test-sail --seed 7 --size 640x360 --overlay").Seed);

    [Fact]
    public void The_clock_runs_on_from_the_date_that_was_asked_for()
    {
        using var app = new App(new AppOptions { Date = Read("--date 2027-03-31T23:59:59").Date });
        app.RunFor(1.5);
        Assert.Equal(new DateTime(2027, 4, 1), app.Clock.UtcNow, TimeSpan.FromSeconds(0.6));
        Assert.Equal(4, app.Clock.UtcNow.Month);
    }

    static AppOptions Read(string words)
    {
        var line = new CommandLine(words.Split(' '));
        line.RefuseAllBut($"{StartOptions.Usage}\n{AppOptions.Usage}");
        StartOptions.From(line);
        return AppOptions.From(line, "data");
    }
}
