namespace TamberLib.Trade.Roulettes;

/// <summary>When a slot first came in one pass, and how often.</summary>
[UnusedByGame]
public sealed record SimulationSlotResult(int PassNumber, DropRouletteSlotState Slot, int FirstAppearance)
{
    public int Sum { get; set; }
}

/// <summary>A slot's chance before one spin of a pass.</summary>
[UnusedByGame]
public sealed record TargerRollSnapshot(int Simulation, DropRouletteSlotState Slot, int LastTakenRoll, decimal Probability);

/// <summary>
/// How often a slot came up, and how often it should have according to the chances that the rules window showed before each spin.
/// </summary>
[UnusedByGame]
public sealed class OddsTally(DropRouletteSlotState slot)
{
    double _Variance;

    public DropRouletteSlotState Slot => slot;
    public double Promised { get; private set; }
    public int Won { get; private set; }

    /// <summary>The difference in standard deviations. Luck alone stays below 4.</summary>
    public double Deviation => (Won - Promised) / Math.Sqrt(Math.Max(_Variance, 1));

    public void Count(decimal chance, bool won)
    {
        Promised += (double)chance;
        _Variance += (double)(chance * (1 - chance));
        if (won)
            Won++;
    }
}

/// <summary>
/// The results of a <see cref="DropRouletteSimulation"/>, and its reports with the columns that the designers' sheets expect.
/// </summary>
/// <param name="Odds">One for each slot, in slot order.</param>
[UnusedByGame]
public sealed record SimulationResult(IReadOnlyList<OddsTally> Odds)
{
    public List<SimulationSlotResult> Drops { get; } = [];
    public List<TargerRollSnapshot> Snapshots { get; } = [];

    public IEnumerable<string> RawReport() => Drops
        .Select(drop => $"{drop.PassNumber};{Describe(drop.Slot)};{drop.FirstAppearance};{drop.Sum}")
        .Prepend("Номер прохода; Айди ячейки; Описание; Первое появление; Всего выпало");

    public IEnumerable<string> AggregatedReport()
    {
        yield return "Айди ячейки; Описание; Среднее первое; Минимальное первое; Максимальное первое; Среднее сумма";
        foreach (var slot in Odds.Where(tally => tally.Won > 0).Select(tally => tally.Slot))
        {
            var drops = Drops.FindAll(drop => drop.Slot.Id == slot.Id);
            var firsts = drops.ConvertAll(drop => drop.FirstAppearance);
            yield return $"{Describe(slot)};{(int)firsts.Average()};{firsts.Min()};{firsts.Max()};{(int)drops.Average(drop => drop.Sum)}";
        }
    }

    public IEnumerable<string> SnapshotReport(int rotation)
    {
        yield return $"Номер крутки; {rotation}";
        yield return "Номер прохода; Айди ячейки; Описание; TargetRoll; LastTakenRoll; Probability";
        foreach (var row in Snapshots)
        {
            string percent = RouletteFigures.RoundToFourDigits(row.Probability * 100).Replace('.', ',');
            yield return $"{row.Simulation};{Describe(row.Slot)};{row.Slot.TargetRoll};{row.LastTakenRoll}; {percent}";
        }
    }

    static string Describe(DropRouletteSlotState slot) => $"{slot.Id};{slot.Item.ItemTypeId} {slot.Item.Amount}";
}
