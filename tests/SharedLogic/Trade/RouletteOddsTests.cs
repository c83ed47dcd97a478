/*
 * Checks the roulette's drawing against the chances it states. A simulation of many spins is
 * compared with the expected odds, hand-made states are asked for their next chances, and the
 * reports and shortened percentages are compared with exact text. The simulations read the shipped
 * definitions, so a change of that content can move the expected values.
 */
using TamberLib.Trade.Roulettes;

namespace TamberLib.Trade;

public sealed class RouletteOddsTests
{
    [Theory]
    [InlineData(RouletteType.Normal)]
    [InlineData(RouletteType.Premium)]
    public void Over_100000_spins_each_prize_comes_as_often_as_the_rules_said(RouletteType type)
    {
        // 80 spins in each of 1250 runs make up the 100,000 of the name.
        var simulation = new DropRouletteSimulation(TestPlayer.ShippedDefinitions)
        {
            RouletteType = type, RotationCount = 80, SimulationCount = 1250,
        };
        var result = simulation.Simulate()!;
        Assert.All(result.Odds, tally => Assert.InRange(tally.Deviation, -4, 4));
        Assert.All(result.Drops.Where(drop => drop.Slot.PickUpCount > 0), drop => Assert.InRange(drop.Sum, 1, drop.Slot.PickUpCount));
    }

    [Fact]
    public void A_prize_that_is_gone_has_no_chance_and_a_forced_one_leaves_none_to_the_others()
    {
        DropRouletteSlotState gone = new() { PickUpCount = 1, TakenCount = 1, Weight = 4 };
        // Only the weights 3 and 1 enter the sum, which gives 3/4 and 1/4; the 4 of the prize
        // already taken is left out.
        DropRouletteSlotState heavy = new() { PickUpCount = -1, Weight = 3 }, light = new() { PickUpCount = -1, Weight = 1 };
        var roulette = new DropRouletteState { Slots = [gone, heavy, light] };
        Assert.Equal([0, 0.75m, 0.25m], RouletteSpin.NextChances(roulette));

        roulette.Slots.Add(new() { PickUpCount = -1, TargetRoll = 5 });
        // With three spins made, a target of 5 already makes the next one, the fourth, certain.
        roulette.AlreadyRotatedCount = 3;
        Assert.Equal([0, 0, 0, 1], RouletteSpin.NextChances(roulette));
    }

    [Fact]
    public void The_tool_writes_three_reports()
    {
        using var folder = DataFolder.Temporary();
        var simulation = new DropRouletteSimulation(TestPlayer.ShippedDefinitions)
        {
            RotationCount = 60, SimulationCount = 2, ReportFolder = folder.Path,
        };
        simulation.OnSimulate();
        Assert.Contains(File.ReadLines(folder.PathOf("Simulation.csv")), line => line.StartsWith("2;northern_lights_harbour_ship;"));
        Assert.Matches(@"_ship;pawn_ship_submarine_undrelle 1;\d+;\d+;\d+;1$",
            File.ReadAllLines(folder.PathOf("SimulationAggregated.csv"))[1]);
        Assert.EndsWith("undrelle 1;12;0; 0,408", File.ReadAllLines(folder.PathOf("SnapshotTargetRoll.csv"))[2]);
    }

    /// <summary>
    /// Digits are cut and not rounded, so 0.0779 becomes 0.077. The cases are doubles because an
    /// attribute cannot hold a decimal.
    /// </summary>
    [Theory]
    [InlineData(0.5, "0.50")]
    [InlineData(0.05, "0.050")]
    [InlineData(0.0779, "0.077")]
    [InlineData(12.3456, "12.34")]
    [InlineData(12.5, "12.50")]
    [InlineData(50, "50")]
    [InlineData(100, "100")]
    public void A_chance_is_cut_to_four_digits_and_keeps_its_value(double percent, string text) =>
        Assert.Equal(text, RouletteFigures.RoundToFourDigits((decimal)percent));
}
