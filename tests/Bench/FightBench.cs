using Quill.Composition;
using Vantor.Drawing;
using Vantor.Entities;
using Zeph.Projectiles;
using Zeph.Tests.Bots;

namespace Zeph.Bench;

/// <summary>
/// The processor's share of a frame at the height of a real battle: room, bots, views, particles, the screen and all passes of a picture of
/// 1920x1080 at the highest level. Only the calls to the graphics driver are left out.
/// </summary>
[Bench("fight")]
sealed class FightBench : Benchmark
{
    /// <summary>The height of a battle is the minute with the most projectiles in the air or water.</summary>
    const int ThickFrames = 3600;

    /// <summary>
    /// How often the same battle is played. Of each frame the fastest run counts, as of the yardstick: other work on the machine slows
    /// frames down too, but seldom the same one each time.
    /// </summary>
    const int Plays = 3;

    /// <summary>How often the yardstick is read during the battle. Each reading costs the next frame its caches.</summary>
    const int FramesPerReading = 600;

    const double MaxYardsticks = 4, ShareOfFrames = 0.99;

    static readonly FramePhase[] _Phases = Enum.GetValues<FramePhase>();

    public override string Usage => "  --fight-seed S     the battle whose frames are measured (1)";

    public override void Run(Report report)
    {
        var battle = new WholeBattle(Switches.Number<long>("--fight-seed") ?? 1)
        {
            Options = new AppOptions { Quality = Quality.MaxLevel, HasScenery = true },
            AfterFrame = app => Draw(app),
        };
        // The runtime recompiles hot methods. That takes some seconds of a normal battle, but half of an accelerated one.
        battle.Play();

        BattleOutcome outcome = null!;
        List<Frame>[] plays = new List<Frame>[Plays];
        for (int i = 0; i < Plays; i++)
            (outcome, plays[i]) = Play(battle, report.Yardstick);

        List<Frame> frames = [.. plays[0].Select((_, index) => plays.Select(play => play[index]).MinBy(frame => frame.Total))];
        int start = StartOfThick(frames);
        var thick = frames.GetRange(start, Math.Min(ThickFrames, frames.Count));
        Console.WriteLine($"  On {outcome.Battle.Map}, the minute from second {start * AppOptions.SteadyFrameSeconds:0} on:");
        report.Figure("logged errors", outcome.Errors.Count, "", atMost: 0);
        report.Figure("projectiles under way, at most", thick.Max(frame => frame.Projectiles), "");
        ReportTimes(thick, report);
        // Garbage is collected at other frames in each play, so the best of three hides those pauses.
        report.Time("the slowest frame of a single play", plays.Min(play => play.Skip(start).Take(ThickFrames).Max(frame => frame.Total)));
        ReportBudgets(frames, report);
    }

    static (BattleOutcome Outcome, List<Frame> Frames) Play(WholeBattle battle, Yardstick yardstick)
    {
        List<Frame> frames = [];
        var outcome = (battle with
        {
            AfterFrame = app =>
            {
                frames.Add(Draw(app));
                if (frames.Count % FramesPerReading == 0)
                    yardstick.Read();
            },
        }).Play();
        return (outcome, frames);
    }

    static void ReportTimes(List<Frame> thick, Report report)
    {
        report.Time("a frame with its picture, median", Timing.Of(thick.Select(frame => frame.Total)).Median);
        report.Time("99 frames in 100", MostFrames(thick, frame => frame.Total), atMost: MaxYardsticks);
        foreach (var phase in _Phases)
            report.Time($"    {phase}", MostFrames(thick, frame => frame.Milliseconds[(int)phase]));
    }

    /// <summary>Texture memory is left out: only a graphics card knows it, and the overlay shows it.</summary>
    static void ReportBudgets(List<Frame> frames, Report report)
    {
        var budget = DrawCounters.Budget;
        report.Figure("most draw calls in the whole battle", frames.Max(frame => frame.Drawn.DrawCalls), "", budget.DrawCalls);
        report.Figure("most triangles", frames.Max(frame => frame.Drawn.Triangles), "", budget.Triangles);
        report.Figure("most full-screen passes", frames.Max(frame => frame.Drawn.FullScreenPasses), "", budget.FullScreenPasses);
    }

    /// <summary>Makes the picture of the frame that has just run.</summary>
    static Frame Draw(App app)
    {
        double[] milliseconds = Array.ConvertAll(_Phases, phase => app.Times[phase]);
        milliseconds[(int)FramePhase.Drawing] += Measure.Once(app.Graphics.Draw);

        int projectiles = 0;
        foreach (var _ in CompositionRoot.Container.Require<World>().Each<ProjectileTag>())
            projectiles++;
        return new Frame(milliseconds, app.Graphics.Counters, projectiles);
    }

    static int StartOfThick(List<Frame> frames)
    {
        int start = 0;
        long sum = 0, most = 0;
        for (int end = 0; end < frames.Count; end++)
        {
            sum += frames[end].Projectiles - (end >= ThickFrames ? frames[end - ThickFrames].Projectiles : 0);
            if (sum <= most)
                continue;
            most = sum;
            start = Math.Max(0, end + 1 - ThickFrames);
        }

        return start;
    }

    static double MostFrames(List<Frame> frames, Func<Frame, double> milliseconds) =>
        frames.Select(milliseconds).Order().ElementAt((int)(frames.Count * ShareOfFrames));

    /// <param name="Milliseconds">By phase.</param>
    readonly record struct Frame(double[] Milliseconds, DrawCounters Drawn, int Projectiles)
    {
        public double Total => Milliseconds.Sum();
    }
}
