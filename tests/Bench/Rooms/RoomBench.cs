using Quill.Tests.Hostile;

namespace Zeph.Bench.Rooms;

/// <summary>Rooms of ten players and forty units, each with 200 shots and 200 hits a second.</summary>
[Bench("room")]
sealed class RoomBench : Benchmark
{
    // After a minute a room holds all it ever will: a full history of snapshots and a minute of marks on projectiles.
    const int FullAfterSeconds = 62;

    static readonly int _Threads = Math.Max(Environment.ProcessorCount / 2, 1);

    readonly BattleScript _Script = new(seconds: 300);

    public override void Run(Report report)
    {
        OneRoom(report);
        UnderSiege(report);
        InRealTime(report, rooms: 500, seconds: 10);
        InMemory(report, rooms: 1000);
    }

    void OneRoom(Report report)
    {
        const int seconds = 100;
        var outer = Clock.Use(null);
        for (int warmUp = 0; warmUp < 5; warmUp++)
            new RoomThread(_Script, rooms: 1).Hurry(2 * seconds);

        var thread = new RoomThread(_Script, rooms: 1);
        thread.Hurry(FullAfterSeconds);
        var room = thread.Rooms[0];
        var (packets, bytes) = (room.PacketsSent, room.BytesSent);
        double milliseconds = Measure.Once(() => thread.Hurry(seconds)) / seconds;
        Clock.Use(outer);

        report.Time("one room: work in each second", milliseconds);
        report.Figure("one room: share of one core", milliseconds / 10, "%", atMost: 1);
        report.Figure("one room: packets sent", (room.PacketsSent - packets) / (double)seconds, "a second");
        report.Figure("one room: bytes sent", (room.BytesSent - bytes) / 1000.0 / seconds, "kB a second");
    }

    static void UnderSiege(Report report)
    {
        var siege = new Siege();
        siege.Run(messages: 1_000_000);
        siege.Breaches.ForEach(promise => Console.WriteLine($"  Not kept: {promise}"));
        report.Figure("a million bad messages: promises not kept", siege.Breaches.Count, "", atMost: 0);
        report.Figure("a million bad messages: growth in their second half", siege.GrownBytes, "bytes", atMost: Siege.MemoryNoiseBytes);
    }

    void InRealTime(Report report, int rooms, int seconds)
    {
        var pausedBefore = TimeSpan.Zero;
        using var ready = new Barrier(_Threads, _ => pausedBefore = GC.GetTotalPauseDuration());
        var threads = OnThreads(rooms, thread =>
        {
            thread.Hurry(2);
            ready.SignalAndWait();
            thread.RunInRealTime(seconds);
        });

        var lateness = Timing.Of(threads.SelectMany(thread => thread.LatenessMs));
        report.Figure($"{rooms} rooms on {_Threads} threads: a timer is late by, usually", lateness.Median, "ms");
        report.Figure($"{rooms} rooms on {_Threads} threads: the latest timer", lateness.Slowest, "ms", atMost: 50);
        double paused = (GC.GetTotalPauseDuration() - pausedBefore).TotalMilliseconds / seconds;
        report.Figure($"{rooms} rooms on {_Threads} threads: stopped for garbage collection", paused, "ms a second");
    }

    void InMemory(Report report, int rooms)
    {
        var threads = OnThreads(rooms, thread => thread.Hurry(FullAfterSeconds, stepSeconds: 0.25));
        report.Figure($"{rooms} full rooms: memory of the whole process", Environment.WorkingSet / 1e9, "GB", atMost: 4);
        report.Figure($"{rooms} full rooms: live objects", GC.GetTotalMemory(forceFullCollection: true) / 1e9, "GB");
        GC.KeepAlive(threads);
    }

    RoomThread[] OnThreads(int rooms, Action<RoomThread> work)
    {
        var results = new RoomThread[_Threads];
        var threads = Enumerable.Range(0, _Threads)
            .Select(number => new Thread(() => work(results[number] = new RoomThread(_Script, (rooms + number) / _Threads))))
            .ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        return results;
    }
}
