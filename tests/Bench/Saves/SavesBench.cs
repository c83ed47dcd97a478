using System.Diagnostics;
using TamberLib.Battles;
using TamberLib.Commands;
using TamberLib.Defs;
using TamberLib.Inventory;
using TamberLib.SaveSystem;
using TamberLib.Upgrades;

namespace Zeph.Bench.Saves;

/// <summary>A save must be cheap enough for every command, and survive the end of its process at any moment.</summary>
[Bench("saves")]
sealed class SavesBench : Benchmark
{
    const int Kills = 500, Profiles = 4;

    /// <summary>Long enough to pass from opening the store, through its first frames, to a checkpoint of its log.</summary>
    const int LongestLifeMilliseconds = 700;

    readonly Definitions _Defs = Definitions.Load(ContentFiles.Shipped);
    int _Unreadable, _Invented, _Short, _InPlay;

    public override void Run(Report report)
    {
        TimeCommand(report);

        Thread[] killers = [.. Enumerable.Range(0, Profiles).Select(seed => new Thread(() => KillAgainAndAgain(new Random(seed))))];
        Array.ForEach(killers, killer => killer.Start());
        Array.ForEach(killers, killer => killer.Join());
        report.Figure($"of {Kills} kills, those after the first saved frame", _InPlay, "kills", atLeast: Kills / 10);
        report.Figure("profiles that did not open", _Unreadable, "times", atMost: 0);
        report.Figure("states that never were", _Invented, "times", atMost: 0);
        report.Figure("more than the last frame lost", _Short, "times", atMost: 0);
    }

    void TimeCommand(Report report)
    {
        using var folder = DataFolder.Temporary();
        using var player = new SavingPlayer(folder.Path, _Defs);
        player.Logic.GetModule<InventoryModule>().AddItems(_Defs.InventoryItemDefs.Select(item => new AddItemRequest(item.Id, 1)));
        foreach (var item in player.Logic.GetModule<UpgradeItemModule>().State.States.Values)
        {
            foreach (string stat in _Defs.UpgradeDefs.Select(row => row.StatId).Distinct().Take(5))
                item.FindOrAdd(stat).Upgrades = [.. Enumerable.Repeat(UpgradeType.Normal, UpgradeItemModule.DefaultMaxUpgradeCount)];
        }

        var reward = new BattleRewardModule_CalculateBattleReward(new BattleResultDescriptor { HasWin = true, EnemyDamageClamp01 = 1 });
        var early = Measure.Time(RewardAndSave);
        report.Figure("a profile that owns everything", player.Logic.SerializedState.Length / 1000.0, "kB");
        report.Time("a battle's reward alone", Measure.Time(() => player.Processor.Execute<object>(reward)).Median);
        report.Time("turning the profile into bytes", Measure.Time(() => _ = player.Logic.SerializedState).Median);
        report.Time("the reward with its save", Measure.Time(RewardAndSave).Median, atMost: 3);
        report.Time("the same in the first seconds, before the code is optimised", early.Median);

        void RewardAndSave()
        {
            player.Processor.Execute<object>(reward);
            player.Processor.RunSyncStep();
        }
    }

    void KillAgainAndAgain(Random dice)
    {
        using var folder = DataFolder.Temporary();
        using var unused = DataFolder.Temporary();
        using var unharmed = new SavingPlayer(unused.Path, _Defs);
        for (var kill = 0; kill < Kills / Profiles; kill++)
        {
            int reported = PlayAndKill(folder.Path, dice.Next(LongestLifeMilliseconds), afterFirstFrame: kill % 2 == 1);
            if (reported > 0)
                Interlocked.Increment(ref _InPlay);
            Check(folder.Path, Math.Max(reported, unharmed.Logic.CommandSerialNumber), unharmed);
        }
    }

    /// <param name="afterFirstFrame">The time counts from then; on a busy machine all kills would otherwise come while it opens.</param>
    /// <returns>The last command that the process has reported as saved.</returns>
    static int PlayAndKill(string folder, int milliseconds, bool afterFirstFrame)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, [SavingPlayer.Switch, folder]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        process.StandardOutput.ReadLine();
        int first = afterFirstFrame ? int.Parse(process.StandardOutput.ReadLine() ?? "0") : 0;
        if (process.WaitForExit(milliseconds))
            Log.Warning($"The player in {folder} has ended by itself.");
        process.Kill();
        process.WaitForExit();
        return process.StandardOutput.ReadToEnd().Split('\n')[..^1].Select(int.Parse).LastOrDefault(first);
    }

    void Check(string folder, int leastSaved, SavingPlayer unharmed)
    {
        // On a copy, so that the next process finds the files as the kill left them and can be killed while it mends them.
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
