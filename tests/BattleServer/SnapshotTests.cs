/*
 * Covers how the room's state travels to clients: building and merging diffs, the rhythm of the
 * snapshots, and the choice between a diff and a whole snapshot when a client's base is missing or
 * too old. The diff and the padded list are tested directly, the rest through a running TestMatch
 * whose inboxes keep every update received. Describe turns a snapshot into text so that two of
 * them can be compared despite stale values in filler rows; the tests of the reliable layer use it
 * too.
 */
using Quill.Room.Configuration;
using Diff = Quill.Room.Synchronization.SnapshotDiff<Quill.Protocol.Snapshots.TestGameModeSnapshot>;

namespace Quill.Tests;

public class SnapshotTests
{
    /// <summary>Every row as text. Of a filler row only its mark counts, since a merge leaves old values in its other fields.</summary>
    internal static List<string> Describe(TestGameModeSnapshot snapshot) =>
    [
        .. from field in typeof(TestGameModeSnapshot).GetFields()
           let part = field.GetValue(snapshot)
           from row in part as IEnumerable<object> ?? [part!]
           select row switch
           {
               DamageableSnapshot { GameEntityID: GameEntityIdExtension.NULL_GAME_ID } => "filler",
               DealtDamageSnapshot { VictimGameId: GameEntityIdExtension.NULL_GAME_ID } => "filler",
               StatusEffectSnapshot { TargetGameId: 0 } or StatModificationSnapshot { TargetGameId: 0 } => "filler",
               _ => row.ToString(),
           },
    ];

    [Fact]
    public void A_diff_carries_only_what_changed_and_merges_back()
    {
        var old = new TestGameModeSnapshot
        {
            HelloWorldSnapshot = new() { Message = "a" },
            GameEndSnapshot = new() { EndReason = EndReason.None, WinnerTeam = 255 },
            DamageableSnapshot =
                [new() { GameEntityID = 1, HealthAmount = 9 }, new() { GameEntityID = 2, HealthAmount = 9, KillerGameId = 5 }],
            BotSnapshots = [new() { BotShortPlayerId = 1 }],
            SquadronSnapshots = [new() { GameId = 1 }],
            SpawnPawnSnapshots = [new() { GameId = 1 }],
        };
        // The game end and the bots are equal to the old ones but are new objects, so a diff that
        // compared references would report them as changed.
        var current = new TestGameModeSnapshot
        {
            HelloWorldSnapshot = new() { Message = "b" },
            GameEndSnapshot = old.GameEndSnapshot with { },
            DamageableSnapshot = [new() { GameEntityID = 1, HealthAmount = 9 }, new() { GameEntityID = 2, HealthAmount = 4 }],
            BotSnapshots = [new() { BotShortPlayerId = 1 }],
            SquadronSnapshots = [new() { GameId = 1 }, new() { GameId = 2 }],
            SpawnPawnSnapshots = [],
        };

        var diff = Diff.GetDiff(old, current);
        Assert.Equal("b", diff.HelloWorldSnapshot!.Message);
        // An unchanged single part comes out as a blank object, whereas an unchanged list comes
        // out as null.
        Assert.Equal(new GameEndSnapshot(), diff.GameEndSnapshot);
        // Lists of equal length are compared row by row: the first row is blank, and the second
        // holds the new health without even its id, so rows are matched by position.
        Assert.Equal([new(), new() { HealthAmount = 4 }], diff.DamageableSnapshot!);
        Assert.Null(diff.BotSnapshots);
        // The list has grown from one row to two, so it is sent whole.
        Assert.Equal(current.SquadronSnapshots, diff.SquadronSnapshots);

        // The only thing that a diff cannot express is that a field lost its value.
        current.DamageableSnapshot[1].KillerGameId = 5;
        // In the merge the second row takes health 4 from the diff and keeps killer 5 from the old
        // snapshot, hence the change to current just above.
        Assert.Equivalent(current, Diff.GetSnapshotFromDiff(old, diff), strict: true);
    }

    [Theory]
    [InlineData(false, 500)]
    [InlineData(true, 1000)]
    public void Snapshots_come_by_the_period_and_are_whole_when_their_base_is_gone(bool offline, int periodMs)
    {
        using var match = TestMatch.Started(settings: offline ? new OfflineServerConfigsProvider() : null);
        int before = match.Inbox<TestGameModeSnapshotUpdate>(0).Count;
        match.Run(4000);

        var updates = match.Inbox<TestGameModeSnapshotUpdate>(0);
        // Nothing precedes the first snapshot, so it has number 0 and no source.
        Assert.Equal((0, null), (updates[0].SnapshotId, updates[0].SourceSnapshotId));
        // In 4000 ms the period of 500 gives 8 updates and that of 1000 gives 4.
        Assert.Equal(4000 / periodMs, updates.Count - before);
        Assert.Equal(updates[^2].SnapshotId, updates[^1].SourceSnapshotId);
        // A whole snapshot carries the damageable list at its padded length of 150 rows. With the
        // offline settings even the latest update is whole, although it still names its
        // predecessor as source.
        Assert.Equal(offline, updates[^1].CheckpointsModeSnapshot.DamageableSnapshot is { Count: 150 });
    }

    [Fact]
    public void Requests_within_one_period_make_one_snapshot_and_nobody_listening_makes_none()
    {
        using var match = TestMatch.Started();
        var room = match.Get<SynchronizationService<TestGameModeSnapshot>>();
        int before = room.CurrentSnapshotId;
        // Two deaths ask for a snapshot at almost the same time, and 200 ms is less than the
        // period of 500, so the requests must be merged into one.
        match.Kill(Ship(2), Ship(3));
        match.Run(200);
        Assert.Equal(before + 1, room.CurrentSnapshotId);

        match.Leave(match[0]);
        match.Leave(match[1]);
        // Four periods pass with both players gone, and the number must stand still.
        match.Run(2000);
        Assert.Equal(before + 1, room.CurrentSnapshotId);
    }

    [Fact]
    public void A_client_without_the_base_gets_a_whole_snapshot_at_once()
    {
        using var match = TestMatch.Started();
        match.Leave(match[1]);
        var again = match.Enter(1);
        // The wait of 100 ms is shorter than a period, so the new client cannot simply be served
        // by the next regular snapshot.
        match.Run(100);
        Assert.Equal(Describe(match[0].State!), Describe(again.State!));
    }

    [Fact]
    public void A_client_that_keeps_complaining_gets_each_snapshot_only_once_more()
    {
        using var match = TestMatch.Started();
        int before = match.Inbox<TestGameModeSnapshotUpdate>(1).Count;
        // Twenty complaints about the same snapshot bring it once more and no further.
        match.Send(1, [.. Enumerable.Repeat(new SnapshotReceivedFail(), 20)]);
        Assert.Equal(before + 1, match.Inbox<TestGameModeSnapshotUpdate>(1).Count);
        match.Run(500);
        match.Send(1, new SnapshotReceivedFail());
        // The three are the first repeat, the regular snapshot of the 500 ms just run, and one
        // repeat of that.
        Assert.Equal(before + 3, match.Inbox<TestGameModeSnapshotUpdate>(1).Count);
    }

    [Theory]
    [InlineData(10_000, false)]
    [InlineData(60_000, true)]
    public void A_player_who_returns_gets_a_diff_for_as_long_as_the_history_reaches(int awayMs, bool whole)
    {
        using var match = TestMatch.Started();
        match.Run(200);
        int? held = match[1].StateId;
        match.Leave(match[1]);
        // The other player stays, so snapshots go on at one per 500 ms: about 20 in 10 s, which
        // the history still covers, and about 120 in 60 s, which it does not.
        match.Run(awayMs);
        int before = match.Inbox<TestGameModeSnapshotUpdate>(1).Count;

        match.Join(match[1]);
        match.Run(100);

        var first = match.Inbox<TestGameModeSnapshotUpdate>(1)[before];
        // The source is the snapshot the client held in both cases, so it does not tell a diff
        // from a whole one; the presence of the damageable list does.
        Assert.Equal((held, whole), (first.SourceSnapshotId, first.CheckpointsModeSnapshot.DamageableSnapshot is not null));
    }

    [Fact]
    public void A_padded_list_grows_in_steps_and_never_shrinks()
    {
        var rows = new PaddedRows<int>(150, -1);
        // One instance serves all four calls and remembers its size. 160 rows no longer fit in
        // 150, so it grows by 60 to 210, and stays there when 3 rows follow.
        Assert.Equal([150, 150, 210, 210], new[] { 0, 150, 160, 3 }.Select(count => rows.Pad(Enumerable.Range(0, count)).Count));
        Assert.Equal([7, -1, -1], rows.Pad([7]).Take(3));
    }
}
