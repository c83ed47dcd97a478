using System.Collections;
using System.Diagnostics;
using Zeph.DebugTools;

namespace Zeph.Startup;

/// <summary>The only entry point of the game: shows the loading scene in the current <see cref="App"/> and starts the root list.</summary>
public static class ProjectAppInitializationPoint
{
    /// <param name="beforeTask">Called for every task of this run just before it starts.</param>
    /// <param name="terminal">Receives a line when the game is ready, since the terminal shows no other messages.</param>
    public static RootAppInitializer InitializeApplication(
        StartOptions options, Action<Task>? beforeTask = null, Action<string>? terminal = null)
    {
        var app = App.Current;
        var timeline = new TaskTimeline();
        CompositionRoot.Reset();
        TaskPreparation.Preparing = timeline.Record + beforeTask;
        app.Interface.Overlay.AddPage(TimelinePage.Title, page => TimelinePage.Write(page, timeline));
        app.Interface.Overlay.AddTools(DebugToolsPage.Title, new DebugToolsPage(app).Build);
        app.Quitting += () => TaskPreparation.Preparing = null;

        if (app.Stage.Load(nameof(Scenes.Loading)).Error is { } error)
            Log.Error(error.Message);
        var parameters = new AppInitializationParameters
        {
            InitializationProcessorType = typeof(RootAppInitializer),
            InitializationProcessorData = options,
        };
        var initializer = (RootAppInitializer)AppInitialization.InitializeApplication(new StaticParametersProvider(parameters))!;
        app.Routines.Start(NoteFirstPicture(initializer, timeline, terminal));
        return initializer;
    }

    static IEnumerator NoteFirstPicture(RootAppInitializer initializer, TaskTimeline timeline, Action<string>? terminal)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        if (timeline.Entries.Any(entry => entry.Outcome == TaskOutcome.Failed))
            yield break;

        // The first picture takes longest, since it compiles the shaders.
        yield return Wait.EndOfFrame;
        yield return null;
        using var process = Process.GetCurrentProcess();
        // The start time of a process is in the computer's time, which may differ from the game's clock.
        timeline.FirstReady = TimeProvider.System.GetLocalNow().DateTime - process.StartTime;
        string ready = $"Ready {timeline.FirstReady.Value.TotalSeconds:0.00} s after the start of the process.";
        Log.Info(ready);
        terminal?.Invoke(ready);
    }
}
