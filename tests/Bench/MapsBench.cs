using Vantor.Drawing;
using Zeph.Contexts;
using Zeph.Tests.Bots;

namespace Zeph.Bench;

/// <summary>Whether the drawing budgets hold on every map: a whole battle on each at the highest level, seen by the player.</summary>
[Bench("maps")]
sealed class MapsBench : Benchmark
{
    const int FramesPerPicture = 15, PicturesForTextures = 3;

    public override void Run(Report report)
    {
        using var window = new Window("Maps", 1920, 1080);
        for (int seed = 0; seed < GameStartService.AllMaps.Count; seed++)
        {
            var battle = new WholeBattle(seed);
            Console.WriteLine($"  {battle.Map}");
            var budget = DrawCounters.Budget;
            var most = MostOf(battle);
            report.Figure("    draw calls", most.DrawCalls, "", budget.DrawCalls);
            report.Figure("    triangles", most.Triangles, "", budget.Triangles);
            report.Figure("    full-screen passes", most.FullScreenPasses, "", budget.FullScreenPasses);
            report.Figure("    textures", TextureBytesOf(battle, window) >> 20, "MB", budget.TextureBytes >> 20);
        }
    }

    static DrawCounters MostOf(WholeBattle battle)
    {
        var (most, frame) = (default(DrawCounters), 0);
        (battle with { Options = new AppOptions { Quality = Quality.Highest, HasScenery = true }, AfterFrame = Watch }).Play();
        return most;

        void Watch(App app)
        {
            if (frame++ % FramesPerPicture != 0)
                return;
            app.Graphics.Draw();
            var drawn = app.Graphics.Counters;
            most = new DrawCounters(Math.Max(most.DrawCalls, drawn.DrawCalls), Math.Max(most.Triangles, drawn.Triangles),
                Math.Max(most.FullScreenPasses, drawn.FullScreenPasses), 0);
        }
    }

    /// <summary>Only a graphics card knows them, so some pictures are really drawn.</summary>
    static long TextureBytesOf(WholeBattle battle, Window window)
    {
        long most = 0;
        int pictures = 0;
        try
        {
            (battle with { Options = new AppOptions { Quality = Quality.Highest, Window = window }, AfterFrame = Watch }).Play();
        }
        catch (OperationCanceledException)
        {
            // That was enough.
        }

        return most;

        void Watch(App app)
        {
            most = Math.Max(most, window.Gpu.TextureBytes);
            _ = app.TakePicture();
            if (pictures++ > PicturesForTextures)
                throw new OperationCanceledException();
        }
    }
}
