/*
 * Checks holiday events as the player meets them: free tokens, points, paid steps, the paint,
 * tokens for battles and the claim for a leaderboard place. SetCalendar swaps the shipped calendar
 * for fixed dates and costs, so the numbers in the tests hold whatever the content says. All tests
 * but the first start from WithPoints, which returns a player already inside the first event. They
 * send static SharedLogicCommand commands and read the result from the modules of that TestPlayer,
 * calling FireEvents before they compare what subscribers heard.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;
using TamberLib.Progress.Battles;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Remote.ServerShared;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using TamberLib.Trade;
using static TamberLib.Trade.Captain;
using Send = TamberLib.State.Commands.SharedLogicCommand.HolidayEventModule;

namespace TamberLib.Progress;

public sealed class HolidayTests
{
    const string Tokens = "currency_holiday", GhostFleet = "ghost_fleet", LanternWatch = "lantern_watch";
    const string Submarine = "pawn_ship_submarine_noctaline", Paint = "camo_night_lattice";

    static readonly DateTime _Start = new(2027, 10, 21, 0, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void An_event_runs_from_its_first_tick_to_its_last_and_the_next_begins_from_nothing()
    {
        using var player = new TestPlayer(SetCalendar);
        var events = player.Get<HolidayEventModule>();
        List<string> heard = [];
        events.StartEvent.Subscribe(id => heard.Add("start " + id));
        events.FinishEvent.Subscribe(id => heard.Add("finish " + id));

        GoTo(_Start.AddTicks(-1));
        Assert.Equal(0, Send.GetFreePoints());
        GoTo(_Start);
        // Free points come once in FreePointsSecondsOfRepeat, here 4 hours, so a second call in
        // the same tick brings 0.
        Assert.Equal([20, 0], [Send.GetFreePoints(), Send.GetFreePoints()]);
        Send.AddProgress(Guid.Empty);
        GoTo(_Start.AddDays(16).AddTicks(-1));
        Assert.Equal(20, Send.GetFreePoints());
        GoTo(_Start.AddDays(16));
        // AddProgress turned the first 20 tokens into points, while the 20 fetched in the last
        // tick were not added and are still tokens. Both outlive the end of the event and are gone
        // once the next one has begun.
        Assert.Equal((20, 20), (events.EventPoints, player.Count(Tokens)));

        // The second event starts 60 days after _Start, on 20 December, and its 16 days reach 5
        // January, so this date lies inside it.
        GoTo(new DateTime(2028, 1, 2));
        Assert.Equal((0, 0), (events.EventPoints, player.Count(Tokens)));
        Assert.Equal(["start " + GhostFleet, "finish " + GhostFleet, "start " + LanternWatch], heard);

        // A corrected calendar can bring an event back.
        GoTo(_Start.AddDays(1));
        Assert.Equal(20, events.EventPoints);

        void GoTo(DateTime time)
        {
            // The clock has to move before the command, which picks the event by the current time.
            player.Now = time;
            Send.UpgradeForCurrentEvent();
            player.FireEvents();
        }
    }

    /// <summary>
    /// With 250 points the steps at 50 and 200 are in reach and 300 is not. One bad entry refuses
    /// the whole claim: a step out of reach, a step named twice or a cost that no step has. A claim
    /// without steps is refused too.
    /// </summary>
    [Theory]
    [InlineData(true, 50, 200)]
    [InlineData(false, 50, 300)]
    [InlineData(false, 50, 50)]
    [InlineData(false, 51)]
    [InlineData(false)]
    public void Steps_are_paid_all_or_not_at_all_and_once(bool paid, params int[] costs)
    {
        using var player = WithPoints(250);
        long silver = player.Count(Silver);

        Assert.Equal(paid, Send.ClaimHolidayReward(costs));

        Assert.Equal(silver + (paid ? 10_000 : 0), player.Count(Silver));
        // A claim that was paid a moment ago is now refused like the others, so each row ends with
        // false.
        Assert.False(player.Unchanged(() => Send.ClaimHolidayReward(costs)));
    }

    [Fact]
    public void Edited_costs_leave_the_ship_to_be_won()
    {
        using var player = WithPoints(699);
        int[] costs = [.. player.Get<HolidayEventModule>().EventRewards[GhostFleet].Select(step => step.Key)];
        Send.ClaimHolidayReward(costs[..^1]);
        // The claims so far are 50, 200 and 300. With this edit 51 can be claimed as well, which
        // makes four claimed costs for an event of four steps, yet 700 is not among them.
        // Completion therefore can't be judged by the number of claims.
        player.Defs.HolidayRewardDefs.Find(row => row.EventId == GhostFleet && row.Cost == costs[0])!.Cost++;

        player.Restart();
        Assert.True(Send.ClaimHolidayReward([costs[0] + 1]));

        Assert.False(player.Get<HolidayEventModule>().EventIsCompleted);
    }

    [Fact]
    public void The_ship_comes_wearing_the_event_s_paint_which_is_not_announced()
    {
        using var player = WithPoints(700);
        List<string> announced = [];
        player.Get<HolidayEventModule>().TransferReward
            .Subscribe(items => announced.AddRange(items.Select(item => player.Inventory.GetTemplateId(item.ItemId))));

        // Only the step at 700 is claimed, not the one at 200 that holds the paint, so the paint
        // in the slot must have come with the ship.
        Send.ClaimHolidayReward([700]);
        player.FireEvents();

        Assert.Equal([Submarine], announced);
        Assert.Equal(Paint, player.TemplateIn($"slot_{Submarine}_camo"));
    }

    [Fact]
    public void Each_ship_s_first_good_battle_of_the_day_brings_tokens_until_all_is_won()
    {
        using var player = WithPoints(700);
        // The lost battle brings nothing and does not use up the day's tokens: the win after it
        // still brings 30, and the next win with the same ship 0.
        Assert.Equal([0, 30, 0], [Battle(won: false), Battle(won: true), Battle(won: true)]);
        player.Give(Velnar);
        Assert.Equal(30, Battle(won: true));
        player.Now += TimeSpan.FromHours(23);
        Assert.Equal(30, Battle(won: true));

        var events = player.Get<HolidayEventModule>();
        Send.ClaimHolidayReward([.. events.EventRewards[GhostFleet].Select(step => step.Key)]);
        Assert.Equal(0, Battle(won: true));

        static int Battle(bool won) => SharedLogicCommand.BattleRewardModule
            .CalculateBattleReward(new BattleResultDescriptor { HasWin = won, EnemyDamageClamp01 = 0.5m })
            .Where(reward => reward.TemplateId == Tokens).Sum(reward => reward.Count);
    }

    [Theory]
    [InlineData("200 OK", """{ "user_entry": { "place": 4, "user_id": "OWN" } }""", true)]
    [InlineData("200 OK", """{ "user_entry": { "place": 0, "user_id": "OWN" } }""", false)]
    [InlineData("200 OK", """{ "user_entry": { "place": 4, "user_id": "00000000-0000-0000-0000-000000000007" } }""", false)]
    [InlineData("200 OK", "<html>", false)]
    [InlineData("500 Sunk", """{ "user_entry": { "place": 4, "user_id": "OWN" } }""", false)]
    [InlineData("no answer at all", "", false)]
    public async Task Only_the_player_s_own_place_counts_and_no_failure_ends_the_run(string status, string body, bool placed)
    {
        LeaderboardsController.Patience = TimeSpan.FromMinutes(10);
        using var player = WithPoints(10);
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        var config = new InstanceConfig { Configs = { [LeaderboardsController.BaseUrlKey] = $"http://{service.LocalEndpoint}" } };
        player.Logic.Container.RegisterInstance(config);
        // Without a Content-Length the body ends where the connection closes, so one template
        // serves every row. OWN becomes the id of this player, which is created anew for each row.
        string answer = $"HTTP/1.1 {status}\r\nConnection: close\r\n\r\n{body.Replace("OWN", player.Logic.PlayerId.ToString())}";
        // TryClaimReward has its result by the time it returns, so the request must be answered
        // from another thread while the command waits.
        var request = Task.Factory.StartNew(() => Answer(service, answer), TaskCreationOptions.LongRunning);

        SharedLogicCommand.HolidayLeaderboardsModule.TryClaimReward(GhostFleet);

        Assert.Equal(placed, Assert.Single(player.Get<HolidayLeaderboardsModule>().State.EventStates).LeaderboardRewardClaimed);
        Assert.Equal($"GET /api/retrieve?user_id={player.Logic.PlayerId}&leaderboard_id={GhostFleet} HTTP/1.1", await request);
    }

    static string? Answer(TcpListener service, string answer)
    {
        using var client = service.AcceptTcpClient();
        var reader = new StreamReader(client.GetStream());
        string? request = reader.ReadLine();
        // Reads the headers up to the blank line, or to the end of the stream, before the answer
        // is written. Disposing the client on return then closes the connection and so ends the
        // body.
        while (reader.ReadLine() is { Length: > 0 }) { }
        client.GetStream().Write(Encoding.UTF8.GetBytes(answer));
        return request;
    }

    /// <summary>Replaces the game's calendar with two events for these tests.</summary>
    static void SetCalendar(Definitions defs)
    {
        defs.HolidayEventDefs.Clear();
        defs.HolidayRewardDefs.Clear();
        foreach (var (id, start) in new[] { (GhostFleet, _Start), (LanternWatch, _Start.AddDays(60)) })
        {
            defs.HolidayEventDefs.Add(new HolidayEventDef
            {
                Id = id, StartTimeTicks = start.Ticks, DurationInDays = 16, DailyShipWinPoints = 30,
                FreePoints = 20, FreePointsSecondsOfRepeat = 4 * 3600,
            });
            defs.HolidayRewardDefs.AddRange(
            [
                new() { EventId = id, Cost = 50, ItemId = Silver, Count = 10_000 },
                new() { EventId = id, Cost = 200, ItemId = Paint, Count = 1 },
                new() { EventId = id, Cost = 300, ItemId = Gold, Count = 50 },
                new() { EventId = id, Cost = 700, ItemId = Submarine, Count = 1 },
            ]);
        }
    }

    /// <summary>
    /// Opens the event before the tokens are given and turned into points by AddProgress. The last
    /// FireEvents clears what this setup raised, so a test that subscribes afterwards hears only
    /// its own events. The caller disposes the player.
    /// </summary>
    static TestPlayer WithPoints(int points)
    {
        var player = new TestPlayer(SetCalendar) { Now = _Start };
        SharedLogicCommand.StartShipModule.AddStartShip(Tarrick);
        Send.UpgradeForCurrentEvent();
        player.Give(Tokens, points);
        Send.AddProgress(Guid.Empty);
        player.FireEvents();
        return player;
    }
}
