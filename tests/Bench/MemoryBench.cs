using Quill.Composition;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Zeph.Hud.Results;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Startup;
using Zeph.UI;
using static Zeph.Bench.HeadlessTestDrive;

namespace Zeph.Bench;

/// <summary>Thirty short battles in one game, each through its result to the next: none may leave anything behind.</summary>
[Bench("memory")]
public sealed class MemoryBench : Benchmark
{
    /// <summary>The first stretch fills the caches; the second is compared with the third.</summary>
    const int Battles = 30, Stretch = 10;

    const double FightSeconds = 8, ResultSeconds = 3, LimitSeconds = 30, BytesInMegabyte = 1 << 20;

    public override void Run(Report report)
    {
        List<double> heap = [];
        List<WeakReference> worlds = [];
        int errors = 0;
        Log.Written += CountError;
        using var game = new HeadlessTestDrive(Clock.FixedDeltaTime, new StartOptions(FirstContext.TeamBattle));
        for (int battle = 0; battle < Battles; battle++)
        {
            worlds.Add(WatchWorld(game));
            Win(game.App);
            StartNext(game.App);
            heap.Add(GC.GetTotalMemory(forceFullCollection: true) / BytesInMegabyte);
        }

        Log.Written -= CountError;
        Console.WriteLine($"  MB after each battle: {string.Join(' ', heap.Select(megabytes => $"{megabytes:0.0}"))}");

        // Maps and fleets differ in size, so each stretch is judged by its smallest battle.
        double early = heap.Skip(Stretch).Take(Stretch).Min();
        double late = heap.TakeLast(Stretch).Min();
        report.Figure("heap after collection, late", late, "MB");
        report.Figure($"its growth over {Stretch} battles", late - early, "MB", atMost: 1);
        report.Figure("worlds of past battles that are still held", worlds.Count(world => world.IsAlive), "", atMost: 0);
        report.Figure("logged errors", errors, "", atMost: 0);

        void CountError(LogEntry entry) => errors += entry.Level is LogLevel.Error ? 1 : 0;
    }

    /// <summary>A method of its own, so that no variable of the caller holds the world.</summary>
    static WeakReference WatchWorld(HeadlessTestDrive game) => new(game.World);

    static void Win(App app)
    {
        app.RunFor(FightSeconds);
        var players = Get<PlayerConfigs>().Players;
        var own = players[Get<PlayerIdsService>().LocalShortPlayerId];
        foreach (uint enemy in players.Where(player => player.Team != own.Team).SelectMany(player => player.Ships))
        {
            float health = Get<HealthService>().GetMaxHealth(enemy);
            var blow = new DamageDataMessage { SourceId = own.Ships[0], VictimId = enemy, DamageAmount = health };
            Get<IMessageSender>().SendMessage(blow, reliable: true);
        }

        Await(app, "The result", Get<UIPanelService>().IsCurrentState<MatchEndUIState>);
        app.RunFor(ResultSeconds);
    }

    static void StartNext(App app)
    {
        var root = Get<CompositionRoot>();
        Get<ResultPanelSettings>().NextBattleButton.Click();
        Await(app, "The next battle", () => !root.SwitchInProgress && Get<GameStateService>().CurrentGameState is GameState.InProgress);
    }

    static void Await(App app, string what, Func<bool> hasCome)
    {
        if (!app.RunUntil(hasCome, LimitSeconds))
            throw new PlainException($"{what} did not come within {LimitSeconds} s.");
    }
}
