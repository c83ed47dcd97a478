/*
 * Checks the table that says which systems run in which worlds. The first class compares it with
 * the shipped types and loads its systems into bare worlds; the second boots a game, because
 * whether a system really runs depends on what its world holds.
 */
using Vantor.Entities;
using Zeph.Startup;

namespace Zeph.Tests.Code;

[Trait("Checks", "frame")]
public sealed class FrameTableTests
{
    static FrameTable Table => FrameTable.Game;

    [Fact]
    public void Every_system_has_a_line_and_a_name_of_its_own()
    {
        Findings.AssertNone([.. Table.Unlisted(EntityTypes.Shipped).Select(type => $"{Table.Source}: no line says when {type.Name} runs")]);
        // Systems are matched with lines by short name, so two of the same name in different
        // namespaces could not be told apart.
        Assert.Empty(EntityTypes.Shipped.CountBy(type => type.Name).Where(name => name.Value > 1).Select(name => name.Key).ToList());
    }

    [Fact]
    public void Every_need_names_one_component() =>
        Assert.All(Table.Systems.SelectMany(line => line.Needs).Distinct(), name => EntityTypes.Component(name));

    /// <summary>
    /// Each letter may stand once and in this order: "BS" passes, "SB" fails, and a line without
    /// worlds passes as empty.
    /// </summary>
    [Fact]
    public void Every_line_names_worlds_that_exist() => Assert.All(Table.Lines, line => Assert.Matches("^B?M?S?$", line.Worlds ?? ""));

    [Theory]
    [InlineData('B')]
    [InlineData('M')]
    [InlineData('S')]
    public void The_systems_of_each_world_start_and_end_without_ever_getting_services(char kind)
    {
        using var app = new App();
        using var log = new StrictLog();
        // The world is disposed before the errors are read, so those from ending the systems count
        // too.
        using (var world = new World())
            world.Systems.Load(Table, kind);
        Assert.Empty(log.Errors);
    }
}

public sealed class SystemsOutsideBattleTests
{
    /// <summary>A system meant for battles but listed for the port would never run. In a battle, many wait for rare events.</summary>
    [Theory]
    [InlineData(FirstContext.Menu, 'M')]
    [InlineData(FirstContext.FirstShip, 'S')]
    public void A_system_that_no_battle_has_runs_in_the_worlds_that_its_line_names(FirstContext context, char kind)
    {
        // Set before every task, since the assignment does nothing as long as no world is current.
        using var game = new BootedGame(new StartOptions(context), beforeTask: _ => World.Current?.Systems.Measuring = true);
        var run = game.World.Systems.Times().Where(system => system.Milliseconds > 0).Select(system => system.Name).ToHashSet();

        var table = FrameTable.Game;
        // Lines that include battles are left out, even if they name this world too.
        Findings.AssertNone([.. table.Systems.Where(line => !line.IsIn('B') && line.IsIn(kind) && !run.Contains(line.Name))
            .Select(line => $"{table.Source}, line {line.Number}: {line.Name} never runs in a world {kind}, which lacks what it needs")]);
    }
}
