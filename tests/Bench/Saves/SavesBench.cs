using System.Diagnostics;
using TamberLib.Simulated;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;

namespace Zeph.Bench.Saves;

/// <summary>A save must be cheap enough for every command, and survive the end of its process at any moment.</summary>
[Bench("saves")]
sealed class SavesBench : Benchmark
{
    const int FullKills = 500, Profiles = 4, TimedStarts = 9;

    /// <summary>Long enough to pass from opening the store, through its first frames, to a checkpoint of its log.</summary>
    const int MaxLifeMilliseconds = 700;

    readonly Definitions _Defs = Definitions.Load(ContentFiles.Shipped);
    int _Unreadable, _Invented, _Short, _InPlay;

    public override string Usage => "  --kills N          so many kills (500)";

    int Kills => Switches.Number<int>("--kills") ?? FullKills;

    public override void Run(Report report)
    {
        TimeCommands(report);

        Thread[] killers = [.. Enumerable.Range(0, Profiles).Select(seed => new Thread(() => KillAgainAndAgain(new Random(seed))))];
        Array.ForEach(killers, killer => killer.Start());
        Array.ForEach(killers, killer => killer.Join());
        report.Figure($"of {Kills} kills, those after the first saved frame", _InPlay, "kills", atLeast: Kills / 10);
        report.Figure("profiles that did not open", _Unreadable, "times", atMost: 0);
        report.Figure("states that never existed", _Invented, "times", atMost: 0);
        report.Figure("more than the last frame lost", _Short, "times", atMost: 0);
    }

    /// <summary>
    /// Players do not repeat a command until its code is optimised, so each is timed at its first use, in the ahead-of-time build.
    /// </summary>
    void TimeCommands(Report report)
    {
        List<string[]> lines = [];
        List<double> diskAlone = [];
        int bytes = 0;
        for (int start = 0; start < TimedStarts; start++)
        {
            using var folder = DataFolder.Temporary();
            bytes = RichPlayer.SaveIn(folder.Path, _Defs);
            lines.AddRange(PlayerProcess.CompiledAhead(PlayerProcess.TimeCommands, folder.Path).Run().Select(line => line.Split(' ')));
            diskAlone.Add(TimeDisk(folder.PathOf("plain.bin"), bytes));
        }

        report.Figure("a profile that owns everything", bytes / 1000.0, "kB");
        report.Time("the disk alone, to write and sync as much", Timing.Of(diskAlone).Median);
        foreach (var times in lines.Where(line => line[0] != RichPlayer.Spin).GroupBy(line => line[0].Split('_')[^1]))
        {
            report.WaitingTime($"what the first {times.Key} takes from its frame", Median(times, 1), atMost: 3);
            report.Time("  of that, work; the rest is a busy machine", Median(times, 2));
            report.Time("  and until it is on the disk", Median(times, 3));
        }

        var spins = lines.Where(line => line[0] == RichPlayer.Spin).ToList();
        report.WaitingTime("a spin of the roulette in each frame, with its wait for the one before", Median(spins, 1), atMost: 3);
        report.Time("  the slowest of them", spins.Max(line => double.Parse(line[1])));

        static double Median(IEnumerable<string[]> lines, int column) => Timing.Of(lines.Select(line => double.Parse(line[column]))).Median;
    }

    static double TimeDisk(string path, int bytes)
    {
        using var file = File.Create(path);
        file.Flush(flushToDisk: true);
        return Measure.Once(() =>
        {
            file.Write(new byte[bytes]);
            file.Flush(flushToDisk: true);
        });
    }

    void KillAgainAndAgain(Random dice)
    {
        using var folder = DataFolder.Temporary();
        using var unused = DataFolder.Temporary();
        using var unharmed = new SavingPlayer(unused.Path, _Defs);
        for (var kill = 0; kill < Kills / Profiles; kill++)
        {
            int reported = PlayAndKill(folder.Path, dice.Next(MaxLifeMilliseconds), afterFirstFrame: kill % 2 == 1);
            if (reported > 0)
                Interlocked.Increment(ref _InPlay);
            Check(folder.Path, Math.Max(reported, unharmed.Logic.CommandSerialNumber), unharmed);
        }
    }

    /// <param name="afterFirstFrame">Whether the time starts after the first frame; otherwise, on a busy machine, all kills would come
    /// while it opens.</param>
    /// <returns>The last command that the process has reported as saved.</returns>
    static int PlayAndKill(string folder, int milliseconds, bool afterFirstFrame)
    {
        using var process = Process.Start(PlayerProcess.CompiledAhead(PlayerProcess.PlayUntilKilled, folder))!;
        process.StandardOutput.ReadLine();
        int first = afterFirstFrame ? int.Parse(process.StandardOutput.ReadLine() ?? "0") : 0;
        if (process.WaitForExit(milliseconds))
            Log.Warning($"The player in {folder} ended unexpectedly.");
        process.Kill();
        process.WaitForExit();
        return process.StandardOutput.ReadToEnd().Split('\n')[..^1].Select(int.Parse).LastOrDefault(first);
    }

    void Check(string folder, int leastSaved, SavingPlayer unharmed)
    {
        // On a copy, so that the next process finds the files as the kill left them and can be killed while it repairs them.
        using var copy = DataFolder.Temporary();
        foreach (string file in Directory.GetFiles(folder, SqliteStorage.FileName + "*"))
            File.Copy(file, copy.PathOf(Path.GetFileName(file)));

        try
        {
            using var found = new SavingPlayer(copy.Path, _Defs);
            while (unharmed.Logic.CommandSerialNumber < found.Logic.CommandSerialNumber)
                unharmed.PlayFrame();

            if (found.Logic.CommandSerialNumber < leastSaved)
                Interlocked.Increment(ref _Short);
            else if (!found.Logic.SerializedState.SequenceEqual(unharmed.Logic.SerializedState))
                Interlocked.Increment(ref _Invented);
        }
        catch (SaveException exception)
        {
            Log.Error(exception.Message);
            Interlocked.Increment(ref _Unreadable);
        }
    }
}
