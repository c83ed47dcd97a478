/*
 * Measures the processor time of frames in apps without a window, for single kinds of load and for
 * all of them together. Methods that fill a new app with scene objects, floating bodies, interface
 * elements or a battle screen are handed to Time, which opens one app to warm the code up and a
 * second one to measure. The measured work is a step of the app followed by the building of its
 * interface quads, so a load has to hook itself into the app's frame to be counted.
 */
using Vantor.Interface;
using Vantor.Tests.Bodies;
using Zeph.Hud.Widgets;
using Zeph.Tests;

namespace Zeph.Bench;

/// <summary>
/// Whole frames without a window: everything that the processor does for a picture except the calls to the graphics card.
/// </summary>
[Bench("frame")]
sealed class FrameBench : Benchmark
{
    const int Frames = 1000;
    const int LoadingFrames = 4;

    public override void Run(Report report)
    {
        report.Time("2,000 scene objects with a frame hook", Time(AddObjects).Median);
        // A sample here is two steps, so its median is the cost of a pair of frames and not of
        // one.
        report.Time("300 bodies on the waves, in each second frame", Time(AddBodies, framesPerSample: 2).Median);
        report.Time("200 interface elements of which 20 change", Time(AddElements).Median);

        // The cast gives the compiler a delegate type for the sum. The combined delegate calls the
        // three fills in this order on the same app.
        var whole = Time(AddObjects + (Action<App>)AddBodies + AddElements);
        report.Time("all of them: the median frame", whole.Median, atMost: 2);
        report.Time("all of them: the slowest of 1,000", whole.Slowest, atMost: 5);

        var battle = Time(AddBattleScreen);
        report.Time("a full battle screen: the median frame", battle.Median, atMost: 2);
        report.Time("a full battle screen: the slowest of 1,000", battle.Slowest);
    }

    static Timing Time(Action<App> fill, int framesPerSample = 1)
    {
        // The code is warmed up in a separate run, since after some minutes all crates would have drifted into one raft.
        using (var warmUp = Open())
            Measure.Time(() => Run(warmUp, 1), runs: 1);

        // Frames / framesPerSample keeps the measured stretch at 1,000 frames: 1,000 samples of
        // one frame, or 500 samples of two. Opening, filling and the loading frames stay outside
        // the timed calls.
        using var app = Open();
        return Timing.Of([.. Enumerable.Range(0, Frames / framesPerSample).Select(_ => Measure.Once(() => Run(app, framesPerSample)))]);

        App Open()
        {
            var opened = new App();
            fill(opened);
            Run(opened, LoadingFrames);
            App.CollectAfterLoading();
            return opened;
        }
    }

    static void Run(App app, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            app.Step();
            app.Interface.BuildQuads();
        }
    }

    static void AddObjects(App app)
    {
        for (int i = 0; i < 2000; i++)
            new SceneObject("Bobbing").Add(new Bobbing(i));
    }

    static void AddBodies(App app)
    {
        var world = FloatingBoxes.OnSwell(300);
        world.Run();
        app.Quitting += world.Dispose;
    }

    static void AddElements(App app)
    {
        var grid = Ui.Screen("Elements").Box().Stretch(40).AsGrid(new Vector2(200, 80));
        for (int cell = 0; cell < 50; cell++)
        {
            var plate = grid.Panel().AsRow(8, 12);
            plate.Icon(Icons.Names.ElementAt(cell));
            var figure = plate.Label($"Element {cell}", TextStyle.Figure(18)).Grow();
            var ring = plate.Ring(40, 5, Palette.Info);
            // The loop variable is shared by the closures of all cells, so without this copy they
            // would read its final value, 50. At frame 3, cell 2 shows 3 * 7 + 2 = 23 and a ring
            // filled to 0.05.
            int own = cell;
            if (cell >= 10)
                continue;
            app.Frame += () =>
            {
                figure.Value = $"{app.Clock.Frame * 7 + own}";
                ring.Fill = (app.Clock.Frame + own) % 100 / 100f;
            };
        }
    }

    static void AddBattleScreen(App app)
    {
        var hud = new SampleHud(parent: null);
        // ToList matters: a lazy query would make nine new labels whenever the frame handler walks
        // it.
        var labels =
            Enumerable.Range(0, 9).Select(_ => new ShipLabel(hud.Marks).With(label => label.Identify("frigate", Side.Enemy))).ToList();
        app.Frame += () =>
        {
            float seconds = (float)app.Clock.GameTime;
            hud.Show(seconds);
            foreach (var (index, label) in labels.Index())
            {
                label.Describe("Captain", "Velnar", $"{(seconds / 10 + index) % 20:0.00} km");
                label.At(Anchor.Center, 700 * MathF.Sin(seconds / 9 + index), 100).Show(0.5f, isOpen: index == 0, app.Clock.DeltaTime);
            }
        };
    }

    sealed class Bobbing(int index) : Component
    {
        protected override void OnFrame() =>
            Transform.LocalPosition = new Vector3(index, MathF.Sin((float)App.Clock.GameTime % 100 + index), 0);
    }
}
