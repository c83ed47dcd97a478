/*
 * Plays clients against a running matchmaker. Seek changes a default wish and sends it; Verdict
 * then reads the server's decision: Host for the player who is to open the match, Join for one who
 * follows, ServerClientKick for a refusal. A joiner hears nothing until the host has answered yes.
 * To start a match, tests either let the last request allow an immediate search, or restart the
 * servers with HandTimers and ring the timer themselves. The restart has to come before the first
 * Seek, so that the server makes its timers with the new clock.
 */
using System.Text;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Remote.Matchmaking;
using TamberLib.Tables.Defs;
using Host = TamberLib.Remote.Matchmaking.ServerHostMatch<
    TamberLib.Remote.Matchmaking.MatchmakerRequestImplementation, TamberLib.Remote.Matchmaking.MatchmakerMatchImplementation>;
using Join = TamberLib.Remote.Matchmaking.ServerJoinMatch<
    TamberLib.Remote.Matchmaking.MatchmakerRequestImplementation, TamberLib.Remote.Matchmaking.MatchmakerMatchImplementation>;

namespace Quill.Tests;

/// <summary>The matchmaker over real sockets. No test waits for its clock: the last player to come asks for an immediate start.</summary>
public sealed class MatchmakerServerTests : IDisposable
{
    /// <summary>
    /// The gathering time is set here; the test of friends from the last battle starts servers of
    /// its own without it, to get the default.
    /// </summary>
    readonly TestServers _Servers = new("--only", "matchmaker", "--gather", "15");

    public void Dispose() => _Servers.Dispose();

    [Fact]
    public void Friends_get_one_match_on_a_map_that_both_have_and_bots_take_the_other_places()
    {
        // Of the four, only the first and the last fit together: one has no map in common with
        // them, another has fjord but a different version.
        using var first = Seek(null, "bay", "fjord", "reef");
        using var elsewhere = Seek(null, "lake");
        using var older = Seek(request => request.Version = "0.0", "fjord");
        using var second = Seek(AtOnce, "fjord", "strait");

        var match = Assert.IsType<Host>(first.Verdict()).Match;
        // Fjord is the one map in both lists, and ten places less two humans leave 8 bots.
        Assert.Equal(("fjord", 8), (match.MatchMap, match.CountBots));
        Assert.All(match.Teams, team => Assert.Equal(5, team.Players.Count));
        first.Answer(match.Id, yes: true);
        // This can only be read after the host's yes above; without it the second player would
        // still be waiting.
        Assert.Equal(match.Id, Assert.IsType<Join>(second.Verdict()).Match.Id);
        Assert.Null(second.Verdict());
    }

    /// <summary>An older client does not report its version, and meets others of its kind.</summary>
    [Fact]
    public void Only_those_meet_who_have_the_same_version_of_a_map()
    {
        string?[] versions = ["old", null, "new"];
        var first = versions.Select(version => Seek(With(version))).ToList();
        // Adding the two delegates runs both on the same request, first the hash, then the
        // immediate start. By now one player of each kind is waiting, so each newcomer must find
        // exactly one partner. If a null hash matched any other, a group could grow to three and
        // show 7 bots.
        var second = versions.Select(version => Seek(With(version) + AtOnce)).ToList();
        Assert.All(first, seeker => Assert.Equal(8, Assert.IsType<Host>(seeker.Verdict()).Match.CountBots));
        first.Concat(second).ToList().ForEach(seeker => seeker.Dispose());

        static Action<MatchmakerRequestImplementation> With(string? version) =>
            request => request.MatchmakerPlayerData.AvailableMaps.ForEach(map => map.Hash = version);
    }

    [Fact]
    public void The_log_says_why_friends_do_not_meet()
    {
        var lines = BackendServerTests.Logged(() =>
        {
            using var ann = Seek(Named("Ann"));
            using var older = Seek(Named("Bob") + (request => request.Version = "0.0"));
            using var elsewhere = Seek(Named("Eve"), "lake");
        });
        // The filter leaves out any lines about Bob and Eve, who cannot meet each other either.
        Assert.Equal(
            ["Ann and Bob cannot meet in battle: their games have different versions.",
             "Ann and Eve cannot meet in battle: their games have different maps, so both should restart."],
            lines.Where(line => line.StartsWith("Ann and ", StringComparison.Ordinal)));

        static Action<MatchmakerRequestImplementation> Named(string name) => request => request.MatchmakerPlayerData.Nickname = name;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_the_master_fails_the_next_player_hosts_a_match_without_them(bool answers)
    {
        using var first = Seek(null);
        using var second = Seek(AtOnce);
        var match = Assert.IsType<Host>(first.Verdict()).Match;
        // The host can fail in two ways, by refusing the match or by closing the connection, and
        // both must lead to the same result.
        if (answers)
            first.Answer(match.Id, yes: false);
        else
            first.Dispose();

        // Nine bots fill the ten places beside the second player, so the failed host no longer
        // counts as a human. With the first still counted it would be 8.
        Assert.Equal(9, Assert.IsType<Host>(second.Verdict()).Match.CountBots);
    }

    [Fact]
    public void Players_who_get_no_answer_from_a_slow_master_go_to_the_same_room()
    {
        var timers = new HandTimers();
        _Servers.Restart(setup => setup with { Time = timers });
        using var first = Seek(null);
        using var second = Seek(null);
        using var third = Seek(AtOnce);
        var match = Assert.IsType<Host>(first.Verdict()).Match;

        // The first player's offer has been read but not answered, so the newest timer is the one
        // that limits the wait for the host. Reading the offer beforehand matters: rung earlier,
        // it could be another timer.
        timers.RingLast();
        // Both remaining players become hosts under the id already offered to the first. Should
        // the slow master open the room after all, they still meet there, which a new id would
        // prevent.
        Assert.Equal(match.Id, Assert.IsType<Host>(second.Verdict()).Match.Id);
        Assert.Equal(match.Id, Assert.IsType<Host>(third.Verdict()).Match.Id);
        Assert.Null(first.Verdict());
    }

    [Fact]
    public void A_player_who_has_waited_long_enough_for_others_sails_without_them()
    {
        var timers = new HandTimers();
        _Servers.Restart(setup => setup with { Time = timers });
        using var alone = Seek(null);

        // Nobody asked for an immediate start, so the timer rung here is the one that ends the
        // gathering.
        timers.RingLast();
        Assert.Equal(9, Assert.IsType<Host>(alone.Verdict()).Match.CountBots);
    }

    [Fact]
    public void Friends_of_the_last_battle_wait_longer_for_each_other_and_begin_once_all_are_there()
    {
        var timers = new HandTimers();
        using var servers = new TestServers("--only", "matchmaker");
        servers.Restart(setup => setup with { Time = timers });
        // The wishes are made once and used again in each round, so the server sees the same two
        // players return. A fresh wish would be a stranger without a last battle.
        var (own, friends) = (MatchSeeker.Wish(servers), MatchSeeker.Wish(servers));
        FightTogether();

        using (var early = new MatchSeeker(servers, own))
        {
            // The ring ends the usual gathering time, but the friend is still missing, so no match
            // may start yet. The friend's arrival then starts it without another ring, and 8 bots
            // show that both are in it.
            timers.RingLast();
            using var late = new MatchSeeker(servers, friends);
            Assert.Equal(8, Assert.IsType<Host>(early.Verdict()).Match.CountBots);
        }

        FightTogether();
        using var deserted = new MatchSeeker(servers, own);
        // The friend stays away this time. The first ring only leads to the longer wait, and the
        // second ends that too, so the player sails with 9 bots.
        timers.RingLast();
        timers.RingLast();
        Assert.Equal(9, Assert.IsType<Host>(deserted.Verdict()).Match.CountBots);

        // Takes the pair through a whole match so that the server remembers them as companions.
        // Reading the Join at the end makes sure that the host's yes has been dealt with before
        // both connections close.
        void FightTogether()
        {
            using var first = new MatchSeeker(servers, own);
            using var second = new MatchSeeker(servers, friends);
            timers.RingLast();
            first.Answer(Assert.IsType<Host>(first.Verdict()).Match.Id, yes: true);
            Assert.IsType<Join>(second.Verdict());
        }
    }

    [Fact]
    public void The_best_ships_are_on_different_sides_whoever_comes_first_and_whatever_they_ask_for()
    {
        // The ranks add up to 18, so 9 on each side needs one 7 and one 2 there. Sorting by
        // arrival into halves would pass as well, but putting the two 7s together would give 14
        // and 4.
        int[] ranks = [7, 2, 7, 2];
        var party = ranks.Select((rank, place) => Seek(request =>
        {
            request.MatchmakerPlayerData.Rank = rank;
            // All four ask for the same side, so following their wishes would spoil the balance.
            request.MatchmakerPlayerData.PreferredTeam = 0;
            request.AllowImmediateSearch = place == ranks.Length - 1;
        })).ToList();

        var match = Assert.IsType<Host>(party[0].Verdict()).Match;
        Assert.All(match.Teams, team => Assert.Equal(9, team.Players.Sum(player => player.MatchmakerPlayerData.Rank)));
        party.ForEach(seeker => seeker.Dispose());
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(5, 1)]
    [InlineData(5, 4)]
    [InlineData(9, 2)]
    public void Friends_are_never_split_and_a_beginner_is_on_the_larger_side(int humans, int beginner)
    {
        // Each player's rank is their place, so the beginner has a low rank in one case and the
        // highest in another; what marks them is the 0 in MaxRivalPlayer.
        var party = Enumerable.Range(0, humans).Select(place => Seek(request =>
        {
            var player = request.MatchmakerPlayerData;
            player.Rank = place;
            player.MaxRivalPlayer = place == beginner ? 0 : 5;
            request.AllowImmediateSearch = place == humans - 1;
        })).ToList();

        var sides = Assert.IsType<Host>(party[0].Verdict()).Match.Teams.ConvertAll(team => team.Players.FindAll(player => !player.IsBot));
        // Whole-number division gives the smaller side: 5 humans make 2 and 3, 9 make 4 and 5.
        // Sorting the counts leaves open which team is the larger.
        Assert.Equal([humans / 2, humans - humans / 2], sides.Select(side => side.Count).Order());
        // The number of humans is odd in each case, so there is exactly one larger side to look
        // at.
        Assert.Contains(sides.MaxBy(side => side.Count)!, player => player.MatchmakerPlayerData.MaxRivalPlayer == 0);
        party.ForEach(seeker => seeker.Dispose());
    }

    /// <summary>
    /// The middle is the median, not the mean: 7, 2, 1 gives 2, though the mean is above 3. For an
    /// even number it is halfway between the two in the middle, so 1, 1, 7, 7 gives 4.
    /// </summary>
    [Theory]
    [InlineData(4, 7, 1, 7, 1)]
    [InlineData(4, 1, 1, 7, 7)]
    [InlineData(2, 7, 2, 1)]
    public void The_bots_suit_the_middle_of_the_players_whoever_comes_first(int middle, params int[] ranks)
    {
        var party = ranks.Select((rank, place) => Seek(request =>
        {
            request.MatchmakerPlayerData.Rank = rank;
            request.GameDifficulty = rank;
            request.AllowImmediateSearch = place == ranks.Length - 1;
        })).ToList();

        var match = Assert.IsType<Host>(party[0].Verdict()).Match;
        Assert.Equal((middle, middle), (match.MatchRank, match.MatchDifficulty));
        party.ForEach(seeker => seeker.Dispose());
    }

    [Fact]
    public void A_player_who_wants_only_bots_joins_nobody()
    {
        // This player would fit, so 9 bots rather than 8 show that the other passed them by.
        using var waiting = Seek(null);
        using var alone = Seek(request => request.BotOnly = true);
        Assert.Equal(9, Assert.IsType<Host>(alone.Verdict()).Match.CountBots);
    }

    [Fact]
    public void A_request_in_anothers_name_or_one_that_no_match_can_be_made_of_is_refused()
    {
        // Each change spoils one thing in a wish that would otherwise be accepted, so a refusal
        // can be put down to that change. Five is the size of a team, hence the 6.
        Action<MatchmakerRequestImplementation>[] faults =
        [
            request => request.MatchmakerPlayerData.UserId = Guid.NewGuid().ToString(),
            request => request.MatchmakerPlayerData.AvailableMaps = [null!],
            request => request.MatchmakerPlayerData.Ships = [],
            request => request.MatchmakerPlayerData = null!,
            request => request.PlayersInTeam = 6,
            request => request.IsBot = true,
        ];
        Assert.All(faults, fault =>
        {
            using var seeker = Seek(fault);
            Assert.IsType<ServerClientKick>(seeker.First);
        });
    }

    [Fact]
    public void A_ship_that_no_other_game_could_build_is_refused_and_the_others_sail_without_it()
    {
        const string Gun = "weapon_cannon_m_tolvar", Missile = "weapon_missile_m_harpoon";
        using var waiting = Seek(null);
        // The wish at the end of the test marks the borders: 20 points of Health pass, but not 21,
        // nor 20 twice. The gun fits slot 0 and the missile slot 1, so the missile is refused here
        // for its place and not for being unknown. The gun as a ship is a known item of the wrong
        // kind.
        Action<EquippedShip>[] faults =
        [
            ship => ship.ShipItemId = "pawn_ship_ghost",
            ship => ship.ShipItemId = Gun,
            ship => ship.ShipItemId = null!,
            ship => ship.Buffs = [null!],
            ship => ship.Buffs = [Points("Health", 21)],
            ship => ship.Buffs = [Points("Health", -200)],
            ship => ship.Buffs = [Points("Health", 20), Points("Health", 20)],
            ship => ship.MergeTier = 9,
            ship => ship.Equipment = null!,
            ship => ship.Equipment.EquipmentItems = [null!],
            ship => ship.Equipment.EquipmentItems = [InSlot(0, "weapon_of_my_own")],
            ship => ship.Equipment.EquipmentItems = [InSlot(0, Missile)],
            ship => ship.Equipment.EquipmentItems = [InSlot(99, Gun)],
            ship => ship.Equipment.EquipmentItems = [InSlot(0, Gun), InSlot(0, Gun)],
        ];
        Assert.All(faults, fault =>
        {
            using var liar = Seek(request => fault(request.MatchmakerPlayerData.Ships[0]));
            Assert.IsType<ServerClientKick>(liar.First);
        });

        using var honest = Seek(request =>
        {
            var ship = request.MatchmakerPlayerData.Ships[0];
            ship.Buffs = [Points("Health", 20), Points("RicochetChance", 20)];
            ship.Equipment.EquipmentItems = [InSlot(0, Gun), InSlot(1, Missile)];
            AtOnce(request);
        });
        // Two humans leave 8 bots; a liar who had been kicked but kept in the queue would lower
        // the number.
        Assert.Equal(8, Assert.IsType<Host>(waiting.Verdict()).Match.CountBots);
    }

    [Fact]
    public void Every_ship_is_admitted_with_what_she_comes_with()
    {
        var ships = ShipSlotsEquipmentModule.GroupByShip(Definitions.Load(ContentFiles.Shipped).EquipmentSlotDefs);
        // Fits each ship with the default items of her slots and leaves out slots whose default is
        // empty. A rule of admission that is stricter than the shipped definitions therefore fails
        // here.
        Assert.All(ships, ship =>
        {
            var fitted = ship.Value.Where(slot => slot.DefaultItem.Length > 0).Select(
                slot => new EquipmentItem { SlotId = slot.Id, ItemData = new() { ItemId = slot.DefaultItem } });
            using var player = Seek(request => request.MatchmakerPlayerData.Ships =
                [new() { ShipItemId = ship.Key, Equipment = new() { EquipmentItems = [.. fitted] } }]);
            Assert.IsNotType<ServerClientKick>(player.First);
        });
    }

    [Fact]
    public void A_new_search_ends_the_players_old_one_and_too_many_are_refused()
    {
        var wish = MatchSeeker.Wish(_Servers);
        // One wish is used for all forty, so they count as searches of one player. A later search
        // ends the first, which hears of it in its verdict; which of them is refused at once for
        // being too many is left open.
        List<MatchSeeker> searches = [.. Enumerable.Range(0, 40).Select(_ => new MatchSeeker(_Servers, wish))];
        Assert.IsType<ServerClientKick>(searches[0].Verdict());
        Assert.Contains(searches, search => search.First is ServerClientKick);
        searches.ForEach(search => search.Dispose());
    }

    [Fact]
    public void Silence_and_endless_frames_keep_nobody_out()
    {
        using var silent = MatchSeeker.Dial(_Servers);
        using var endless = MatchSeeker.Dial(_Servers);
        // A message begins with its length in four bytes. This one promises the greatest possible
        // int and sends nothing more; receiving 0 bytes means that the server closed the
        // connection instead of waiting for the rest.
        endless.Send(BitConverter.GetBytes(int.MaxValue));
        Assert.Equal(0, endless.Receive(new byte[1]));

        using var player = Seek(AtOnce);
        Assert.IsType<Host>(player.Verdict());
    }

    [Fact]
    public void A_short_request_that_would_swell_beyond_any_message_is_refused()
    {
        string honest = Encoding.UTF8.GetString(MatchmakerSerializer.Serialize(MatchSeeker.Wish(_Servers)));
        // Ten thousand empty objects with their commas take only 29,999 bytes, but each becomes an
        // item with fields of its own once it is read. The replacement below relies on the default
        // wish having an empty list of equipment.
        string slots = string.Join(',', Enumerable.Repeat("{}", 10_000));
        byte[] body = Encoding.UTF8.GetBytes(honest.Replace("\"EquipmentItems\":[]", $"\"EquipmentItems\":[{slots}]"));
        var socket = MatchSeeker.Dial(_Servers);
        using var stream = new MatchmakerMessageStream(socket);
        // The length and the body are sent by hand, because the text was altered after it had been
        // serialized.
        socket.Send(BitConverter.GetBytes(body.Length));
        socket.Send(body);

        Assert.IsType<ServerClientKick>(stream.Read());
    }

    static void AtOnce(MatchmakerRequestImplementation request) => request.AllowImmediateSearch = true;

    static BuffData Points(string stat, int points) => new() { StatId = stat, BuffPoints = points };

    static EquipmentItem InSlot(int slot, string item) =>
        new() { SlotId = ItemSheet.SlotId(MatchSeeker.Ship, slot), ItemData = new() { ItemId = item } };

    /// <summary>
    /// A null change keeps the default wish, and wishes without maps can meet one another.
    /// </summary>
    MatchSeeker Seek(Action<MatchmakerRequestImplementation>? change, params string[] maps) =>
        new(_Servers, MatchSeeker.Wish(_Servers, change, maps));

    /// <summary>Makes timers that only fire when a test says so.</summary>
    sealed class HandTimers : TimeProvider
    {
        /// <summary>
        /// Only the newest callback is kept, and it stays here even after its timer is disposed. A
        /// test must therefore know which timer the server made last, and that it has made one.
        /// </summary>
        Action _Last = null!;

        public void RingLast() => _Last();

        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
        {
            _Last = () => callback(state);
            // The server gets a real timer that it can dispose of, but with endless times, so it
            // does not go off by itself.
            return base.CreateTimer(callback, state, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        }
    }
}
