using System.Diagnostics;
using Quill.Composition;
using Quill.Protocol.Snapshots;
using Zeph.Contexts;
using Zeph.Core.Worlds;
using Zeph.Items;
using Zeph.Match;
using Zeph.Rendering.Weather;
using Zeph.Startup;

namespace Zeph.Tests.Bots;

/// <summary>A team battle without a window, from the start of the game to the room's verdict. The seed decides everything.</summary>
/// <param name="Skill">
/// The player's skill, from 0 to 1, by which the bots are held back. When null, both sides fight alike and spare nobody.
/// </param>
/// <param name="Autopilot">When off, the player's ship stays where it starts.</param>
public sealed record WholeBattle(long Seed, float? Skill = null, bool Autopilot = true)
{
    /// <summary>Longer than any match with its countdown.</summary>
    const double MaxSeconds = 1000;

    /// <summary>The step of BotDifficultyConfig that is beyond every player's.</summary>
    const float EvenFight = 2;

    /// <summary>Neighbouring seeds take turns through the maps.</summary>
    public string Map { get; init; } = GameStartService.GameMaps[(int)(Math.Abs(Seed) % GameStartService.GameMaps.Count)];

    /// <summary>The player's ship; the rank of the match follows from it.</summary>
    public string Ship { get; init; } = new SeededRandom(Seed).Pick([.. ShipRoster.ByRank]).Id;

    /// <summary>Null for the mild weather of a player's first battle.</summary>
    public EnvironmentSettingsData? Weather { get; init; }

    /// <summary>Receives the game before its first frame.</summary>
    public Action<App>? Prepare { get; init; }

    /// <summary>Receives the game after each frame of the fight.</summary>
    public Action<App>? AfterFrame { get; init; }

    /// <summary>All options but the seed. By default a frame is one step of the bodies, and nothing is built for display.</summary>
    public AppOptions Options { get; init; } = new() { FrameSeconds = Clock.FixedDeltaTime };

    public BattleOutcome Play()
    {
        using var log = Log.Capture();
        try
        {
            return Fight() with { Errors = log.Errors };
        }
        finally
        {
            CompositionRoot.Reset();
        }
    }

    BattleOutcome Fight()
    {
        using var app = new App(Options with { Seed = Seed });
        Prepare?.Invoke(app);
        var logbook = Start(app);
        var match = CompositionRoot.Container.Require<GameStateService>();
        app.RunUntil(() => match.CurrentGameState is GameState.InProgress, MaxSeconds);

        logbook.Open();
        var watch = Stopwatch.StartNew();
        while (match.CurrentGameState is GameState.InProgress && logbook.Seconds < MaxSeconds)
        {
            app.Step();
            logbook.Watch();
            AfterFrame?.Invoke(app);
        }

        return new BattleOutcome(this, match.EndReason, match.WinnerTeam, logbook.Seconds, logbook.Ships, logbook.HashOfState())
        {
            LongestLull = logbook.LongestLull,
            MillisecondsForASecond = watch.Elapsed.TotalMilliseconds / logbook.Seconds,
        };
    }

    Logbook Start(App app)
    {
        var debug = new DebugParameters(DebugMode: true)
        {
            SkillLevel = (true, Skill ?? 1),
            BotDifficulty = (true, Skill is { } skill ? TamberLib.Progress.Battles.BattleHistoryModule.GetBotDifficulty(skill) : EvenFight),
        };
        var start = new StartOptions(FirstContext.TeamBattle, Ship, Weather)
        {
            Map = Enum.Parse<Scenes>(Map),
            Autopilot = Autopilot,
            Debug = debug,
        };
        Logbook? logbook = null;
        var initializer = ProjectAppInitializationPoint.InitializeApplication(start, task =>
        {
            if (task is InjectSystemsTask)
                logbook = new Logbook(CompositionRoot.Container);
        });
        return app.RunUntil(() => initializer.IsSettled) && logbook is not null
            ? logbook
            : throw new PlainException($"The battle with the seed {Seed} did not start. {initializer.Failure?.Exception.Message}");
    }
}

/// <summary>How a battle went.</summary>
public sealed record BattleOutcome(
    WholeBattle Battle, EndReason EndReason, byte WinnerTeam, double Seconds, IReadOnlyList<ShipRecord> Ships, uint Hash)
{
    public IReadOnlyList<string> Errors { get; init; } = [];
    public double LongestLull { get; init; }
    public double MillisecondsForASecond { get; init; }

    public bool IsDecided => EndReason is EndReason.TeamDead;

    public ShipRecord Player => Ships.Single(ship => ship.IsPlayers);

    public bool IsWonBy(ShipRecord ship) => IsDecided && ship.Team == WinnerTeam;

    /// <summary>Equal for the same seed, in any process.</summary>
    public override string ToString() => $"battle {Battle.Seed,4}  {Battle.Map,-18}  {Battle.Weather?.Environment,-13}  "
        + $"{TimeSpan.FromSeconds(Seconds):mm\\:ss}  {(IsDecided ? $"team {WinnerTeam}" : "draw"),-6}  "
        + $"longest lull {LongestLull,3:0} s  {Hash:x8}";
}
