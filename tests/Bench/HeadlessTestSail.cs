/*
 * Starts the game in an app without a window and steps it until the initializer has settled, or
 * throws if that does not happen.
 */
using Quill.Composition;
using Vantor.Entities;
using Zeph.Startup;

namespace Zeph.Bench;

/// <summary>The whole game without a window, started through its real lists into a test sail.</summary>
sealed class HeadlessTestSail : IDisposable
{
    public HeadlessTestSail(double frameSeconds)
    {
        App = new App(new AppOptions { FrameSeconds = frameSeconds });
        var initializer = new RootAppInitializer(new StartOptions(FirstContext.TestDrive));
        ProjectAppInitializationPoint.InitializeApplication(initializer);
        if (!App.RunUntil(() => initializer.IsSettled))
            throw new PlainException($"The test sail did not start. {initializer.Failure?.Exception.Message}");
        // Read once after the start, so the property keeps this world even if the context changes
        // later.
        World = CompositionRoot.Container.Require<World>();
    }

    public App App { get; }
    public World World { get; }

    public void Dispose()
    {
        // The app goes first, while the container still exists.
        App.Dispose();
        CompositionRoot.Reset();
    }
}
