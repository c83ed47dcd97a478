/*
 * Collects the highest drawing counters of battles and of single places and reports them against
 * the budgets. Counting and texture measuring are separate runs: the first draws without a window,
 * the second takes real pictures in the one window that Run opens and passes on. Most merges the
 * counters of the pictures, and Show prints the result for a place. Battles are played by
 * WholeBattle with a hook after each frame, while the places are started through the normal
 * application start.
 */
using Quill.Composition;
using Quill.Toolbox;
using TamberLib.Progress.HolidayEvents;
using Vantor.Drawing;
using Zeph.CameraControl;
using Zeph.Contexts;
using Zeph.Startup;
using Zeph.Tests.Bots;

namespace Zeph.Bench;

/// <summary>
/// Whether the drawing budgets hold on every map at the highest level: in a whole battle on each, seen by the player, and all round the
/// ship in the port of each holiday, in the lessons and on the test drive.
/// </summary>
[Bench("maps")]
sealed class MapsBench : Benchmark
{
    const int FramesPerPicture = 15, PicturesForTextures = 3;

    /// <summary>Camera movement per frame in canvas units, which turns the view once round for the pictures of a place.</summary>
    const float Turning = 12;

    const int PicturesAround = 24;
    /// <summary>
    /// Together with the 24 pictures this makes 24 * 1/6 = 4 seconds of game time for a place.
    /// </summary>
    const double SecondsBetween = 1.0 / 6;

    public override string Usage => "  --places           only the port, the lessons and the test drive";

    public override void Run(Report report)
    {
        using var window = new Window("Maps", 1920, 1080);
        if (!Switches.Has("--places"))
            Fight(report, window);

        Show(report, "port", MostAround(window, FirstContext.Menu, new DateTime(2026, 1, 20, 12, 0, 0, DateTimeKind.Utc)));
        foreach (var holiday in ContentFiles.Shipped.Read<HolidayCalendar>(HolidayCalendar.Path).Holidays)
        {
            // A day and a half after the start lies inside the holiday and not on its edge.
            Show(report, $"port, {holiday.Type}", MostAround(window, FirstContext.Menu, holiday.StartIn(2027).AddDays(1.5)));
        }

        foreach (var place in (FirstContext[])[FirstContext.Tutorial, FirstContext.ClassicTutorial, FirstContext.FirstShip, FirstContext.TestDrive])
            Show(report, $"{place}", MostAround(window, place));
    }

    static void Show(Report report, string place, DrawCounters most)
    {
        var budget = DrawCounters.Budget;
        Console.WriteLine($"  {place}");
        report.Figure("    draw calls", most.DrawCalls, "", budget.DrawCalls);
        report.Figure("    triangles", most.Triangles, "", budget.Triangles);
        report.Figure("    full-screen passes", most.FullScreenPasses, "", budget.FullScreenPasses);
        // The shift by 20 bits cuts value and budget to whole megabytes: 5.5 MB is shown as 5.
        report.Figure("    textures", most.TextureBytes >> 20, "MB", budget.TextureBytes >> 20);
    }

    static void Fight(Report report, Window window)
    {
        for (int seed = 0; seed < GameStartService.GameMaps.Count; seed++)
        {
            var battle = new WholeBattle(seed);
            // The battle is played twice, first for the counters and then for the textures, whose
            // figure replaces that of the first run.
            Show(report, battle.Map, MostOf(battle) with { TextureBytes = TextureBytesOf(battle, window) });
        }
    }

    static DrawCounters MostOf(WholeBattle battle)
    {
        var most = default(DrawCounters);
        int frame = 0;
        (battle with { Options = new AppOptions { Quality = Quality.MaxLevel, HasScenery = true }, AfterFrame = Watch }).Play();
        return most;

        void Watch(App app)
        {
            // Draws at frames 0, 15, 30 and so on. Counters are read right after Draw, since they
            // belong to that picture.
            if (frame % FramesPerPicture == 0)
            {
                app.Graphics.Draw();
                most = Most(most, app.Graphics.Counters);
            }

            frame++;
        }
    }

    /// <summary>
    /// Takes the maximum of each counter by itself, so the result may describe no single picture:
    /// 900 calls with 1 million triangles and 700 calls with 2 million give 900 and 2 million.
    /// </summary>
    static DrawCounters Most(DrawCounters one, DrawCounters other) => new(
        Math.Max(one.DrawCalls, other.DrawCalls), Math.Max(one.Triangles, other.Triangles),
        Math.Max(one.FullScreenPasses, other.FullScreenPasses), Math.Max(one.TextureBytes, other.TextureBytes));

    /// <summary>The most that a place needs at the game's start, while the view turns once round.</summary>
    static DrawCounters MostAround(Window window, FirstContext place, DateTime? date = null)
    {
        var most = default(DrawCounters);
        Visit(new AppOptions { HasScenery = true }, app =>
        {
            var drag = CompositionRoot.Container.Resolve<OnScreenDragInput>();
            // Hooked to the update event, so the view turns during RunFor below. Without a
            // registered drag input, drag is null and the view stays as it is.
            CompositionRoot.Container.Require<VantorEventProvider>().OnUpdate += () => drag?.AddDrag(new Vector2(Turning, 0));
            for (int picture = 0; picture < PicturesAround; picture++)
            {
                app.RunFor(SecondsBetween);
                app.Graphics.Draw();
                most = Most(most, app.Graphics.Counters);
            }
        });
        Visit(new AppOptions { Window = window }, app =>
        {
            app.StepToPicture();
            most = Most(most, app.Graphics.Counters);
        });
        return most;

        void Visit(AppOptions options, Action<App> look)
        {
            using var app = new App(options with { Quality = Quality.MaxLevel, Date = date });
            var initializer = ProjectAppInitializationPoint.InitializeApplication(new StartOptions(place));
            // Waits for the curtains too, because a picture taken earlier would show them instead
            // of the place.
            if (!app.RunUntil(() => initializer.IsSettled && app.Graphics.Curtains.Count == 0))
                throw new PlainException($"{place} did not start. {initializer.Failure?.Exception.Message}");
            look(app);
            // The composition root is static and outlives the app, so it has to be emptied before
            // the next visit starts another application.
            CompositionRoot.Reset();
        }
    }

    /// <summary>Only a graphics card knows the number, so some pictures are really drawn.</summary>
    static long TextureBytesOf(WholeBattle battle, Window window)
    {
        // Kept outside the play and captured by Watch, so the highest reading survives the
        // exception that ends the battle.
        long most = 0;
        int pictures = 0;
        try
        {
            (battle with { Options = new AppOptions { Quality = Quality.MaxLevel, Window = window }, AfterFrame = Watch }).Play();
        }
        catch (OperationCanceledException)
        {
            // Enough pictures were drawn.
        }

        return most;

        void Watch(App app)
        {
            most = Math.Max(most, window.Gpu.TextureBytes);
            _ = app.TakePicture();
            // The hook returns nothing that could stop the play, so an exception unwinds it and is
            // caught above.
            if (pictures > PicturesForTextures)
                throw new OperationCanceledException();
            pictures++;
        }
    }
}
