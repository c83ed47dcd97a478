/*
 * Plays a whole battle in a window and finds out whether the first salvo, hit, torpedo or dive
 * slows the frames after it. WholeBattle calls Watch after each frame, which notes the first frame
 * of each moment, reads the time of every sixth frame and asks for pictures. Watch ends the battle
 * by throwing OperationCanceledException, which Run catches before Tell compares the readings. All
 * of them share the frame counter, so the order of steps within Watch matters.
 */
using Quill.Composition;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Projectiles;
using Zeph.Signals;
using Zeph.Tests.Bots;

namespace Zeph.Bench;

/// <summary>
/// How long the first shot, hit, torpedo and dive of a battle take in a real window. Anything that is created only then, such as a shader
/// program, stalls the frame that first needs it.
/// </summary>
[Bench("shots")]
sealed class ShotsBench : Benchmark
{
    const int FramesPerPicture = 6, FramesOfMoment = 60, Moments = 4;
    const double MaxSeconds = 400;

    /// <summary>
    /// Programs is the total compiled so far, not the number compiled in that frame.
    /// </summary>
    readonly List<(long Frame, double Milliseconds, int Programs)> _Pictures = [];
    readonly Dictionary<string, long> _Moments = [];
    long _Frame;

    public override string Usage => """
          --cold             leave out the battle's shader warm-up
          --shots-ship ID    the player's ship, which a bot commands (a submarine)
          --shots-quality N  the level of the picture (1)
          --shots-save DIR   save the pictures around each of these moments
        """;

    public override void Run(Report report)
    {
        using var window = new Window("Shots", 640, 360);
        using var emptied = DataFolder.Temporary();
        var battle = new WholeBattle(Seed: 1)
        {
            Ship = Switches.Value("--shots-ship") ?? "pawn_ship_submarine_undrelle",
            Options = new AppOptions { Window = window, Quality = Switches.Number<int>("--shots-quality") ?? 1 },
            Prepare = _ =>
            {
                if (Switches.Has("--cold"))
                    LeaveOutWarmUp(emptied.PathOf("content"));
            },
            AfterFrame = app => Watch(app, window.Gpu),
        };
        try
        {
            battle.Play();
        }
        catch (OperationCanceledException)
        {
            // All moments have been seen.
        }

        Tell(report);
    }

    /// <summary>Replaces the game's shader collections with empty ones.</summary>
    static void LeaveOutWarmUp(string folder)
    {
        foreach (string collection in ContentFiles.Shipped.List("ShaderVariantsCollections/Battle"))
        {
            string file = Path.Combine(folder, collection + ContentFiles.DataEnding);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, """{ "kind": "ShaderVariantCollection", "variants": [] }""");
        }

        // The overlay holds files under the same names as the shipped collections, so it is added
        // once they are all written.
        Resources.AddOverlay(folder);
    }

    void Watch(App app, Gpu gpu)
    {
        var container = CompositionRoot.Container;
        var world = container.Require<World>();
        // Subscribed once, at the end of the first frame. A hit in a later frame is noted under
        // that frame's number, as the counter moves on only in Watch.
        if (_Frame == 0)
            container.Require<SignalBus>().Subscribe<TakenHitSignal>(_ => Note("hit"), this);
        if (IsAny<CannonProjectileTag>(world))
            Note("salvo");
        if (IsAny<TorpedoProjectileTag>(world) || IsAny<UnguidedTorpedoProjectileTag>(world))
            Note("torpedo");
        if (app.Graphics.MainCamera is { } camera && camera.Transform.Position.Y < Sea.Current?.HeightAt(camera.Transform.Position))
            Note("dive");

        // A picture is asked for at the end of frames 0, 6, 12 and so on, and its cost falls into
        // the next frame. So frames 1, 7 and 13 are the ones read.
        if (_Frame % FramesPerPicture == 1)
            _Pictures.Add((_Frame, Enum.GetValues<FramePhase>().Sum(phase => app.Times[phase]), gpu.ProgramsCompiled));
        bool isPictureDue = _Frame % FramesPerPicture == 0;
        _Frame++;
        if (isPictureDue)
            Keep(app.TakePicture());
        // Two more seconds' worth of frames follow the last moment, so that its own readings are
        // complete.
        bool hasSeenAll = _Moments.Count == Moments && _Frame > _Moments.Values.Max() + 2 * FramesOfMoment;
        // If the time runs out first, the battle ends in the same way, and the count of moments in
        // the report falls short of its limit.
        if (hasSeenAll || _Frame > MaxSeconds / AppOptions.SteadyFrameSeconds)
            throw new OperationCanceledException();
    }

    void Keep(Operation<Screenshot> picture)
    {
        // The counter has already moved on, so the number matches the frame in _Pictures. When
        // moments overlap, the one noted last gives the file its name.
        string? moment = _Moments.Where(each => _Frame < each.Value + FramesOfMoment).Select(each => each.Key).LastOrDefault();
        if (moment is not null && Switches.Value("--shots-save") is { } folder)
            picture.Then(() => picture.Result.Save(Path.Combine(folder, $"{moment}-{_Frame}.png")));
    }

    static bool IsAny<T>(World world) where T : struct, IComponent
    {
        foreach (var _ in world.Each<T>())
            return true;
        return false;
    }

    /// <summary>
    /// Called in each frame while a projectile is in the world, but TryAdd keeps the first frame.
    /// </summary>
    void Note(string moment) => _Moments.TryAdd(moment, _Frame);

    void Tell(Report report)
    {
        // The first pictures are from the countdown, which hides things that are still being made.
        var settled = _Pictures.Where(picture => picture.Frame > FramesOfMoment).ToList();
        double median = Timing.Of(settled.Select(picture => picture.Milliseconds)).Median;
        report.Time("a frame with its picture, median", median);
        foreach (var (moment, frame) in _Moments)
        {
            // A moment at frame 100 covers frames 100 to 159, of which the ten from 103 to 157
            // have readings. A moment without any gets no line.
            var after = settled.Where(picture => picture.Frame >= frame && picture.Frame < frame + FramesOfMoment).ToList();
            if (after.Count > 0)
                report.Time($"the slowest in the second after the first {moment}", after.Max(picture => picture.Milliseconds));
        }

        report.Figure("moments seen", _Moments.Count, $"of {Moments}", atLeast: Moments);
        // The totals are subtracted, so what was compiled before the first settled picture does
        // not count: 40 there and 42 at the end would be 2, over the limit.
        report.Figure("shaders compiled in the fight", settled[^1].Programs - settled[0].Programs, "", atMost: 0);
    }
}
