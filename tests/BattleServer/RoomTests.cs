/*
 * Checks a room as a whole: what its modes register, how it refuses bad settings, how its
 * scheduled actions run and whether it can be collected once closed. Most tests let TestMatch
 * build the room, while those on creation and closing set up a RoomContext themselves, calling
 * Setup before OnCreateGame and using the match merely as host and log. Time comes from a Clock
 * that the tests advance, so no test waits for real time.
 */
using System.Runtime.CompilerServices;
using Quill.Referee;
using Quill.Referee.Flow;
using Quill.Referee.Pawns;
using Quill.Room.Configuration;
using Quill.Timing;
using VantorDI;

namespace Quill.Tests;

public class RoomTests
{
    [Theory]
    [InlineData(GameMode.TestGameMode, 27)]
    [InlineData(GameMode.TutorialGameMode, 25)]
    [InlineData(GameMode.TestDriveMode, 25)]
    public void Every_mode_fills_the_whole_snapshot(byte mode, int services)
    {
        using var match = new TestMatch(new SampleBattle(players: 2, humans: 2, mode));
        match.Run(200);
        // The expected count is fixed per mode, so adding or removing a service in the provider's
        // map means changing the InlineData too.
        Assert.Equal(services, new DefaultServicesProvider().GameplayServicesMap[mode].Count);
        Assert.All(typeof(TestGameModeSnapshot).GetFields(), field => Assert.NotNull(field.GetValue(match[0].State)));
        // The interface and the class must lead to one instance, or the pawns would be tracked
        // twice. The shared IService interface is not itself a key in the container.
        Assert.Same(match.Get<IPawnService>(), match.Get<PawnService>());
        Assert.Null(match.Room.Container.Resolve<IService>());
        Assert.Empty(match.Log.Lines);
    }

    [Fact]
    public void A_room_of_an_unknown_mode_only_keeps_time()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 2, humans: 1, mode: 7));
        // The shot and the complaint about a snapshot have no effect in this mode, and they must
        // not keep the request for the time behind them from being answered.
        match.Send(0, TestMatch.Shot(Gun(0) + 1), new SnapshotReceivedFail(), new FetchTimestamp());
        Assert.Null(match[0].State);
        Assert.Single(match.Inbox<UpdateServerTimestamp>(0));
    }

    [Theory]
    [InlineData("GameMode", null, "missing game mode config!")]
    [InlineData("Teams", "text", "\"Teams\" does not hold")]
    [InlineData("Players", null, "list of its players")]
    [InlineData("Ships", 70_000, "\"Ships\" does not hold")]
    public void A_broken_configuration_stops_the_creation(string key, object? value, string complaint)
    {
        using var host = new TestMatch(new SampleBattle(players: 2, humans: 1));
        var properties = new SampleBattle(players: 2, humans: 1).ToRoomProperties();
        // An int in the test data stands for a byte array of that length, so 70_000 becomes an
        // array of 70,000 zero bytes. Other values, null included, are stored as they are.
        properties[key] = value is int length ? new byte[length] : value;
        properties["Map"] = 5;
        var room = new RoomContext();
        var timers = new ClockTimerProvider(host.Clock);
        room.Setup(host, new DefaultServicesProvider(), host.Log, timers, new ServerConfigurationService(), new MessageDataSerializer());

        // Besides throwing, the failed creation must leave the room closed to players, so the join
        // that follows returns false.
        Assert.Contains(complaint, Assert.ThrowsAny<Exception>(() => room.OnCreateGame(UserId(0), 1, properties)).Message);
        Assert.False(room.OnJoin(UserId(0), 1));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1000)]
    [InlineData(6000)]
    public void No_timer_keeps_a_closed_room_alive(int closeAfterMs)
    {
        var clock = new Clock();
        var services = PlayAndClose(clock, closeAfterMs);
        // PlayAndClose has returned, so its locals are gone and a surviving service must be held
        // by something reachable. The clock is kept alive past the check because a forgotten timer
        // would hold the room through it; if the clock were collected as well, the test would
        // prove nothing.
        GC.Collect();
        Assert.False(services.IsAlive);
        GC.KeepAlive(clock);
    }

    [Fact]
    public void Scheduled_actions_keep_their_times_and_survive_one_that_throws()
    {
        var clock = new Clock();
        // The clock stands 150 ms before int.MaxValue, so an action due in 180 ms has a due time
        // beyond the int range.
        clock.Advance((int.MaxValue - 150) / 1000.0);
        using var match = new TestMatch(new SampleBattle(players: 2, humans: 2), clock: clock);
        var actions = match.Get<IScheduledActionsProvider>();
        List<string> done = [];
        // A time that has already passed runs the action inside the call, which is why cancelling
        // it later returns false. A delay of 0 still waits for the next run, so that action can be
        // cancelled.
        var past = actions.ScheduleTimestampAction(() => done.Add("past"), match.Now - 1, predictive: false);
        actions.ScheduleDelayedAction(() => throw new InvalidOperationException("broken"), 0, predictive: false);
        actions.ScheduleDelayedAction(() => done.Add("exact"), 180, predictive: false);
        actions.ScheduleDelayedAction(() => done.Add("predictive"), 180, predictive: true);
        Assert.True(actions.CancelScheduledAction(actions.ScheduleDelayedAction(() => done.Add("cancelled"), 0, predictive: false)));
        Assert.False(actions.CancelScheduledAction(past));
        Assert.Equal(["past"], done);

        // Both actions have a delay of 180 ms, but after 110 ms the predictive one has run and the
        // exact one has not.
        match.Run(110);
        Assert.Equal(["past", "predictive"], done);
        match.Run(500);
        Assert.Equal(["past", "predictive", "exact"], done);
        // The exception ends up as one line in the log, and the actions scheduled after it still
        // ran.
        Assert.Contains("broken", Assert.Single(match.Log.Lines));
    }

    [Fact]
    public void A_hosted_room_reads_its_settings_from_a_file()
    {
        var folder = Directory.CreateTempSubdirectory();
        var settings = new ServerConfigurationService(folder.FullName);
        var container = new Container();
        // The folder is still empty, so the error has to name the file that is missing.
        Assert.Contains(
            "SynchronizationConfig.json", Assert.Throws<PlainException>(() => settings.LoadAndRegisterConfigs(container)).Message);

        File.WriteAllText(Path.Join(folder.FullName, "SynchronizationConfig.json"), """{ "SyncRateMs": 250 }""");
        settings.LoadAndRegisterConfigs(container);
        folder.Delete(recursive: true);
        // The file sets SyncRateMs alone and the other two values are defaults. The folder is
        // already deleted, so the settings must come from the container.
        Assert.Equal("SyncRateMs 250 StoredSnapshotsAmount 100 ForceSyncRateMs 50", container.Require<SynchronizationConfig>().ToString());
    }

    [Fact]
    public void The_demo_plays_to_its_end()
    {
        var output = new StringWriter();
        using var demo = new DemoMatch(output);
        // The limit of 10,000 steps turns a demo that never ends into a failed match below instead
        // of a test that hangs.
        for (int step = 0; step < 10_000 && demo.Step(); step++) { }
        Assert.Matches("(?s)WaitingForPlayers.*Preparation.*InProgress.* sinks .*Finished.*The end: TeamDead", output.ToString());
    }

    /// <summary>
    /// Inlining could leave the room's references in the caller's frame and keep it alive during
    /// the collection. For the same reason nothing but a weak reference is returned.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference PlayAndClose(Clock clock, int milliseconds)
    {
        // The room has its own timer provider, so that only its own timers can keep it alive.
        using var host = new TestMatch(new SampleBattle(players: 2, humans: 1));
        var (room, serializer) = (new RoomContext(), new MessageDataSerializer());
        var (timers, settings) = (new ClockTimerProvider(clock), new ServerConfigurationService());
        room.Setup(host, new DefaultServicesProvider(), host.Log, timers, settings, serializer);
        room.OnCreateGame(UserId(0), 9, new SampleBattle(players: 2, humans: 1).ToRoomProperties());
        if (milliseconds > 0)
            room.OnRaiseEvent(0, serializer.Pack(new PlayerLoaded { Id = 1 }), UserId(0), 9);
        clock.Advance(milliseconds / 1000.0);
        clock.RunTimers();
        // One more message just before closing gives the room a chance to start work that Dispose
        // then has to end.
        room.OnRaiseEvent(0, serializer.Pack(TestMatch.Shot(Torpedoes(0) + 1)), UserId(0), 9);

        room.Dispose();
        return new WeakReference(room.Container.Require<GameStateService>());
    }
}
