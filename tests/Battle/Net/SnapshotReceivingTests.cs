/*
 * Feeds hand-made snapshots to a SynchronizationService and checks what reaches the receivers and
 * what is answered to the sender. The test class is itself the registered IMessageSender, so
 * answers pile up in _Sent, while Ears keeps the game states it is handed. Receiving and applying
 * are separate: ReceiveSnapshot takes a snapshot in, and the states are checked only after the app
 * has been stepped.
 */
using Quill.Net;
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Quill.Toolbox;
using VantorDI;
using Zeph.Hosting;
using Zeph.Net;

namespace Zeph.Tests.Net;

public sealed class SnapshotReceivingTests : IMessageSender, IDisposable
{
    readonly App _App = new();
    readonly Container _Container = new();
    readonly List<object> _Sent = [];
    readonly Ears _Ears = new();
    readonly SynchronizationService<TestGameModeSnapshot> _Service;

    public SnapshotReceivingTests() => _Service = _Container
        .RegisterInstance(_Container)
        .RegisterInstance(new SignalBus())
        .RegisterInstance(new SceneObject("Events").Add<VantorEventProvider>())
        .RegisterInstance<IMessageSender>(this)
        .RegisterInstance(_Ears)
        .RegisterSingleton<SnapshotDataBroadcaster<TestGameModeSnapshot>, TestSnapshotBroadcaster>()
        .RegisterSingleton<ISnapshotDiffProvider<TestGameModeSnapshot>, SnapshotDiffProvider>()
        .RegisterAndLoadNewService<SynchronizationService<TestGameModeSnapshot>>();

    public void Dispose() => _App.Dispose();

    void IMessageSender.SendMessage<T>(T message, bool reliable) => _Sent.Add(message);

    [Fact]
    public void Differences_are_merged_and_only_the_newest_state_is_applied()
    {
        // Snapshot 3 is complete, 5 and 4 are differences from it. 5 leaves the start time unset,
        // so the 70 must come from 3; 4 arrives last but is older than 5, so its InProgress must
        // not show.
        Receive(3, source: null, new() { GameState = GameState.Preparation, GameStartTimestamp = 70 });
        Receive(5, source: 3, new() { GameState = GameState.Finished });
        Receive(4, source: 3, new() { GameState = GameState.InProgress });
        App.Current.Step(5);
        Assert.Equal([new() { GameState = GameState.Finished, GameStartTimestamp = 70 }], _Ears.States);
        // Each one is answered in order of arrival, even 4, whose state is never applied. The cast
        // throws if a failure is among them.
        Assert.Equal([3, 5, 4], _Sent.Cast<SnapshotReceivedSuccess>().Select(answer => answer.SnapshotId));

        // Snapshot 7 never came, so there is nothing to merge 8 with. The refusal names 5, the
        // newest, not 4, the last to arrive.
        Receive(8, source: 7, new());
        App.Current.Step(5);
        Assert.True(_Sent[^1] is SnapshotReceivedFail { SnapshotId: 8, LastReceivedSnapshotId: 5 });
        Assert.Single(_Ears.States);
    }

    [Fact]
    public void A_receiver_that_throws_holds_up_no_other_part_and_gets_its_own_only_once()
    {
        using var log = new StrictLog();
        // The bot list is empty but set, so the receiver that throws gets its turn too.
        var snapshot = new TestGameModeSnapshot { BotSnapshots = [], GameStateSnapshot = new() };
        _Service.ReceiveSnapshot(snapshot, snapshotId: 0, sourceSnapshotId: null, timestamp: 0);
        App.Current.Step(10);

        Assert.Single(_Ears.States);
        // A second delivery to the throwing receiver would log a second error.
        Assert.Contains("Ears", Assert.Single(log.Errors));
    }

    void Receive(int id, int? source, GameStateSnapshot state) =>
        _Service.ReceiveSnapshot(new TestGameModeSnapshot { GameStateSnapshot = state }, id, source, timestamp: 0);

    sealed class Ears : ISnapshotDataUpdateReceiver<GameStateSnapshot>, ISnapshotDataUpdateReceiver<List<BotSnapshot>>
    {
        public List<GameStateSnapshot> States { get; } = [];

        public void ReceiveSnapshotDataUpdate(GameStateSnapshot data, int timestamp) => States.Add(data);

        public void ReceiveSnapshotDataUpdate(List<BotSnapshot> data, int timestamp) => throw new InvalidOperationException("Deaf.");
    }
}
