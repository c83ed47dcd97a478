/*
 * Exercises the base beneath the game rules: scheduled events, the upgrade of old profiles, number
 * and time helpers, pooled buffers, small collections, and the sending of statistics. Most tests
 * stand alone, and those that need the game's state create a TestPlayer and drive it with
 * FireEvents or Start. The last ones involve threads and a local socket, so they wait for a
 * condition with a generous limit instead of sleeping for a fixed time. The nested types at the
 * end serve those tests and the one on enum values.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Remote.Backend;
using TamberLib.Remote.ServerShared;
using TamberLib.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.State.Numbers;
using TamberLib.Tables;
using TamberLib.Trade.Roulettes;

namespace TamberLib;

/// <summary>Events, upgrades of old states, and the small tools beside them.</summary>
public sealed class FrameworkTests
{
    [Fact]
    public void Plain_events_come_in_order_of_creation_and_ordered_ones_after_them_as_scheduled()
    {
        using var player = new TestPlayer();
        List<string> heard = [];
        ScheduledAction<string> first = new(player.Logic), second = new(player.Logic);
        OrderedScheduledAction<string> left = new(player.Logic), right = new(player.Logic);
        foreach (var subscribe in new[] { first.Subscribe, second.Subscribe, left.Subscribe, right.Subscribe })
            subscribe(heard.Add);
        // By the time second is delivered, first has had its turn, so this message must wait for
        // the next FireEvents instead of being lost or starting another round.
        second.Subscribe(_ => first.Schedule("too late"));

        right.Schedule("right");
        left.Schedule("left");
        second.Schedule("second");
        first.Schedule("first");
        player.FireEvents();
        // The plain events keep the order in which they were created although they were scheduled
        // last and in reverse. The ordered ones follow in the order of scheduling, not of
        // creation.
        Assert.Equal(["first", "second", "right", "left"], heard);

        player.FireEvents();
        Assert.Equal("too late", Assert.Single(heard[4..]));
    }

    [Fact]
    public void A_listener_that_throws_loses_the_rest_of_its_event_but_not_the_next_delivery()
    {
        using var player = new TestPlayer();
        var counted = new ScheduledAction(player.Logic);
        var calls = 0;
        // The assertion inside the listener throws on the second call. Of the five scheduled calls
        // one succeeds, one throws and three are dropped; the call scheduled afterwards makes the
        // total 3. Had the three been kept, it would be higher.
        counted.Subscribe(() => Assert.NotEqual(2, ++calls));
        for (var i = 0; i < 5; i++)
            counted.Schedule();

        Assert.ThrowsAny<Exception>(player.FireEvents);
        counted.Schedule();
        player.FireEvents();

        Assert.Equal(3, calls);
    }

    [Fact]
    public void A_profile_of_the_first_version_goes_through_all_upgrades()
    {
        using var player = new TestPlayer();
        string third = player.Defs.ZephInventoryItemDefs.First(row => row is { Mergable: true, Tier: 3 } && row.Id.StartsWith("pawn_")).Id;
        // Cuts off the tier suffix of two characters, leaving an id without a tier as old profiles
        // have it.
        string family = third[..^2];
        var items = player.Get<InventoryModule>().State.States;
        items["900"] = new InventoryItemState { InstanceId = "900", TemplateId = family, Count = 1 };
        items["901"] = new InventoryItemState { InstanceId = "901", TemplateId = "battle_pass", Count = 1 };
        items["902"] = new InventoryItemState { InstanceId = "902", TemplateId = CurrencyConstants.BattlePassExperienceItemId, Count = 30 };
        // In the old form one unit carried all its progress in the Damage stat; 17 points must
        // come out as tier 3 at level 2.
        player.Get<UpgradeItemModule>().State.States["900"] =
            new UpgradeItemState { Stats = [new() { StatId = "Damage", Upgrades = [.. Enumerable.Repeat(UpgradeType.Normal, 17)] }] };
        player.Get<BattlePassModule>().State.LegacyHasPremium = true;
        player.Get<DropRouletteModule>().State.NormalDropRoulette =
            new() { Slots = [new() { Id = "TestGold", Item = { ItemTypeId = family } }] };
        // Goes through bytes to obtain a separate profile with the planted data, and version 0
        // then makes the start run the upgrades from the beginning.
        var old = Serializer.Deserialize<UserProfile>(player.Logic.SerializedState);
        old.Version = 0;

        player.Start(old);

        var inventory = player.Get<InventoryModule>();
        var slot = player.Get<DropRouletteModule>().State.NormalDropRoulette!.Slots[0];
        Assert.Equal((third, 2), (inventory.GetTemplateId("900"), player.Get<ItemMergeModule>().GetCurrentLevel("900")));
        Assert.Equal((false, true), (inventory.HasItem("battle_pass"), player.Get<BattlePassModule>().HasPremium));
        Assert.Equal(0, inventory.GetInventoryItemCount(CurrencyConstants.BattlePassExperienceItemId));
        // The version is read from the very object that was handed to Start, so the upgrade has to
        // raise it in place.
        Assert.Equal(("Gold", family + "_1", SharedLogicCore.ActualStateVersion), (slot.Id, slot.Item.ItemTypeId, old.Version));
    }

    /// <summary>
    /// The weights are 0, 1 and 3, together 4. Share 0 must pass over "none" although the sum there
    /// equals 0 as well; 0.25 lands on 1, where "one" has just ended; and 1 lands on 4, beyond the
    /// last element, which gives null.
    /// </summary>
    [Theory]
    [InlineData(0f, "one")]
    [InlineData(0.25f, "three")]
    [InlineData(1f, null)]
    public void A_weighted_choice_never_takes_an_element_of_no_weight(float share, string? expected) => Assert.Equal(expected,
        new[] { ProportionValue.Create(0, "none"), ProportionValue.Create(1, "one"), ProportionValue.Create(3, "three") }
            .ChooseByPredefinedRandom(share));

    [Fact]
    public void The_shared_maths_has_its_agreed_bits_and_roundings()
    {
        // Compared as bits because PI is one step above MathF.PI, which is 0x40490FDB; swapping
        // them would change results in the last digits.
        Assert.Equal([0x40490FDC, 0x3C8EFA34, 0x42652EE1],
            new[] { TamberMathf.PI, TamberMathf.Deg2Rad, TamberMathf.Rad2Deg }.Select(BitConverter.SingleToInt32Bits));
        // A half is rounded to the even neighbour. Abs hands int.MinValue back unchanged, where
        // Math.Abs would throw.
        Assert.Equal((2, int.MinValue), (TamberMathf.RoundToInt(2.5m), TamberMathf.Abs(int.MinValue)));
        // From 350 to 10 the short way is +20, within the step of 30, and the result stays at 370
        // without being wrapped. InverseLerp also works downwards: (2.5 - 10) / (0 - 10) = 0.75.
        Assert.Equal((370f, 0.75f), (TamberMathf.MoveTowardsAngle(350, 10, 30), TamberMathf.InverseLerp(10, 0, 2.5f)));
    }

    [Fact]
    public void A_pooled_array_comes_back_zeroed()
    {
        var pool = new BufferManager<int>(maxSize: 200);
        int[] first;
        using (var guard = pool.AllocBufferGuard(100))
        {
            first = guard.Obj;
            first[0] = 7;
        }

        // The guard has returned the array by now. A request for 64 gets the same one, since the
        // lengths seen here are one less than a power of two and 63 would be too short.
        Assert.Same(first, pool.AllocBuffer(64));
        // The limit of 200 applies to the size asked for and not to the array's length: 128 is
        // allowed and yields 255 elements. Size 0 still gives an array of one.
        Assert.Equal((127, 0, 255, 1), (first.Length, first[0], pool.AllocBuffer(128).Length, pool.AllocBuffer(0).Length));
        Assert.Throws<InvalidOperationException>(() => pool.AllocBuffer(201));
    }

    [Fact]
    public void A_growing_buffer_keeps_its_content_only_when_asked_and_never_shrinks()
    {
        var buffer = new GrowingBuffer<int>(2);
        buffer.Array[0] = 7;
        buffer.Array[1] = 8;

        // Grows to exactly the size asked for and, because of copy, takes the two old elements
        // along.
        buffer.EnsureSize(3, copy: true);
        Assert.Equal([7, 8, 0], buffer.Array);
        Assert.Equal([8, 0], buffer.GetSegment(1, 2));
        // The array is already longer than 1, so the same one comes back; callers must not take
        // its length for the size they requested.
        Assert.Same(buffer.Array, buffer.GetBuffer(1));
        // GetBuffer does not copy when it has to grow, so the old content is gone.
        Assert.Equal([0, 0, 0, 0], buffer.GetBuffer(4));
    }

    [Fact]
    public void A_guard_that_failed_to_return_its_object_tries_again_until_it_succeeds()
    {
        var calls = 0;
        var guard = new ObjectScopeGuard<string>("line", _ =>
        {
            if (++calls == 1)
                throw new IOException();
        });

        Assert.Throws<IOException>(guard.Dispose);
        // After the failed return the guard still owns the object, so it can be used and returned
        // later.
        Assert.Equal("line", guard.Obj);
        guard.Dispose();
        // Once the return has succeeded, another Dispose does nothing, which keeps the count at 2.
        guard.Dispose();
        Assert.Equal(2, calls);
        Assert.Throws<ObjectDisposedException>(() => guard.Obj);
    }

    [Fact]
    public void Lists_drop_the_oldest_the_repeated_and_the_incomplete()
    {
        var lines = new LimitedQueue<int>(3);
        for (var i = 1; i < 5; i++)
            lines.Enqueue(i);

        Assert.Equal([2, 3, 4], lines);
        // The letters are taken in pairs: a with b, then a with c, which replaces the first pair,
        // and d has no partner and is dropped.
        Assert.Equal(["a", "c"], new[] { "a", "b", "a", "c", "d" }.Roughen().Flatten());
        Assert.Equal([Depth.Shoal, Depth.Wreck], EnumValues<Depth>.Values);
        // A null element before the match must not break the search, and the first of two equal
        // elements wins.
        Assert.Equal((2, -1), (new string[] { null!, "b", "c", "c" }.IndexOf("c"), new[] { "b" }.IndexOf("a")));
    }

    /// <summary>
    /// Half a second before 1970 is -1, since a cast alone would round towards zero. The last row
    /// is beyond the range of int.
    /// </summary>
    [Theory]
    [InlineData("1969-12-31T23:59:59.5", -1)]
    [InlineData("1970-01-01T00:00:00.999", 0)]
    [InlineData("2040-01-01T00:00:00", 2208988800)]
    public void Seconds_are_counted_from_1970_and_rounded_down(string date, long seconds)
    {
        Assert.Equal(seconds, TimeUtils.ConvertToUnixTimestamp(DateTime.Parse(date, CultureInfo.InvariantCulture)));
        Assert.Equal(seconds, TimeUtils.ConvertToUnixTimestamp(TimeUtils.ConvertFromUnixTimestamp(seconds)));
    }

    /// <summary>
    /// An even first group puts the player into the group and an odd one does not. The second row
    /// ends in 1, which must have no influence.
    /// </summary>
    [Theory]
    [InlineData("00000002-0000-0000-0000-000000000000", true)]
    [InlineData("01000000-0000-0000-0000-000000000001", true)]
    [InlineData("00000001-0000-0000-0000-000000000000", false)]
    public void The_first_number_of_an_id_chooses_its_experiment(string id, bool isInGroup) =>
        Assert.Equal(isInGroup, AbTesting.IsInExperimentGroup(Guid.Parse(id)));

    [Fact]
    public void A_letter_is_the_same_after_packing()
    {
        var letter = new LocalizedMessage { Id = 3, Message = [new(VantorSystemLanguage.Hungarian, "Ahoj", null)], ChestRewards = ["oak"] };
        var packed = letter.ToServerMessage();

        // The language is stored as a number, so the values of the enum must stay as they are for
        // letters already packed.
        Assert.Contains("\"Locale\":18", System.Text.Encoding.UTF8.GetString(packed.Data!));
        Assert.Equivalent(letter, LocalizedMessageHelper.FromServerMessage(packed));
    }

    [Fact]
    public void Figures_are_gathered_in_every_period()
    {
        using var gatherer = new LoadGatherer(new ConsoleStatsClient());

        // More than two samples prove that the gathering repeats. The 30 seconds merely limit how
        // long a broken gatherer can hold up the run.
        Assert.True(SpinWait.SpinUntil(() => gatherer.Samples > 2, TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public void Figures_wait_for_the_connection_and_keep_their_order()
    {
        // Port 0 lets the system pick a free one, which the client is then told.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        using var client = new GraphiteClient("127.0.0.1", ((IPEndPoint)server.LocalEndpoint).Port);

        // Sent straight after creation, when the connection may not be up yet, so the line has to
        // be kept.
        client.SendStat("rooms.load", 0.5f, 7);
        using var connection = server.AcceptTcpClient();
        // Goes on sending until bytes arrive, so that a later call can push out what was waiting.
        // The line read below must still be the very first one, with a decimal point whatever the
        // culture.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            client.SendStat("rooms.open", 2, 8);
            return connection.Available > 0;
        }, TimeSpan.FromSeconds(30)));

        Assert.Equal("rooms.load 0.5 7", new StreamReader(connection.GetStream()).ReadLine());
    }

    /// <summary>
    /// Bank shares its number with Shoal, so three names make two values. -1 comes after 1 because
    /// .NET orders enum values by their unsigned bits.
    /// </summary>
    enum Depth { Shoal = 1, Bank = 1, Wreck = -1 }

    sealed class Load : IStatsProvider<int>
    {
        public int GetStats() => 1;
    }

    /// <summary>
    /// Load delivers 1 each time, so the sum is the number of samples. The test polls it while the
    /// gatherer adds to it, hence the interlocked addition and the volatile read.
    /// </summary>
    sealed class LoadGatherer(StatsClient client) : StatsGathererBase<int>(TimeSpan.FromMilliseconds(1), client, new Load())
    {
        int _Samples;

        public int Samples => Volatile.Read(ref _Samples);

        protected override void PrepareAndSend(StatsClient statsClient, int stat) => Interlocked.Add(ref _Samples, stat);
    }
}
