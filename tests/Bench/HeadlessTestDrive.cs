using Quill.Composition;
using Quill.Net;
using Vantor.Entities;
using Zeph.Hud.Abilities;
using Zeph.Hud.Helm;
using Zeph.Hud.Teams;
using Zeph.Markers.Status;
using Zeph.Match;
using Zeph.Net;
using Zeph.Startup;

namespace Zeph.Bench;

/// <summary>The whole game without a window, started through its real task lists into a test drive, or into another match.</summary>
sealed class HeadlessTestDrive : IDisposable
{
    /// <summary>
    /// Minutes of battle take about ten seconds here, and the compiler needs half a minute for all hot code. In the players' build this
    /// happens later, since it starts with precompiled code.
    /// </summary>
    public const int CompilingFrames = 20_000;

    /// <param name="window">Draws only when a picture is asked for.</param>
    public HeadlessTestDrive(double frameSeconds, StartOptions? start = null, Window? window = null)
    {
        App = new App(new AppOptions { FrameSeconds = frameSeconds, Window = window, Quality = window is null ? null : 0 });
        var initializer = ProjectAppInitializationPoint.InitializeApplication(start ?? new StartOptions(FirstContext.TestDrive));
        if (!App.RunUntil(() => initializer.IsSettled))
            throw new PlainException($"The test drive did not start. {initializer.Failure?.Exception.Message}");
        App.RunUntil(() => Get<GameStateService>().CurrentGameState == GameState.InProgress);
    }

    public App App { get; }
    public World World => Get<World>();

    /// <summary>A service or scene setting of the current context, or a global one.</summary>
    public static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();

    /// <summary>For counting garbage: a number on the screen is a string, which is created again whenever it changes.</summary>
    public void StopGauges()
    {
        Get<NavigationUIService>().Unload();
        Get<LocalAbilityUIService>().Unload();
        Get<BattleStatsDataProviderService>().Unload();
        foreach (var plate in App.Stage.FindAll<ShipStatusMarkerWidget>())
            plate.Enabled = false;
    }

    /// <summary>For counting garbage: heartbeats and snapshots are objects. The battle continues without its room.</summary>
    public void StopMessages()
    {
        Get<UpdateConnectedStateService>().Unload();
        Get<IGameServer>().Disconnect();
        App.Step();
    }

    public void Dispose()
    {
        App.Dispose();
        CompositionRoot.Reset();
    }
}
