using System.Diagnostics;
using Quill.Timing;

namespace Zeph.Bench.Rooms;

/// <summary>The rooms of one thread with their clock. It is their timer provider too, to see how late each timer is called.</summary>
sealed class RoomThread : ITimerProvider
{
    const double StepSeconds = 0.01;

    /// <summary>Rooms of a real host open at different moments, so their messages and snapshots do not all fall due at once.</summary>
    const double OpeningSeconds = 0.5;

    readonly Clock _Clock = new();
    readonly ClockTimerProvider _Timers;
    Func<double>? _WallClock;

    public RoomThread(BattleScript script, int rooms)
    {
        Clock.Use(_Clock);
        _Timers = new ClockTimerProvider(_Clock);
        for (int room = 0; room < rooms; room++)
        {
            Rooms.Add(new ScriptedRoom(script, this));
            Step(OpeningSeconds / rooms);
        }
    }

    public List<ScriptedRoom> Rooms { get; } = [];
    public List<double> LatenessMs { get; } = [];

    /// <summary>Plays this much of the match as fast as possible.</summary>
    public void Hurry(double seconds, double stepSeconds = StepSeconds)
    {
        double end = _Clock.RealTime + seconds;
        while (_Clock.RealTime < end)
            Step(stepSeconds);
        Rooms.ForEach(room => room.RequireBusy());
    }

    public void RunInRealTime(double seconds)
    {
        double start = _Clock.RealTime;
        var watch = Stopwatch.StartNew();
        _WallClock = () => start + watch.Elapsed.TotalSeconds;
        while (watch.Elapsed.TotalSeconds < seconds)
        {
            Step(_WallClock() - _Clock.RealTime);
            Thread.Sleep(1);
        }

        _WallClock = null;
        Rooms.ForEach(room => room.RequireBusy());
    }

    public object CreateTimer(Action callback, int intervalMs, int dueTimeMs) =>
        _Timers.CreateTimer(Watched(callback, dueTimeMs + intervalMs, intervalMs), intervalMs, dueTimeMs);

    public object ScheduledAction(Action callback, int dueTimeMs) => _Timers.ScheduledAction(Watched(callback, dueTimeMs, 0), dueTimeMs);

    public void StopTimer(ref object? timer) => _Timers.StopTimer(ref timer);

    void Step(double seconds)
    {
        Clock.Use(_Clock);
        _Clock.Advance(seconds);
        _Clock.RunTimers();
        foreach (var room in Rooms)
            room.Feed(_Clock.TickCount);
    }

    Action Watched(Action callback, int firstMs, int intervalMs)
    {
        double due = _Clock.RealTime + firstMs / 1000.0;
        return () =>
        {
            if (_WallClock is not null)
                LatenessMs.Add(1000 * (_WallClock() - due));
            due = Clock.NextBeat(due, intervalMs / 1000.0, _Clock.RealTime);
            callback();
        };
    }
}
