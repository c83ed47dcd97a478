/*
 * Measures what the server's rooms cost, in four stages: one room alone, a flood of bad messages,
 * a thousand rooms in memory, and half of those in real time. The rooms are driven through
 * RoomThread, which gives each group its own clock and feeds it the shared script. Order matters:
 * InRealTime goes on with the groups that InMemory has filled. Each stage reports figures, some
 * with a limit.
 */
using Quill.Tests;

namespace Zeph.Bench.Rooms;

/// <summary>Rooms of ten players and forty units, each with 200 shots and 200 hits a second.</summary>
[Bench("room")]
sealed class RoomBench : Benchmark
{
    /// <summary>After this a room has reached its full size: a minute of marks on projectiles, and those that wait to be removed.</summary>
    const int FullAfterSeconds = 70;

    static readonly int _Threads = Math.Max(Environment.ProcessorCount / 2, 1);

    /// <summary>
    /// It must outlast the longest run of a room, the 200 seconds of a warm-up, or the room would
    /// be measured with nothing to do.
    /// </summary>
    readonly BattleScript _Script = new(seconds: 300);

    public override void Run(Report report)
    {
        OneRoom(report);
        UnderSiege(report);

        // Half of the filled rooms go on, so that the timers are measured with all the memory of a long battle in use.
        InRealTime(report, InMemory(report, rooms: 1000)[.._Threads], seconds: 10);
    }

    void OneRoom(Report report)
    {
        const int seconds = 100;
        // Each RoomThread puts its own clock in use, so the caller's clock is kept here and put
        // back after the measuring.
        var outer = Clock.Use(null);
        for (int warmUp = 0; warmUp < 5; warmUp++)
            new RoomThread(_Script, rooms: 1).Hurry(2 * seconds);

        // The clock in use keeps its rooms alive.
        Clock.Use(null);
        long before = GC.GetTotalMemory(forceFullCollection: true);
        var thread = new RoomThread(_Script, rooms: 1);
        thread.Hurry(FullAfterSeconds);
        long held = GC.GetTotalMemory(forceFullCollection: true) - before;
        var room = thread.Rooms[0];
        // The counters run from the room's opening, so their values after filling are subtracted
        // below.
        long packets = room.PacketsSent, bytes = room.BytesSent;
        double milliseconds = 0;
        // One run only, as each would carry the match on by 100 seconds. The time is taken inside
        // it and divided, which gives milliseconds of work for a second of play.
        long allocated = Measure.Allocated(() => milliseconds = Measure.Once(() => thread.Hurry(seconds)) / seconds, runs: 1);
        Clock.Use(outer);

        report.Time("one room: work in each second", milliseconds, atMost: 10);
        report.Figure("one room: packets sent", (room.PacketsSent - packets) / (double)seconds, "a second");
        report.Figure("one room: bytes sent", (room.BytesSent - bytes) / 1000.0 / seconds, "kB a second");
        report.Figure("one room: allocated", allocated / 1000.0 / seconds, "kB a second");
        report.Figure("one room: held", held / 1000.0, "kB");
    }

    static void UnderSiege(Report report)
    {
        var siege = new Siege();
        siege.Run(messages: 1_000_000);
        siege.Breaches.ForEach(promise => Console.WriteLine($"  Not kept: {promise}"));
        report.Figure("a million bad messages: promises not kept", siege.Breaches.Count, "", atMost: 0);
        report.Figure("a million bad messages: growth in their second half", siege.GrownBytes, "bytes", atMost: Siege.MemoryNoiseBytes);
    }

    RoomThread[] InMemory(Report report, int rooms)
    {
        var groups = new RoomThread[2 * _Threads];
        OnThreads(groups.Length, number =>
        {
            // Rounding down with a rising number shares out all the rooms: 1000 over 16 threads
            // gives 62 to the first eight and 63 to the others.
            groups[number] = new RoomThread(_Script, (rooms + number) / groups.Length);
            // Steps of half a second fill a group in 140 steps, where the default would take
            // 7,000.
            groups[number].Hurry(FullAfterSeconds, stepSeconds: 0.5);
        });
        // Read before the forced collection in the next figure, so garbage still counts here and
        // not there.
        report.Figure($"{rooms} full rooms: memory of the whole process", Environment.WorkingSet / 1e9, "GB", atMost: 4);
        report.Figure($"{rooms} full rooms: live objects", GC.GetTotalMemory(forceFullCollection: true) / 1e9, "GB");
        return groups;
    }

    static void InRealTime(Report report, RoomThread[] groups, int seconds)
    {
        var pausedBefore = GC.GetTotalPauseDuration();
        OnThreads(groups.Length, number => groups[number].RunInRealTime(seconds));
        double paused = (GC.GetTotalPauseDuration() - pausedBefore).TotalMilliseconds / seconds;

        string rooms = $"{groups.Sum(group => group.Rooms.Count)} rooms on {groups.Length} threads";
        // Lateness is recorded only while a group runs in real time, so the timers called during
        // filling are not among these.
        var lateness = Timing.Of(groups.SelectMany(group => group.LatenessMs));
        report.Figure($"{rooms}: a timer is late by, usually", lateness.Median, "ms");
        report.Figure($"{rooms}: the latest timer", lateness.Slowest, "ms", atMost: 50);
        report.Figure($"{rooms}: stopped for garbage collection", paused, "ms a second");
    }

    static void OnThreads(int count, Action<int> work)
    {
        var threads = Enumerable.Range(0, count).Select(number => new Thread(() => work(number))).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
    }
}
