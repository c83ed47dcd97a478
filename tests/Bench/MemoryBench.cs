using Quill.Composition;
using Zeph.Contexts;
using Zeph.Hud;
using Zeph.Hud.Results;
using Zeph.Match;
using Zeph.Shell.Port;
using Zeph.Startup;
using Zeph.Tests;
using Zeph.Tests.Port;
using Zeph.UI;
using static Zeph.Bench.HeadlessTestDrive;

namespace Zeph.Bench;

/// <summary>
/// Thirty short battles in one game, each with its result screen: none may leave anything in memory. Or hours of alternating battles and
/// port in a window, with pictures.
/// </summary>
[Bench("memory")]
public sealed class MemoryBench : Benchmark
{
    /// <summary>The first stretch fills the caches; the second is compared with the third.</summary>
    const int Battles = 30, Stretch = 10;

    const double FightSeconds = 8, ResultSeconds = 3, MaxSeconds = 30, BytesInMegabyte = 1 << 20;

    /// <summary>The length of the battle in each round of a long run.</summary>
    const double LongFightSeconds = 150;

    readonly List<WeakReference> _Worlds = [];
    int _Errors;

    public override string Usage => "  --minutes N        of game time, with a walk through the port after each battle";

    public override void Run(Report report)
    {
        Log.Written += CountError;
        if (Switches.Number<double>("--minutes") is { } minutes)
            TakeTurns(report, minutes * 60);
        else
            FightOn(report);
        Log.Written -= CountError;
    }

    void FightOn(Report report)
    {
        List<double> heap = [];
        using var game = new HeadlessTestDrive(Clock.FixedDeltaTime, new StartOptions(FirstContext.TeamBattle));
        for (int battle = 0; battle < Battles; battle++)
        {
            _Worlds.Add(WatchWorld(game));
            Win(game.App, FightSeconds);
            StartNext(game.App);
            heap.Add(GC.GetTotalMemory(forceFullCollection: true) / BytesInMegabyte);
        }

        Console.WriteLine($"  MB after each battle: {string.Join(' ', heap.Select(megabytes => $"{megabytes:0.0}"))}");

        // Maps and fleets differ in size, so each stretch is judged by its smallest battle.
        double early = heap.Skip(Stretch).Take(Stretch).Min();
        double late = heap.TakeLast(Stretch).Min();
        report.Figure("heap after collection, late", late, "MB");
        report.Figure($"its growth over {Stretch} battles", late - early, "MB", atMost: 1);
        ReportLeftovers(report);
    }

    void TakeTurns(Report report, double seconds)
    {
        List<Footprint> turns = [];
        using var window = new Window("Memory", 480, 270);
        using var game = new HeadlessTestDrive(Clock.FixedDeltaTime, new StartOptions(FirstContext.TeamBattle), window);
        while (game.App.Clock.RealTime < seconds)
        {
            _Worlds.Add(WatchWorld(game));
            Win(game.App, LongFightSeconds);
            game.App.StepToPicture();
            WalkThroughPort(game.App);
            turns.Add(Footprint.Of(game.App));
            Console.WriteLine($"  {game.App.Clock.RealTime / 60,4:0} minutes: {turns[^1]}");
            Get<MainPanel>().PlayButton.Click();
            AwaitBattle(game.App);
        }

        // The first third fills the caches.
        int third = Math.Max(turns.Count / 3, 1);
        Growth("heap after collection", "MB", turn => turn.Heap, atMost: 2);
        Growth("memory of the process", "MB", turn => turn.Process, atMost: 50);
        Growth("objects in the port's scenes", "", turn => turn.Objects, atMost: 0);
        ReportLeftovers(report);

        void Growth(string what, string unit, Func<Footprint, double> figure, double atMost) => report.Figure(
            $"{what}: growth to the last third", turns.TakeLast(third).Min(figure) - turns.Skip(third).Take(third).Min(figure), unit, atMost);
    }

    void CountError(LogEntry entry) => _Errors += entry.Level is LogLevel.Error ? 1 : 0;

    void ReportLeftovers(Report report)
    {
        report.Figure("worlds of past battles that are still held", _Worlds.Count(world => world.IsAlive), "", atMost: 0);
        report.Figure("logged errors", _Errors, "", atMost: 0);
    }

    /// <summary>Opens each screen, and takes its picture.</summary>
    static void WalkThroughPort(App app)
    {
        var root = Get<CompositionRoot>();
        Get<ToMenuSwitchContextService>().ReturnToPort();
        Await(app, "The port", () => !root.SwitchInProgress && CompositionRoot.Container.IsRegistred<MainPanel>());
        foreach (var stop in PortStops.All.Where(stop => stop.Name.EndsWith(nameof(UIState), StringComparison.Ordinal)))
        {
            var visit = app.Routines.Start(stop.Visit());
            Await(app, stop.Name, () => !visit.IsPending);
            app.StepToPicture();
        }

        var leaving = app.Routines.Start(PortStops.ClearTheWay());
        Await(app, "The way home", () => !leaving.IsPending);
    }

    /// <summary>A separate method, so that no variable of the caller holds the world.</summary>
    static WeakReference WatchWorld(HeadlessTestDrive game) => new(game.World);

    static void Win(App app, double fightSeconds)
    {
        app.RunFor(fightSeconds);
        RoomDamage.SinkEnemies();
        Await(app, "The result", Get<UIPanelService>().IsCurrentState<MatchEndUIState>);
        app.RunFor(ResultSeconds);
    }

    static void StartNext(App app)
    {
        Get<ResultPanelSettings>().NextBattleButton.Click();
        AwaitBattle(app);
    }

    static void AwaitBattle(App app)
    {
        var root = Get<CompositionRoot>();
        Await(app, "The next battle", () => !root.SwitchInProgress
            && CompositionRoot.Container.Resolve<GameStateService>()?.CurrentGameState is GameState.InProgress);
    }

    static void Await(App app, string what, Func<bool> hasCome)
    {
        if (!app.RunUntil(hasCome, MaxSeconds))
            throw new PlainException($"{what} did not come within {MaxSeconds} s.");
    }

    /// <summary>What the game holds while it is in port, in megabytes and scene objects.</summary>
    readonly record struct Footprint(double Heap, double Process, int Objects)
    {
        public static Footprint Of(App app)
        {
            double heap = GC.GetTotalMemory(forceFullCollection: true) / BytesInMegabyte;

            // The persistent scene is left out: its pools keep as many effects as the fiercest battle so far has shown at once.
            return new(heap, Environment.WorkingSet / BytesInMegabyte, app.Stage.Loaded.SelectMany(ObjectsOf).Count());
        }

        static IEnumerable<SceneObject> ObjectsOf(Scene scene) => scene.Roots.SelectMany(root => root.Tree(inactiveToo: true));

        public override string ToString() => $"heap {Heap:0.0} MB, process {Process:0} MB, {Objects} objects";
    }
}
