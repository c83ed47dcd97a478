using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Bench;

/// <summary>
/// The processor time to open each screen and window of the port for the first time, and for each frame while it is open, for a player who
/// owns everything.
/// </summary>
[Bench("port")]
sealed class PortBench : Benchmark
{
    const int Frames = 200;

    public override void Run(Report report)
    {
        using var app = new App(new AppOptions { Date = PortStops.Date });
        var initializer = ProjectAppInitializationPoint.InitializeApplication(new StartOptions(FirstContext.Menu), FilledProfile.Fill);
        app.RunUntil(() => initializer.IsSettled);

        foreach (var stop in PortStops.All)
        {
            var clearing = app.Routines.Start(PortStops.ClearTheWay());
            app.RunUntil(() => !clearing.IsPending);
            Frame();
            double opening = Measure.Once(() =>
            {
                stop.Open();
                Frame();
            });
            report.Time($"{stop.Name}: opening", opening, atMost: 100);
            report.Time("    a frame", Timing.Of([.. Enumerable.Range(0, Frames).Select(_ => Measure.Once(Frame))]).Median, atMost: 2);
        }
        Quill.Composition.CompositionRoot.Reset();

        void Frame()
        {
            app.Step();
            app.Interface.BuildQuads();
        }
    }
}
