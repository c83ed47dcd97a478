using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>The overlay's first page: where the frame's time goes, and how much of the drawing budgets is used.</summary>
sealed class FramePage(App app)
{
    const double FrameMilliseconds = 1000.0 / 60;

    static readonly FramePhase[] _Phases = Enum.GetValues<FramePhase>();

    readonly double[] _Sums = new double[_Phases.Length];
    int _Frames;
    double _Seconds;
    double _Slowest;

    public void Record()
    {
        foreach (var phase in _Phases)
            _Sums[(int)phase] += app.Times[phase];
        _Frames++;
        _Seconds += app.Clock.RealDeltaTime;
        _Slowest = Math.Max(_Slowest, app.Times.Total);
    }

    public void Write(OverlayPage page)
    {
        page.Heading("Frame", $"{_Frames / _Seconds:0} a second, mean {_Sums.Sum() / _Frames:0.00} ms, slowest {_Slowest:0.00} ms");
        foreach (var phase in _Phases)
            page.Line($"{phase}", $"{_Sums[(int)phase] / _Frames:0.00} ms", _Sums[(int)phase] / _Frames / FrameMilliseconds);
        Array.Clear(_Sums);
        _Frames = 0;
        _Seconds = 0;
        _Slowest = 0;

        var used = app.Graphics.Counters;
        var budget = DrawCounters.Budget;
        page.Heading("Drawing", $"{app.ScreenSize.X} × {app.ScreenSize.Y}");
        Budget("Draw calls", used.DrawCalls, budget.DrawCalls);
        Budget("Triangles, thousands", used.Triangles / 1000.0, budget.Triangles / 1000.0);
        Budget("Full-screen passes", used.FullScreenPasses, budget.FullScreenPasses);
        Budget("Textures, MB", used.TextureBytes >> 20, budget.TextureBytes >> 20);
        page.Line("Interface", $"{app.Interface.Counts.Quads} quads in {app.Interface.Counts.Batches} draws");

        page.Heading("Memory", $"{GC.GetTotalMemory(false) >> 20} MB");
        page.Line("Collections by generation", $"{GC.CollectionCount(0)} / {GC.CollectionCount(1)} / {GC.CollectionCount(2)}");
        foreach (var world in app.Worlds.Running)
            page.Line($"Entities in {world.Name}", $"{world.EntityCount}");

        void Budget(string name, double value, double most) => page.Line(name, $"{value:0.#} of {most:0}", value / most);
    }
}
