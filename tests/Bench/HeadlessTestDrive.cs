using Quill.Composition;
using Vantor.Entities;
using Zeph.Match;
using Zeph.Startup;

namespace Zeph.Bench;

/// <summary>The whole game without a window, started through its real lists into a test drive, or the match asked for.</summary>
sealed class HeadlessTestDrive : IDisposable
{
    public HeadlessTestDrive(double frameSeconds, StartOptions? start = null)
    {
        App = new App(new AppOptions { FrameSeconds = frameSeconds });
        var initializer = new RootAppInitializer(start ?? new StartOptions(FirstContext.TestDrive));
        ProjectAppInitializationPoint.InitializeApplication(initializer);
        if (!App.RunUntil(() => initializer.IsSettled))
            throw new PlainException($"The test drive did not start. {initializer.Failure?.Exception.Message}");
        App.RunUntil(() => CompositionRoot.Container.Require<GameStateService>().CurrentGameState == GameState.InProgress);
        World = CompositionRoot.Container.Require<World>();
    }

    public App App { get; }
    public World World { get; }

    public void Dispose()
    {
        App.Dispose();
        CompositionRoot.Reset();
    }
}
