namespace Zeph.Events.Roulettes;

/// <summary>The light passes a prize, or lands on it.</summary>
/// <param name="Slowdown">How much of the last stretch is done, from 0 to 1.</param>
/// <param name="Pitch">Rises along that stretch.</param>
public readonly record struct SpinStep(int Prize, bool Lands = false, float Slowdown = 0, float Pitch = 0);

/// <summary>The path of the light around a roulette, for wins that are already decided.</summary>
public static class SpinWalk
{
    /// <summary>Empty laps, then all wins but the last in passing, then a slow stretch to the last. Without wins there are none.</summary>
    /// <param name="left">For each prize how often it could be won before the spin; negative for no limit.</param>
    /// <param name="wins">The numbers of the prizes that were won.</param>
    public static List<SpinStep> Plan(IReadOnlyList<int> left, IEnumerable<int> wins, int emptyLaps)
    {
        if (InLaps(wins) is not [.. var earlier, var last])
            return [];

        int[] open = [.. left];
        List<SpinStep> steps = [];
        int next = 0;
        for (int lap = 0; lap < emptyLaps; lap++)
            Pass(WalkTo(open.Length - 1));
        foreach (int prize in earlier)
        {
            Pass(WalkTo(prize).Where(passed => passed != prize));
            steps.Add(new SpinStep(prize, Lands: true));
            open[prize]--;
        }

        // With a single win, the light first runs past that prize, so that the slow stretch back to it is a whole lap.
        if (earlier.Length == 0)
            Pass(WalkTo(last));
        var stretch = WalkTo(last);
        float gaps = Math.Max(1, stretch.Count - 1);
        steps.AddRange(stretch.Select((prize, index) => new SpinStep(prize, Slowdown: index / gaps, Pitch: (index + 1) / (gaps * gaps))));
        steps.Add(new SpinStep(last, Lands: true));
        return steps;

        void Pass(IEnumerable<int> prizes) => steps.AddRange(prizes.Select(prize => new SpinStep(prize)));

        // The prizes on the way that can still be won, including the goal.
        List<int> WalkTo(int goal)
        {
            int count = (goal - next + open.Length) % open.Length + 1;
            var way = Enumerable.Range(next, count).Select(place => place % open.Length).Where(prize => open[prize] != 0).ToList();
            next = (goal + 1) % open.Length;
            return way;
        }
    }

    /// <summary>Each lap lands once on every prize that has a win left, so that the light makes as few laps as possible.</summary>
    static int[] InLaps(IEnumerable<int> wins) =>
        [.. wins.GroupBy(prize => prize).SelectMany(same => same.Index()).Order().Select(win => win.Item)];
}
