/*
 * Checks what the backend keeps, refuses, logs and answers when a game talks to it. xUnit makes a
 * new instance for each case, so each has its own servers, caller and player, and
 * SharedLogicCommand acts on that player. Most tests execute commands locally, hand them over with
 * Sync or Send, and then compare the response code or log in again to see which state was kept.
 * Tests that depend on time restart the servers with a clock of their own. The second class runs
 * longer trials with careers, kills and garbage, and compares the package of definitions with its
 * source.
 */
using System.Collections.Concurrent;
using System.Text;
using System.Threading.Tasks;
using TamberLib;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.Simulated;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.State.SaveSystem;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;
using static TamberLib.Remote.Backend.ResponseCode;

namespace Quill.Tests;

public sealed class BackendServerTests : IDisposable
{
    /// <summary>
    /// Enough of both currencies for the purchases in these tests. It is put unquoted into the
    /// orders, as a JSON object and not as a text.
    /// </summary>
    const string Fortune =
        """{ "items": [{ "itemId": "currency_soft", "count": 900000000 }, { "itemId": "currency_hard", "count": 90000 }] }""";
    /// <summary>
    /// The code can be redeemed once in all, which the tests with a second caller rely on. The
    /// letter's data is the bare number 1, hence the "1" that they expect in an inbox.
    /// </summary>
    const string Orders = $$"""
        { "promoCodes": [{ "code": "RICH", "limit": 1, "function": "AddItems", "parameter": {{Fortune}} }],
          "mail": [{ "id": "all", "type": "Note", "data": 1 }] }
        """;

    /// <summary>What a player does before an honest command, and the backend's response to the batch of both.</summary>
    static readonly Dictionary<string, (ResponseCode Response, Action<TestPlayer, UsePromoResponse> Play)> _Tricks = new()
    {
        ["locked ship"] = (UNSUPPORTED_COMMANDS, (player, _) => Buy(
            Defs.ShopItemDefs.First(item => item.Id.StartsWith("pawn_ship") && item.IAPId == "" && !IsBuyable(player, item.Id)).Id)),
        ["daily pack that is not on show"] = (UNSUPPORTED_COMMANDS, (player, _) => Buy(
            Defs.RotatableShopSlotPoolDefs.Select(entry => entry.ShopItemId).First(id => IsBuyable(player, id)))),
        ["no receipt"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.IAPShopModule.PurchaseIAP("gold_1", "zeph.gold_1", null)),
        ["receipt of a cheaper pack"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.IAPShopModule.PurchaseIAP("gold_2", "zeph.gold_2", Receipt)),
        ["receipt"] = (OK, (_, _) =>
            SharedLogicCommand.IAPShopModule.PurchaseIAP("gold_1", "zeph.gold_1", Receipt)),
        ["receipt of a pack that is sold as another product"] = (OK, (_, _) =>
            SharedLogicCommand.IAPShopModule.PurchaseIAP("gold_2", "zeph.gold_1", Receipt)),
        ["web payment"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.UKassaModule.PurchaseIAP("gold_1", "zeph.gold_1", "1")),
        ["promo that was not granted"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.PromoModule.UsePromo("RICH", "AddDevItems", """{ "parameter": "all" }""")),
        ["promo once more"] = (UNSUPPORTED_COMMANDS, (_, grant) =>
            SharedLogicCommand.PromoModule.UsePromo(grant.PromoCode!, grant.Function!, grant.Parameter!)),
        ["forced challenge"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge("quest_0_3", silent: true)),
        ["the lesson's challenge"] = (OK, (_, _) =>
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge("quest_0_1", silent: true)),
        ["skip of a challenge that is not daily"] = (UNSUPPORTED_COMMANDS, (_, _) =>
        {
            // The skip is properly bought, so that the kind of challenge is the only thing left to
            // refuse.
            Buy(BattlePassModule.SkipChallengeItemId);
            SharedLogicCommand.BattlePassModule.SkipChallenge("quest_0_3");
        }),
        ["renewal that was not paid"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.BattlePassModule.RefreshDailyChallenges(force: true)),
        ["endless name"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.NicknameModule.SetUsername(new string('a', 100_000), userAction: false)),
        ["name of two lines"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            SharedLogicCommand.NicknameModule.SetUsername("Ada\nLovelace", userAction: true)),
        ["endless blanks around a name"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            Assert.True(SharedLogicCommand.NicknameModule.SetUsername("Ada".PadLeft(100_000), userAction: true))),
        ["flood of claims"] = (UNSUPPORTED_COMMANDS, (_, _) =>
            Enumerable.Repeat("none", 101).ToList().ForEach(SharedLogicCommand.HolidayLeaderboardsModule.TryClaimReward)),
        ["yesterday"] = (UNSUPPORTED_COMMANDS, (player, _) => player.Now -= TimeSpan.FromDays(1)),
        ["state changed by hand"] = (HASH_CHECK_FAILED, (player, _) => player.Get<ZephPlayerInfoModule>().IncrementPlayersBattles()),
        ["gap between the commands"] = (LOST_COMMANDS, (player, _) => player.Logic.CommandSerialNumber++),
    };

    readonly TestServers _Servers = new("--only", "web");
    readonly BackendCaller _Caller;
    readonly TestPlayer _Player;

    /// <summary>
    /// The player starts at the real time because the servers use it too unless a test replaces
    /// their clock; a batch from a day earlier is refused, as one of the tricks shows.
    /// </summary>
    public BackendServerTests()
    {
        _Servers.Order(Orders);
        _Caller = new BackendCaller(_Servers.Address);
        _Player = _Caller.Play(DateTime.UtcNow);
    }

    /// <summary>
    /// Hands out just the names, which xUnit can show and run one by one; the test looks up the
    /// actions by name.
    /// </summary>
    public static TheoryData<string> Tricks => [.. _Tricks.Keys];

    static Definitions Defs => TestPlayer.ShippedDefinitions;

    /// <summary>
    /// The payload names the product that was paid for. So the receipt passes for any pack that is
    /// claimed as "zeph.gold_1", and fails for one claimed as "zeph.gold_2".
    /// </summary>
    static VantorPurchaseReceipt Receipt => new() { Store = VantorPurchaseReceipt.FAKE, TransactionID = "1", Payload = "zeph.gold_1" };

    /// <summary>
    /// The player goes first and puts the thread's former container back, so nothing reaches its
    /// command processor once the servers are gone.
    /// </summary>
    public void Dispose()
    {
        _Player.Dispose();
        _Servers.Dispose();
    }

    /// <summary>
    /// Each case plays one trick and one honest renaming in a single batch. The serial number at
    /// the next login tells whether the backend kept both or neither.
    /// </summary>
    [Theory, MemberData(nameof(Tricks))]
    public void A_batch_is_kept_whole_or_not_at_all(string trick)
    {
        var (expected, play) = _Tricks[trick];
        // This start is synced by itself and must succeed. It gives the player money for tricks
        // that buy, a grant that is already used up for the one that repeats it, and running
        // challenges for those that complete or skip one.
        var grant = Redeem(_Caller);
        SharedLogicCommand.PromoModule.UsePromo(grant.PromoCode!, grant.Function!, grant.Parameter!);
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        Assert.Equal(OK, Sync());
        int before = _Player.Logic.CommandSerialNumber;

        // No sync may come between the trick and the renaming, or they would travel in different
        // batches and the test would prove nothing.
        play(_Player, grant);
        SharedLogicCommand.NicknameModule.SetUsername("Marlinspike", userAction: true);

        Assert.Equal(expected, Sync());
        // Each trick that is accepted is one command, and the renaming is another. From 2, an
        // accepted batch leads to 4, while a refused one leaves 2, although the renaming alone
        // would have been allowed.
        Assert.Equal(expected == OK ? before + 2 : before, _Caller.LogIn().CommandSerialNumber);
    }

    /// <summary>
    /// The batch with this receipt is refused, yet the profile that the next login brings must
    /// count the receipt as delivered. Otherwise the game would send the same purchase at each
    /// start and be refused each time.
    /// </summary>
    [Fact]
    public void What_was_refused_after_the_store_has_delivered_it_does_not_come_again_at_each_start()
    {
        var receipt = new VantorPurchaseReceipt { Store = VantorPurchaseReceipt.IOS, TransactionID = "7", Payload = "zeph.gold_1" };
        SharedLogicCommand.IAPShopModule.PurchaseIAP("gold_1", "zeph.gold_1", receipt);
        Assert.Equal(UNSUPPORTED_COMMANDS, Sync());

        // Built from the backend's answer and not from the local player, whose own state had the
        // purchase anyway.
        var nextStart = new SharedLogicCore(_Caller.LogIn(), Defs);
        Assert.True(nextStart.GetModule<IAPShopModule>().HasDelivered(receipt));
    }

    [Fact]
    public void A_purchased_refresh_works_once_and_in_a_later_batch_too()
    {
        var grant = Redeem(_Caller);
        SharedLogicCommand.PromoModule.UsePromo(grant.PromoCode!, grant.Function!, grant.Parameter!);
        Assert.Equal(PurchaseResult.Success, SharedLogicCommand.ShopModule.PurchaseItem(BattlePassModule.RefreshItemId));
        Assert.Equal(OK, Sync());

        // The item was bought in the batch before, so the backend has to remember it between
        // batches. The second refresh has no purchase behind it, and only that one is refused.
        SharedLogicCommand.BattlePassModule.RefreshDailyChallenges(force: true);
        Assert.Equal(OK, Sync());
        SharedLogicCommand.BattlePassModule.RefreshDailyChallenges(force: true);
        Assert.Equal(UNSUPPORTED_COMMANDS, Sync());
    }

    [Theory]
    [InlineData(true, OK)]
    [InlineData(false, UNSUPPORTED_COMMANDS)]
    public void A_merge_has_to_be_paid_first(bool isPaid, ResponseCode expected)
    {
        // Two units of one kind are needed: the first is raised to its limit, the second is given
        // up for the merge.
        const string Unit = "pawn_helicopter_dranet_1";
        var grant = Redeem(_Caller);
        SharedLogicCommand.PromoModule.UsePromo(grant.PromoCode!, grant.Function!, grant.Parameter!);
        foreach (string pack in new[] { "alloy_4", Unit, Unit }.Concat(isPaid ? ["merge_1"] : []))
            Assert.Equal(PurchaseResult.Success, SharedLogicCommand.ShopModule.PurchaseItem(pack));
        var units = _Player.Get<InventoryModule>().GetTemplateAllInstanceIds(Unit);
        // Any result but MaxUpgrades repeats the call. What has been bought before must therefore
        // suffice for all levels, or the loop does not end.
        while (Upgrade(units[0]) != UpgradeResult.MaxUpgrades) { }

        // The game itself lets the merge succeed in both cases, so the missing payment shows only
        // in the backend's answer.
        Assert.Equal(MergeResult.Success, SharedLogicCommand.ItemMergeModule.MergeItems(units[0], units[1]).Result);
        Assert.Equal(expected, Sync());

        // Asks for the possible level before each call, because the last upgrade has changed it.
        UpgradeResult Upgrade(string unit)
        {
            const string Level = ItemMergeModule.LevelStatId;
            return SharedLogicCommand.UpgradeItemModule.Upgrade(
                unit, Level, _Player.Get<UpgradeItemModule>().GetPossibleUpgradeId(unit, Level));
        }
    }

    [Fact]
    public void The_log_says_who_plays_on_after_a_restart_and_who_is_banned_and_cannot_be_flooded()
    {
        // After the restart the server has not met this session yet, so the first call logs that
        // the player plays on and the second logs nothing.
        _Servers.Restart(setup => setup);
        string player = $"(player {_Caller.ShortId}, {_Caller.PlayerId})";
        Assert.Contains($"{player} plays on from 127.0.0.1.", Assert.Single(LinesOf(() => _Caller.Call(Inbox()))));
        Assert.Empty(LinesOf(() => _Caller.Call(Inbox())));
        _Servers.Order($$"""{ "bans": [{ "player": {{_Caller.ShortId}} }] }""");
        Assert.Contains("is banned", Assert.Single(LinesOf(() => _Caller.Call(Inbox()))));
        // Empty orders lift the ban, so that the logins below are answered. Fifty of them have to
        // leave at least one line and at most ten.
        _Servers.Order("{}");
        Assert.InRange(LinesOf(() => Enumerable.Range(0, 50).ToList().ForEach(_ => _Caller.LogIn())).Count, 1, 10);

        // Keeps only lines with this player's number, since the log also takes in what other
        // threads write.
        List<string> LinesOf(Action act) => [.. Logged(act).Where(line => line.Contains($"{_Caller.ShortId}"))];
    }

    [Fact]
    public void The_log_says_which_player_has_which_name()
    {
        var lines = Logged(() =>
        {
            // The renaming is logged with the batch that contains it, and the login after it
            // already uses the new name. Without that login the second expected line would be
            // missing.
            SharedLogicCommand.NicknameModule.SetUsername("Marlinspike", userAction: true);
            Assert.Equal(OK, Sync());
            _Caller.LogIn();
        });
        Assert.Contains(lines, line => line.EndsWith($" (player {_Caller.ShortId}) is now called Marlinspike."));
        Assert.Contains($"Marlinspike (player {_Caller.ShortId}, {_Caller.PlayerId}) has logged in from 127.0.0.1.", lines);
    }

    [Fact]
    public void A_new_name_that_had_no_line_left_is_logged_as_soon_as_there_is_one()
    {
        // A clock of the test's own lets it pass a minute at once, which is how long a player's
        // used-up share of log lines has to be waited for here.
        var clock = new Clock(DateTimeOffset.UtcNow) { UsesSystemDate = true };
        _Servers.Restart(setup => setup with { Time = clock });
        // Ten logins use up the lines that this player may cause for now, so neither of the two
        // renamings below is logged.
        for (int login = 0; login < 10; login++)
            _Caller.LogIn();
        Assert.DoesNotContain(Logged(() =>
        {
            SharedLogicCommand.NicknameModule.SetUsername("Marlinspike", userAction: true);
            Assert.Equal(OK, Sync());
            SharedLogicCommand.NicknameModule.SetUsername("Bowsprit", userAction: true);
            Assert.Equal(OK, Sync());
        }), IsRenaming);

        // After a minute any request of the player brings the line that is owed, and only for the
        // latest name: Marlinspike is skipped. A minute later nothing may follow, because the name
        // has been told.
        clock.Advance(TimeSpan.SecondsPerMinute);
        Assert.EndsWith("is now called Bowsprit.", Assert.Single(Logged(() => _Caller.Call(Inbox())), IsRenaming));
        clock.Advance(TimeSpan.SecondsPerMinute);
        Assert.DoesNotContain(Logged(() => _Caller.Call(Inbox())), IsRenaming);

        bool IsRenaming(string line) => line.Contains($"(player {_Caller.ShortId}) is now called");
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_ban_by_either_id_counts_at_all_servers_at_once(bool byNumber)
    {
        // The ticket is valid before the ban, so its refusal afterwards can only come from the
        // order, which has to work without a restart.
        string ticket = _Servers.Tickets.Issue(_Caller.PlayerId);
        Assert.Equal(_Caller.PlayerId, _Servers.Tickets.OwnerOf(ticket));

        // The short number is written as a JSON number and the long id as a quoted text; both have
        // to find the same player.
        _Servers.Order($$"""{ "bans": [{ "player": {{(byNumber ? $"{_Caller.ShortId}" : $"\"{_Caller.PlayerId}\"")}} }] }""");
        Assert.Null(_Servers.Tickets.OwnerOf(ticket));
        Assert.Equal(BANNED, _Caller.Call(Inbox()).Header.ResponseCode);
    }

    /// <summary>
    /// Definitions that are older or newer by one are both accepted, and the answer then carries
    /// the backend's own. A difference in the rules is refused, and no definitions are sent if
    /// those agree.
    /// </summary>
    [Theory]
    [InlineData(0, 0, OK)]
    [InlineData(0, -1, OK)]
    [InlineData(0, 1, OK)]
    [InlineData(1, 0, WRONG_CLIENT_VERSION)]
    public void A_game_of_other_rules_is_refused_and_one_of_other_definitions_gets_the_backends(
        int rules, int definitions, ResponseCode expected)
    {
        // Stamped fills in the versions that fit, so they are shifted after it and the request is
        // sent as it then stands.
        var request = _Caller.Stamped(Inbox());
        request.SharedLogicVersion += rules;
        request.DefsVersion += definitions;

        var answer = _Caller.Repeat(request).Header;

        Assert.Equal((expected, definitions != 0), (answer.ResponseCode, answer.DefsData is not null));
    }

    [Fact]
    public void The_log_mentions_once_that_a_household_has_another_version()
    {
        // The same request is turned away three times, but it may cost the log one line only.
        var request = _Caller.Stamped(Inbox());
        request.SharedLogicVersion++;
        var lines = Logged(() =>
        {
            for (int attempt = 0; attempt < 3; attempt++)
                _Caller.Repeat(request);
        });
        Assert.Single(lines, line => line.Contains("at 127.0.0.1 has been turned away: their game has another version"));
    }

    [Theory]
    [InlineData(1, OK)]
    [InlineData(-1, SERVER_MAINTENANCE)]
    public void Games_hear_when_the_maintenance_begins_and_are_refused_from_then_on(int inHours, ResponseCode expected)
    {
        // An hour ahead the call succeeds and an hour back it is refused. The answer names the
        // begin in both cases.
        var begin = DateTime.UtcNow.AddHours(inHours);
        _Servers.Order($$"""{ "maintenanceFrom": "{{begin:O}}" }""");

        var answer = _Caller.Call(Inbox()).Header;

        // The ticks can be compared exactly because the "O" format writes all seven decimals of
        // the second.
        Assert.Equal((expected, begin.Ticks), (answer.ResponseCode, answer.MaintenanceTimestamp));
    }

    [Fact]
    public void The_log_says_at_the_start_and_at_the_first_refusal_that_a_maintenance_has_not_been_ended()
    {
        // The two notes are counted apart: one during the restart, and one for the three refused
        // calls after it.
        _Servers.Order("""{ "maintenanceFrom": "2026-01-01T00:00:00Z" }""");
        Assert.Single(Logged(() => _Servers.Restart(setup => setup)), IsNote);
        Assert.Single(Logged(() =>
        {
            for (int attempt = 0; attempt < 3; attempt++)
                _Caller.Call(Inbox());
        }), IsNote);

        // The line has to name both the setting and the file to remove it from, so that the reader
        // knows what to do.
        bool IsNote(string line) => line.Contains($"remove \"maintenanceFrom\" from {_Servers.Set.Setup.Data.PathOf("backend.json")}");
    }

    [Fact]
    public void The_log_names_once_whoever_is_banned_or_written_to_but_does_not_exist()
    {
        // The caller appears once by number and once by id and must not be reported in either
        // form. Number 7 and the empty id belong to nobody.
        _Servers.Order($$"""
            { "bans": [{ "player": 7 }, { "player": {{_Caller.ShortId}} }, { "player": "{{_Caller.PlayerId}}" }],
              "mail": [{ "id": "lost", "to": "{{Guid.Empty}}", "type": "LocalizedMessage", "data": {} }] }
            """);
        var lines = Logged(() =>
        {
            for (int attempt = 0; attempt < 3; attempt++)
                _Caller.Call(Inbox());
        });
        // The order is compared too: the letter's addressee is reported before the banned number,
        // although the bans come first in the text. Three calls still give two lines in all.
        Assert.Equal([$"backend.json: there is no player {Guid.Empty}.", "backend.json: there is no player 7."],
            lines.Where(line => line.Contains("there is no player")));
    }

    [Fact]
    public void A_batch_that_comes_again_is_applied_once_and_a_reset_may_stand_in_its_middle()
    {
        // The batch goes out through Send and not Sync, so the command processor does not learn
        // that it was kept and the same commands can be sent again.
        SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        var batch = SharedLogicCommand.CommandProcessor.RAMBuffer;
        Assert.Equal(OK, Send(batch));
        Assert.Equal(OK, Send(batch));

        SharedLogicCommand.ClearPlayerStatesModule.ClearPlayerStates();
        // The restart brings a new command processor with its own buffer. The claim after the
        // reset lies there and has to be appended to the earlier batch by hand.
        _Player.Restart();
        SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        batch.commandsList.AddRange(SharedLogicCommand.CommandProcessor.RAMBuffer.commandsList);

        Assert.Equal(OK, Send(batch));
        // Claim, reset and claim make 3. The first claim was sent three times and counts once.
        Assert.Equal(3, _Caller.LogIn().CommandSerialNumber);
    }

    [Fact]
    public void Knowing_a_players_id_or_session_gives_no_access_to_their_account()
    {
        SharedLogicCommand.NicknameModule.SetUsername("Marlinspike", userAction: true);
        Sync();
        // Copies both ids but not what the real caller got at its login, so its call is refused.
        // Its own login then leads to another account.
        var thief = new BackendCaller(_Servers.Address) { PlayerId = _Caller.PlayerId, SessionId = _Caller.SessionId };
        Assert.Equal(WRONG_SESSION, thief.Call(Inbox()).Header.ResponseCode);

        Assert.NotEqual(_Caller.PlayerId, new Guid(thief.LogIn().UserId!));
        // A caller may store profiles of bots but not one under the id of a real player. A bot's
        // profile, once stored, is also closed to other callers: the real player is refused for
        // the same one.
        var forged = new ProfileDTO { PlayerId = _Caller.PlayerId, IsBot = true };
        var bot = new ProfileDTO { PlayerId = Guid.NewGuid(), IsBot = true };
        Assert.Equal(WRONG_REQUEST_DATA, thief.Call(Profiles(ProfileCalls.Put, new[] { forged })).Header.ResponseCode);
        Assert.Equal(OK, thief.Call(Profiles(ProfileCalls.Put, new[] { bot })).Header.ResponseCode);
        Assert.Equal(WRONG_REQUEST_DATA, _Caller.Call(Profiles(ProfileCalls.Put, new[] { bot })).Header.ResponseCode);

        byte[] ids = [.. _Caller.PlayerId.ToByteArray(), .. bot.PlayerId.ToByteArray(), .. Guid.NewGuid().ToByteArray()];
        // Asks for three ids of 16 bytes twice over, so 96 bytes. Only two profiles come back,
        // because repeated ids are answered once and the unknown one is left out.
        ids = [.. ids, .. ids];
        var seen = Serializer.Deserialize<ProfileDTO[]>(thief.Call(Profiles(ProfileCalls.Get, ids)).Data!);
        Assert.Equal([("Marlinspike", false), (null, true)], seen.Select(profile => (profile.Nick, profile.IsBot)));
    }

    [Fact]
    public void A_code_or_letter_whose_answer_was_lost_comes_again_but_to_no_other_request()
    {
        // Each request is stamped once and sent twice, as a game does that got no answer. Both
        // attempts must bring the same result. The code is typed in small letters here and still
        // matches.
        var promo = _Caller.Stamped(new Request { UsePromo = new UsePromo { Promo = "rich" } });
        var inbox = _Caller.Stamped(Inbox());
        for (int attempt = 0; attempt < 2; attempt++)
        {
            Assert.Equal(PromoCodeResponseCode.ACTIVATED,
                Serializer.Deserialize<UsePromoResponse>(_Caller.Repeat(promo).Data!).PromoResponseCode);
            Assert.Equal(["1"], Letters(_Caller.Repeat(inbox).Data));
        }

        var second = new BackendCaller(_Servers.Address);
        second.LogIn();
        // New requests are treated differently: the first player has used the code, and the second
        // meets its limit of 1. The letter, which goes to everyone, is gone for the first and
        // still waits for the second.
        Assert.Equal(PromoCodeResponseCode.ALREADY, Redeem(_Caller).PromoResponseCode);
        Assert.Equal(PromoCodeResponseCode.LIMIT_MAX, Redeem(second).PromoResponseCode);
        Assert.Empty(Letters(_Caller.Call(Inbox()).Data));
        Assert.Equal(["1"], Letters(second.Call(Inbox()).Data));
    }

    [Fact]
    public void A_letter_to_one_player_reaches_nobody_else()
    {
        var second = new BackendCaller(_Servers.Address);
        second.LogIn();
        // New orders replace the former ones, so the letter to all is no longer among them and the
        // second player finds just this one.
        _Servers.Order($$"""{ "mail": [{ "id": "second", "to": {{second.ShortId}}, "type": "Note", "data": 2 }] }""");

        Assert.Empty(Letters(_Caller.Call(Inbox()).Data));
        Assert.Equal(["2"], Letters(second.Call(Inbox()).Data));
    }

    [Fact]
    public void The_next_newcomer_after_a_restored_backup_gets_no_number_that_was_given_before()
    {
        // Fresh servers stand in for a backup from before the player's first login. If numbers
        // were counted up from a fixed start, the first newcomer at both would get the same one.
        using var asTheBackupWas = new TestServers("--only", "web");
        var newcomer = new BackendCaller(asTheBackupWas.Address);
        newcomer.LogIn();
        Assert.NotEqual(_Caller.ShortId, newcomer.ShortId);
    }

    [Fact]
    public void A_clock_that_is_put_back_or_forward_costs_nobody_what_they_have_not_sent_yet()
    {
        // The clock reads a delegate on each request, so the test can move the time without
        // another restart.
        var calendar = new Calendar { Now = () => _Player.Now };
        _Servers.Restart(setup => setup with { Time = calendar });
        _Caller.LogIn();
        // Each turn puts one command before the correction and one after it into the same batch.
        // With -1, their times could be 12:00 and then 11:00, and the backend has to accept that
        // since it gave out both times itself.
        foreach (int hours in new[] { -1, -24, 48, 1 })
        {
            SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
            // Kept in a local because the server's clock has to move first. The game takes over
            // the new time only after the SyncTime call, as if it had learnt it there.
            var corrected = _Player.Now.AddHours(hours);
            calendar.Now = () => corrected;
            _Caller.Call(new Request { SyncTime = new SyncTime() });
            _Player.Now = corrected;
            SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
            Assert.Equal(OK, Sync());
        }
    }

    [Fact]
    public void A_game_that_is_never_closed_gets_a_new_ticket_each_day()
    {
        var calendar = new Calendar { Now = () => _Player.Now };
        _Servers.Restart(setup => setup with { Time = calendar });
        _Caller.LogIn();
        for (int day = 0; day < 2; day++)
        {
            // On the same day the answer has no ticket. A day later it brings one, which must
            // belong to this player. The second turn shows that this goes on day after day.
            Assert.Null(TicketAtSync());
            _Player.Now += TimeSpan.FromDays(1);
            Assert.Equal(_Caller.PlayerId, _Servers.Tickets.OwnerOf(TicketAtSync()));
        }

        // Null if the answer's header has no token.
        string? TicketAtSync() =>
            _Caller.Call(new Request { SyncTime = new SyncTime() }).Header.Token is { } token ? Encoding.UTF8.GetString(token) : null;
    }

    [Fact]
    public void A_batch_with_a_later_time_than_the_backend_has_given_waits_until_that_time()
    {
        var calendar = new Calendar { Now = () => _Player.Now };
        _Servers.Restart(setup => setup with { Time = calendar });
        // The command is stamped three hours ahead, while the server's clock below is set back to
        // the time before.
        _Player.Now += TimeSpan.FromHours(3);
        SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        // Read anew at each request: three hours behind the player until the caller has had to
        // repeat a request, and level with them afterwards. So the first attempt has to be put
        // off, and the second must succeed without the batch being lost.
        calendar.Now = () => _Player.Now.AddHours(_Caller.RepeatedRequests == 0 ? -3 : 0);
        Assert.Equal(OK, Sync());
        Assert.Equal(1, _Caller.RepeatedRequests);
    }

    [Theory]
    [InlineData(SaveFault.DiskFull, OK)]
    [InlineData(SaveFault.Damaged, SERVER_EXCEPTION)]
    public void A_game_is_told_to_wait_while_the_disk_is_full_but_not_for_a_permanent_fault(SaveFault fault, ResponseCode expected)
    {
        bool hasFailed = false;
        var calendar = new Calendar { Now = () => _Player.Now };
        _Servers.Restart(setup => setup with { Time = calendar });
        // The message sets hasFailed while it is being built, so the first reading of the time
        // throws and later ones work. If the caller repeats its request after a full disk, it gets
        // OK; damage is reported at once as a server exception. The servers start with a working
        // clock, so that the fault meets the call and not the start.
        calendar.Now = () => hasFailed ? _Player.Now : throw new SaveException(fault, $"failed {hasFailed = true}");
        Assert.Equal(expected, _Caller.Call(Inbox()).Header.ResponseCode);
    }

    [Fact]
    public void A_letters_gift_comes_again_in_the_next_session_until_it_is_taken()
    {
        _Servers.Order("""
            { "mail": [{ "id": "gift", "type": "LocalizedMessage", "data": { "customRewards": [{ "id": "currency_hard", "amount": 20 }] } }] }
            """);
        Assert.Single(Letters(_Caller.Call(Inbox()).Data));
        // Within one session the letter is handed out once. The login below begins a new session,
        // in which it has to come again because the gift has not been taken.
        Assert.Empty(Letters(_Caller.Call(Inbox()).Data));

        _Caller.LogIn();
        // The inbox gives bare text here, so the letter is wrapped once more for the game's own
        // reader, which yields the code, function and parameter of the gift.
        var letter = new ServerMessage { Data = Encoding.UTF8.GetBytes(Letters(_Caller.Call(Inbox()).Data).Single()) };
        var (code, function, parameter) = LocalizedMessageHelper.FromServerMessage(letter)!.Gift!;
        SharedLogicCommand.PromoModule.UsePromo(code, function, parameter);
        Assert.Equal(OK, Sync());

        // Taking the gift has ended the letter for good: it is missing from the next session, and
        // a second use of the same gift is refused.
        _Caller.LogIn();
        Assert.Empty(Letters(_Caller.Call(Inbox()).Data));
        SharedLogicCommand.PromoModule.UsePromo(code, function, parameter);
        Assert.Equal(UNSUPPORTED_COMMANDS, Sync());
    }

    [Theory, InlineData(-1, 0), InlineData(1, 1)]
    public void A_letter_with_holiday_tokens_waits_for_a_holiday(int hoursIntoIt, int letters)
    {
        // The first holiday in the table that starts after the player's time. An hour before its
        // start the inbox is empty, and an hour after it the letter is there.
        long begin = Defs.HolidayEventDefs.Find(def => def.StartTimeTicks > _Player.Now.Ticks)!.StartTimeTicks;
        var calendar = new Calendar { Now = () => new DateTime(begin, DateTimeKind.Utc).AddHours(hoursIntoIt) };
        _Servers.Restart(setup => setup with { Time = calendar });
        _Servers.Order("""
            { "mail": [{ "id": "gift", "type": "LocalizedMessage", "data": { "customRewards": [{ "id": "currency_holiday", "amount": 9 }] } }] }
            """);
        Assert.Equal(letters, Letters(_Caller.Call(Inbox()).Data).Count());
    }

    [Fact]
    public void A_code_for_a_pack_that_its_player_cant_pay_for_yet_may_be_typed_again()
    {
        const string Ship = "pawn_ship_carrier_empyrant";
        // The code without a limit grants a pack that the player has to pay for, and the other
        // code brings the money.
        _Servers.Order($$"""
            { "promoCodes": [{ "code": "RICH", "function": "AddIapShopItem", "parameter": { "shopPackId": "{{Ship}}" } },
                             { "code": "GOLD", "function": "AddItems", "parameter": {{Fortune}} }] }
            """);
        // The code counts as activated and the command is accepted, but the ship does not come for
        // lack of money. So the backend must not yet treat the code as used.
        Use("RICH");
        Assert.False(Owns());

        Use("GOLD");
        Use("RICH");
        Assert.True(Owns());
        // Now that the ship has been delivered, the code is spent.
        Assert.Equal(PromoCodeResponseCode.ALREADY, Redeem(_Caller).PromoResponseCode);

        bool Owns() => _Player.Get<InventoryModule>().GetTemplateAllInstanceIds(Ship).Count > 0;

        // Covers the whole way of a code: redeeming it, using the grant in the game and syncing.
        // It expects success each time, even when the pack could not be paid for.
        void Use(string code)
        {
            var grant = Redeem(_Caller, code);
            Assert.Equal(PromoCodeResponseCode.ACTIVATED, grant.PromoResponseCode);
            SharedLogicCommand.PromoModule.UsePromo(grant.PromoCode!, grant.Function!, grant.Parameter!);
            Assert.Equal(OK, Sync());
        }
    }

    [Theory]
    [InlineData("curency_hard")]
    [InlineData("camo_ember_line")]
    public void Orders_with_a_misspelt_gift_or_two_of_an_item_that_does_not_stack_wait_until_they_are_corrected(string wrongItem)
    {
        const string Gifts = """
            { "promoCodes": [{ "code": "RICH", "function": "AddItems", "parameter": { "items": [{ "itemId": "currency_hard", "count": 2 }] } }],
              "mail": [{ "id": "gift", "type": "LocalizedMessage", "data": { "customRewards": [{ "id": "currency_hard", "amount": 2 }] } }] }
            """;
        // One replacement spoils the code and the letter together. The first case is an unknown
        // item, the second a known one of which nobody can hold two.
        _Servers.Order(Gifts.Replace("currency_hard", wrongItem));
        Assert.Equal(PromoCodeResponseCode.NO_PROMO, Redeem(_Caller).PromoResponseCode);
        Assert.Empty(Letters(_Caller.Call(Inbox()).Data));

        // The player's failed attempt must have left no trace: the same code and the same letter
        // id work as soon as the orders are right.
        _Servers.Order(Gifts);
        Assert.Equal(PromoCodeResponseCode.ACTIVATED, Redeem(_Caller).PromoResponseCode);
        Assert.Single(Letters(_Caller.Call(Inbox()).Data));
    }

    [Fact]
    public void A_letter_may_have_comments_and_trailing_commas_and_waits_for_its_date()
    {
        // The comment ends with its line, so the line break after it is part of the test.
        const string Mail = """
            { "mail": [{ "id": "gift", "type": "LocalizedMessage", "data": { // For the new year.
              "deliveryDate": "2090-01-01T00:00:00Z", "customRewards": [{ "id": "currency_hard", "amount": 2 },], } }] }
            """;
        _Servers.Order(Mail);
        Assert.Empty(Letters(_Caller.Call(Inbox()).Data));

        // Only the year changes. The letter was held back and not marked as delivered, so it can
        // still arrive under the same id.
        _Servers.Order(Mail.Replace("2090", "2020"));
        Assert.Contains("currency_hard", Assert.Single(Letters(_Caller.Call(Inbox()).Data)));
    }

    [Theory]
    [InlineData("AddIapShopItem", """{ "shopPackId": "gold_99" }""", """{ "shopPackId": "gold_1" }""")]
    [InlineData("AddModerator", """{ "days": 30 }""", """{ "daysCount": 30 }""")]
    [InlineData("AddDevItems", "{}", """{ "parameter": "all" }""")]
    public void A_code_that_would_give_nothing_is_used_up_by_nobody(string function, string wrong, string right)
    {
        // The parameter is inserted as JSON. The wrong one has to make the code unknown, and not
        // just useless, so that the player can still redeem it after the correction.
        string Code(string parameter) => $$"""
            { "promoCodes": [{ "code": "RICH", "function": "{{function}}", "parameter": {{parameter}} }] }
            """;
        _Servers.Order(Code(wrong));
        Assert.Equal(PromoCodeResponseCode.NO_PROMO, Redeem(_Caller).PromoResponseCode);
        _Servers.Order(Code(right));
        Assert.Equal(PromoCodeResponseCode.ACTIVATED, Redeem(_Caller).PromoResponseCode);
    }

    [Fact]
    public async Task A_player_who_sends_much_at_once_keeps_nobody_else_waiting()
    {
        // Makes the backend stop in the middle of one request for as long as the test wants.
        var clock = new StickingClock();
        _Servers.Restart(setup => setup with { Time = clock });
        var other = new BackendCaller(_Servers.Address);
        other.LogIn();
        SharedLogicCommand.DailyRewardModule.TryClaimDailyReward();
        byte[] batch = Serializer.Serialize(SharedLogicCommand.CommandProcessor.RAMBuffer);
        var header = _Caller.Stamped(new Request { ProcessCommandsBatchRequest = new() { CommandCount = 1 } });

        // Set only after the other player has logged in, or that login would be the one to get
        // stuck.
        clock.SticksOnce = true;
        // ToList starts all 150 requests at once; without it the query would be lazy and post
        // nothing yet.
        var flood = Enumerable.Range(0, 150).Select(_ => _Caller.Post(header, batch)).ToList();
        clock.IsStuck.Wait(TestContext.Current.CancellationToken);
        // Sent while the first request is still held up. An answer within 30 seconds shows that
        // the flood has not taken what other players need.
        using var answer =
            await other.Post(other.Stamped(Inbox())).WaitAsync(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken);
        // Shows that the flood was really pending while the other player got an answer. The clock
        // must be released before the wait for it, or that would not end.
        Assert.DoesNotContain(flood, request => request.IsCompleted);
        clock.GoesOn.Set();
        await Task.WhenAll(flood);
    }

    [Fact]
    public void Guessing_codes_is_slowed_down()
    {
        // Stops at the first request that the caller had to repeat. If none of 200 guesses is
        // slowed down, the check below fails.
        for (int guess = 0; guess < 200 && _Caller.RepeatedRequests == 0; guess++)
            _Caller.Call(new Request { UsePromo = new UsePromo { Promo = $"GUESS{guess}" } });

        Assert.NotEqual(0, _Caller.RepeatedRequests);
    }

    [Fact]
    public async Task Many_accounts_of_one_address_guess_no_faster_than_its_household_mistypes()
    {
        int answered = 0;
        // Eight accounts with 20 guesses each make 160 attempts, of which only 100 to 110 may be
        // answered: the limit belongs to the address and not to the account.
        foreach (var guesser in Enumerable.Range(0, 8).Select(_ => new BackendCaller(_Servers.Address)))
        {
            guesser.LogIn();
            for (int guess = 0; guess < 20; guess++)
            {
                var header = guesser.Stamped(new Request { UsePromo = new UsePromo { Promo = $"GUESS{guess}" } });
                // Posted directly, so that a refusal counts as one and is not hidden by a later
                // attempt.
                using var answer = await guesser.Post(header);
                answered += answer.IsSuccessStatusCode ? 1 : 0;
            }
        }

        Assert.InRange(answered, 100, 110);
    }

    [Fact]
    public void A_holidays_points_give_a_place_and_game_and_backend_agree_on_its_claim()
    {
        // Ends more than a year from now, so that the day before its end, at which the test plays,
        // lies ahead of the real time. Servers and player are both set to that moment.
        var holiday = Defs.HolidayEventDefs.First(def => def.EndTimeTicks > DateTime.UtcNow.AddYears(1).Ticks);
        var during = new DateTime(holiday.EndTimeTicks, DateTimeKind.Utc).AddDays(-1);
        _Servers.Restart(setup => setup with { Time = new Clock(during) });
        _Player.Now = during;
        // The feature has to visit the container before the controller is made from it.
        LeaderboardsController.FeatureFor(_Servers.Address).Visit(_Player.Logic.Container);
        var board = new LeaderboardsController(_Player.Logic.Container);
        Assert.Null(board.SendRetrieveRequest(holiday.Id, _Caller.PlayerId, 0)?.UserEntry);

        SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();
        // Read before AddProgress, so that the board's entry can be compared with what the player
        // had to give.
        int points = SharedLogicCommand.HolidayEventModule.GetFreePoints();
        SharedLogicCommand.HolidayEventModule.AddProgress(_Caller.PlayerId);
        Assert.Equal(OK, Sync());
        // The game has to reach the same verdict on the claim as the backend, or the state hashes
        // would differ and the sync below would fail.
        SharedLogicCommand.HolidayLeaderboardsModule.TryClaimReward(holiday.Id);

        Assert.Equal(OK, Sync());
        Assert.True(_Player.Get<HolidayLeaderboardsModule>().State.EventStates.Single().LeaderboardRewardClaimed);
        var top = Assert.Single(board.SendRetrieveRequest(holiday.Id, Guid.Empty, limit: 5)!.TopEntries!);
        Assert.Equal((1, _Caller.PlayerId, points), (top.Place, top.UserId, top.Points));
    }

    /// <summary>Holds up the next caller that asks for the time, as a very long batch would.</summary>
    sealed class StickingClock : TimeProvider
    {
        /// <summary>
        /// An int, because the exchange in GetUtcNow swaps the flag atomically: of several threads
        /// that ask at once, exactly one sees 1 and waits.
        /// </summary>
        int _Sticks;

        public bool SticksOnce { set => _Sticks = value ? 1 : 0; }
        public ManualResetEventSlim IsStuck { get; } = new();
        public ManualResetEventSlim GoesOn { get; } = new();

        public override DateTimeOffset GetUtcNow()
        {
            if (Interlocked.Exchange(ref _Sticks, 0) == 1)
            {
                // The signal comes before the wait, so the test knows that a request is held up
                // before it goes on.
                IsStuck.Set();
                GoesOn.Wait();
            }
            return base.GetUtcNow();
        }
    }

    /// <summary>What all threads have written into the log meanwhile.</summary>
    internal static IReadOnlyCollection<string> Logged(Action act)
    {
        // The log is shared by the process and written by the servers' threads, so the queue must
        // stand concurrent writers and may hold lines of other tests. Callers filter for their
        // own.
        ConcurrentQueue<string> lines = [];
        void Keep(LogEntry entry) => lines.Enqueue(entry.Message);
        Log.Written += Keep;
        act();
        Log.Written -= Keep;
        return lines;
    }

    static Request Inbox() => new() { GetServerMessagesInbox = new GetServerMessagesInbox() };

    static Request Profiles<T>(int call, T data) =>
        new() { PlayerProfile = new TypedApiCall { Type = call, Data = Serializer.Serialize(data) } };

    /// <summary>
    /// Needs an answer with data. The query is lazy, so the texts are decoded when the caller reads
    /// them.
    /// </summary>
    static IEnumerable<string> Letters(byte[]? inbox) =>
        Serializer.Deserialize<ServerMessagesInbox>(inbox!).Messages.Select(letter => Encoding.UTF8.GetString(letter.Data!));

    static UsePromoResponse Redeem(BackendCaller caller, string code = "RICH") =>
        Serializer.Deserialize<UsePromoResponse>(caller.Call(new Request { UsePromo = new UsePromo { Promo = code } }).Data!);

    /// <summary>
    /// Requires a pack without a store product, of which each line meets its conditions. An unknown
    /// id gives false. It does not look at the price.
    /// </summary>
    static bool IsBuyable(TestPlayer player, string id) =>
        player.Get<ShopModule>().GetPurchaseDef(id) is { ShopDef.IAPId: "" } pack
        && pack.PackDefs.All(line => player.Get<ZephShopModule>().CheckBuyConditions(line.ItemId, out _));

    static void Buy(string id) => Assert.Equal(PurchaseResult.Success, SharedLogicCommand.ShopModule.PurchaseItem(id));

    /// <summary>
    /// Repeats the sync step until the backend has everything. A refusal arrives as an exception
    /// and is turned into its code, so tests can compare both outcomes; other exceptions pass
    /// through and fail the test.
    /// </summary>
    static ResponseCode Sync()
    {
        try
        {
            while (!SharedLogicCommand.CommandProcessor.IsEverythingKept)
                SharedLogicCommand.CommandProcessor.RunSyncStep();
            return OK;
        }
        catch (ResponseException refusal)
        {
            return refusal.ResponseCode;
        }
    }

    /// <summary>
    /// Sends the batch past the command processor. The hash is that of the player's present state,
    /// so the batch has to end with the last command that the player has executed.
    /// </summary>
    ResponseCode Send(CommandBatch batch)
    {
        var request =
            new ProcessCommandsBatchRequest { CommandCount = batch.commandsList.Count, hashCode = _Player.Logic.GetStateControlHash() };
        return _Caller.Call(new Request { ProcessCommandsBatchRequest = request }, Serializer.Serialize(batch)).Header.ResponseCode;
    }
}

public sealed class BackendTrialTests
{
    /// <summary>
    /// The lower bound keeps the trial from passing with little done: the result must be at least
    /// 600 for 12 days and 50 for a single one.
    /// </summary>
    [Theory]
    [InlineData(12, false)]
    [InlineData(1, true)]
    public void The_backend_agrees_on_the_hash_through_a_career(int days, bool oneByOne) => Assert.InRange(
        BackendTrials.PlayCareer(new Career.Plan(1, "pawn_ship_destroyer_tarrick", new DateTime(2027, 10, 21), 1, 0.25f), days, oneByOne),
        50 * days, int.MaxValue);

    /// <summary>
    /// Two kills must force at least two repeated requests; with fewer, the kills would have missed
    /// the batches and the trial would prove little.
    /// </summary>
    [Fact]
    public void Killed_amid_batches_the_backend_loses_no_command_and_applies_none_twice() =>
        Assert.InRange(BackendTrials.Kill(times: 2).Repeated, 2, int.MaxValue);

    /// <summary>
    /// All four outcomes have to occur, and others may. This proves that the garbage got as far as
    /// different stages, and was not turned away at the first one throughout.
    /// </summary>
    [Fact]
    public void Garbage_harms_neither_the_backend_nor_an_honest_player() => Assert.Superset(
        new HashSet<string> { nameof(OK), nameof(WRONG_REQUEST_DATA), nameof(HASH_CHECK_FAILED), "RequestEntityTooLarge" },
        BackendTrials.Fuzz(requests: 1500).Keys.ToHashSet());

    [Fact]
    public void The_package_of_definitions_holds_every_table_unchanged()
    {
        // The round trip is compared twice: as packages, and as the definitions themselves, so
        // that a table that the package leaves out shows as well.
        var package = TestPlayer.ShippedDefinitions.ToPackage();
        var received = new Definitions();

        received.Apply(package);

        Assert.Equivalent(package, received.ToPackage(), strict: true);
        Assert.Equivalent(TestPlayer.ShippedDefinitions, received, strict: true);
    }
}
