/*
 * Exercises the layer between clients and room that numbers messages, repeats unanswered ones and
 * drops duplicates, and the table that finds a handler for a message. The tests drive a TestMatch
 * by hand: its Delays hook gives an array per packet, with one entry for each copy that arrives,
 * and its OnSent hook sees what the room sends. Run moves time on, so repeats fall at predictable
 * moments. The long test plays random turns over a bad line, while the helpers below it record
 * what each player is owed.
 */
namespace Quill.Tests;

public class ReliableLayerTests
{
    [Fact]
    public void An_unanswered_message_goes_out_every_second_and_its_fourth_send_is_a_bad_connection()
    {
        using var match = TestMatch.Started();
        var connection = match[0].Layer.BadConnection;
        // An empty array loses the packet, so sends fall at about 0, 1000, 2000 and 3000 ms. At
        // 2950 ms three have gone out and the flag is still down; 200 ms later the fourth has
        // raised it.
        match.Delays = () => [];
        match[0].Send(new FetchTimestamp());
        match.Run(2950);
        Assert.False(connection.Value);
        match.Run(200);
        Assert.True(connection.Value);

        // Two delays deliver each packet twice. The repeat due near 4000 ms gets through and
        // lowers the flag, and the duplicates still leave a single answer.
        match.Delays = () => [1, 2];
        match.Run(1100);
        Assert.False(connection.Value);
        var answer = Assert.Single(match.Inbox<UpdateServerTimestamp>(0));
        Assert.InRange(answer.RoomTimestamp, 9200, 9400);
        Assert.Equal(new Clock().UtcNow.AddMilliseconds(answer.ServerTimestamp), DateTime.FromFileTimeUtc(answer.ServerFileTimeUTC));
    }

    [Fact]
    public void The_room_repeats_a_message_only_to_players_who_have_not_answered_and_only_until_they_leave()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 4, humans: 4));
        List<string> sends = [];
        // The hook runs before the packets get their delays, so it can choose them per receiver.
        // For "2 3 4" the second packet is lost and the others take 1 ms; once the counter has
        // passed the last receiver, later packets get through.
        match.OnSent = (message, receivers, reliable, _) =>
        {
            if (message is not AbilityActivateMessageResponse)
                return;
            sends.Add($"{string.Join(' ', receivers)} {reliable}");
            int packet = 0;
            match.Delays = () => packet < receivers.Count && receivers[packet++] == 3 ? [] : [1];
        };

        match.Send(0, new AbilityActivateMessage { Data = new() { AbilityGameId = Repair(0) } });
        match.Run(2300);
        // This is actor 3. Its repeats at about 1000 and 2000 ms have gone out by now, and the
        // next 3000 ms would show more if leaving did not stop them.
        match.Leave(match[2]);
        match.Run(3000);
        Assert.Equal(["2 3 4 False", "3 False", "3 False"], sends);
    }

    [Fact]
    public void Answers_do_not_pile_up_for_a_client_that_never_acknowledges()
    {
        using var match = TestMatch.Started();
        match.Delays = () => [];
        // Raising the events on the room directly bypasses the client's layer, so 2000 different
        // ids can be chosen here.
        for (int id = 100; id < 2100; id++)
            match.Room.OnRaiseEvent(0, new MessageDataSerializer().Pack(new FetchTimestamp { Id = id }), UserId(1), match[1].ActorNr);

        int repeated = 0;
        // Counting starts after the requests, so it sees repeats and not first answers. The lower
        // bound shows that repeating goes on, the upper one that the room does not hold on to all
        // 2000.
        match.OnSent = (message, _, _, _) => repeated += message is UpdateServerTimestamp ? 1 : 0;
        match.Run(1500);
        Assert.InRange(repeated, 1, 512);
    }

    [Fact]
    public void A_client_that_starts_again_continues_its_numbering()
    {
        using var match = TestMatch.Started();
        match.Send(1, new FetchTimestamp());
        match.Leave(match[1]);
        var again = match.Enter(1);
        // A new client cannot number its messages until UpdateClientCommandId tells it where to go
        // on.
        Assert.Equal(
            "Allocated Id not Initialized", Assert.Throws<InvalidOperationException>(() => again.Send(new FetchTimestamp())).Message);

        match.Run(50);
        match.Send(1, new FetchTimestamp());
        // The inbox covers both clients of this player: the first was told 0, the second 2, so its
        // numbers follow those already used.
        Assert.Equal([0, 2], match.Inbox<UpdateClientCommandId>(1).Select(message => message.LastCommandId));
        Assert.Equal(2, match.Inbox<UpdateServerTimestamp>(1).Count);
    }

    [Theory]
    [InlineData(1, false, 0)]
    [InlineData(2, true, 0)]
    [InlineData(3, true, int.MaxValue - 30_000L)]
    [InlineData(4, false, uint.MaxValue - 30_000L)]
    public void Through_a_bad_line_everything_persistent_arrives_once_and_the_snapshots_agree(int seed, bool withLeaving, long startMs)
    {
        // The charges outlast the 600 turns, so the totals at the end can be exact.
        const int humans = 4, charges = 10_000;
        var battle = new SampleBattle(players: 6, humans);
        battle.Abilities.Abilities.ForEach(ability => ability.AmmunitionCount = charges);
        battle.Weapons.Weapons.ForEach(weapon => weapon.AmmunitionCount = charges);
        var clock = new Clock();
        // The last two cases start 30 s short of the int and uint limits, so the minute of turns
        // carries the timestamps across them in mid-play.
        clock.Advance(startMs / 1000.0);
        using var match = TestMatch.Started(battle, clock: clock);
        var random = new Random(seed);
        match.Delays = () => DelaysOnABadLine(random);
        var owed = RecordWhatIsOwed(match, humans);
        int[] before = [.. Enumerable.Range(0, humans).Select(player => match.Inbox<IPersistentMessage>(player).Count)];

        int[] turns = PlayTurns(match, random, owed, withLeaving);
        // After 15 s more of the bad line, 4 s of a good one leave room for several one-second
        // repeats to bring what is still missing.
        match.Run(15_000);
        match.Delays = () => [1];
        match.Run(4000);

        for (int player = 0; player < humans; player++)
        {
            Assert.Equal(charges - turns[player], match.Ammunition(Repair(player)));
            // Opponents are paired by player ^ 1: 0 with 1, 2 with 3. A lost report would leave
            // too much health, one counted twice too little.
            Assert.Equal(ShipHealth - turns[player], match.Health(Ship(player ^ 1)));
            var received = match.Inbox<IPersistentMessage>(player).Skip(before[player]).Select(message => message.Id).ToList();
            Assert.Distinct(received);
            // A player may have received more than is owed, because leaving cancels the debt even
            // for messages that had arrived.
            Assert.Superset(owed[player], received.ToHashSet());
            Assert.NotEmpty(owed[player]);
            AssertHasTheRoomsSnapshot(match, player);
        }
    }

    [Fact]
    public void A_handler_is_found_through_its_bases_and_two_for_one_message_are_refused()
    {
        // The message type of First is found two bases up, through Middle<ShootData>. The string
        // type and the open Middle<> must be passed over.
        Assert.Equal(typeof(First), new MessageHandlerTable(typeof(string), typeof(Middle<>), typeof(First)).HandlerOf(typeof(ShootData)));
        Assert.Throws<ArgumentException>(() => new MessageHandlerTable(typeof(First), typeof(Second)));
    }

    /// <summary>One packet in five is lost; of the others, some arrive twice and some late.</summary>
    static int[] DelaysOnABadLine(Random random) => random.Next(5) == 0
        ? []
        : [.. Enumerable.Range(0, random.Next(5) == 0 ? 2 : 1).Select(_ => random.Next(5) == 0 ? random.Next(2, 120) : 1)];

    /// <summary>Everything that the room sends to each player from now on, which must arrive unless they leave first.</summary>
    static HashSet<int>[] RecordWhatIsOwed(TestMatch match, int humans)
    {
        // Ids stay in sent for good, while PlayTurns clears owed when a player leaves. A message
        // first sent before the departure is therefore not owed again if it is repeated after the
        // return.
        var sent = Enumerable.Range(0, humans).Select(_ => new HashSet<int>()).ToArray();
        var owed = Enumerable.Range(0, humans).Select(_ => new HashSet<int>()).ToArray();
        match.OnSent = (message, receivers, _, _) =>
        {
            foreach (int actor in receivers)
            {
                if (message is IPersistentMessage persistent && sent[actor - 1].Add(persistent.Id))
                    owed[actor - 1].Add(persistent.Id);
            }
        };
        return owed;
    }

    /// <summary>
    /// Plays for a minute and returns how many turns each player has had. A turn uses one charge of the player's repair and takes one point
    /// of health from the ship of their opponent.
    /// </summary>
    static int[] PlayTurns(TestMatch match, Random random, HashSet<int>[] owed, bool withLeaving)
    {
        // Every report is of the time before anybody left, or what a stand-in's client has already decided would not count.
        int began = match.Now;
        int[] turns = new int[owed.Length];
        for (uint turn = 1; turn <= 600; turn++)
        {
            int player = random.Next(turns.Length);
            turns[player]++;
            // The player may be away at this moment. The turn counts all the same, so the message
            // has to reach the room after the return.
            match[player].Send(new AbilityActivateMessage { Data = new() { AbilityGameId = Repair(player), ActivationTimestamp = began } });
            match[player].Send(
                new DamageDataMessage { SourceId = Ship(player), VictimId = Ship(player ^ 1), DamageAmount = 1, DamageTimestamp = began });
            match[player].Send(match.Effect(Ship(player), Ship(player ^ 1), $"Fire_{turn % 40}", random.Next(30_000)));
            match[player].Send(TestMatch.Shot(Torpedoes(player) + turn));
            match.Run(100);

            // The traveller stays the same for a hundred turns: turn 120 sends player 1 away and
            // turn 190 brings the same player back, 7 s later.
            int traveller = (int)turn / 100 % turns.Length;
            if (withLeaving && turn % 100 == 20)
            {
                match.Leave(match[traveller]);
                owed[traveller].Clear();
            }
            else if (withLeaving && turn % 100 == 90)
            {
                match.Join(match[traveller]);
            }
        }

        return turns;
    }

    static void AssertHasTheRoomsSnapshot(TestMatch match, int player)
    {
        var room = match.Get<SynchronizationService<TestGameModeSnapshot>>();
        // The newest snapshot may still be on its way, so the client gets up to ten steps to catch
        // up before the texts are compared.
        for (int step = 0; step < 10 && match[player].StateId != room.CurrentSnapshotId; step++)
            match.Run(LocalMatch.StepMs);
        Assert.Equal(SnapshotTests.Describe(room.CurrentSnapshot!), SnapshotTests.Describe(match[player].State!));
    }

    abstract class Middle<T> : MessageHandler<T> where T : class
    {
        public override void MessageReceived(T message, MessageHeader header) { }
    }

    sealed class First : Middle<ShootData>;

    sealed class Second : Middle<ShootData>;
}
