/*
 * Checks how matchmaking puts a match together and how its messages travel as JSON. The match
 * tests add requests with FillTeam and then read back the teams, the master and the shared
 * weathers. The map test works on the data of one player, and the last two send messages through
 * MatchmakerSerializer. Human builds the requests of real players, while bots are written out
 * where they are needed.
 */
using System.Text;
using System.Text.Json;
using TamberLib.Remote.Matchmaking;

namespace TamberLib.Tests;

public sealed class MatchmakingTests
{
    [Fact]
    public void The_first_human_decides_the_match_and_teams_fill_evenly()
    {
        var match = new MatchmakerMatchImplementation(playersCount: 4, teamsCount: 2);
        var bot = new MatchmakerRequestImplementation { IsBot = true, MatchmakerPlayerData = new() { PreferredTeam = 1 } };
        // The two humans have just "rain" in common, which is what the match must offer once both
        // are in.
        MatchmakerRequestImplementation[] humans = [Human("first", rank: 3, "clear", "rain"), Human("second", rank: 7, "rain", "fog")];
        var late = Human("late", rank: 1, "rain");
        // The bot goes in first, yet the master must be the first human, so being first in the
        // match is not enough.
        foreach (var request in (MatchmakerRequestImplementation[])[bot, .. humans])
            match.FillTeam(request);

        // All want team 1, which is full after two.
        Assert.Equal([1, 1, 0], [bot.TeamId, humans[0].TeamId, humans[1].TeamId]);
        Assert.Equal((humans[0], 3, "bay", false), (match.Master, match.MatchRank, match.MatchMap, match.IsFull));
        Assert.Equal(["rain"], match.AvailableEnvironments);
        // FillAvailable merely answers: late is accepted here but joins through FillTeam below.
        // The refused request repeats the account "first" under a new PlayerId and brings no
        // weathers.
        Assert.Equal((false, true), (match.FillAvailable(Human("first", rank: 3)), match.FillAvailable(late)));

        match.FillTeam(late);
        Assert.True(match.IsFull);
        match.Leave(humans[0].PlayerId);
        // The second human takes over as master, but the rank stays at the 3 of the one who left
        // and does not become 7.
        Assert.Equal((humans[1], 3), (match.Master, match.MatchRank));
        // The party is listed by team, not by arrival: team 0 holds the second human and late,
        // team 1 the bot that came first.
        Assert.Equal([humans[1], late, bot], match.Party);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Teams_end_up_equal_whichever_the_players_prefer(int preferred)
    {
        var match = new MatchmakerMatchImplementation(playersCount: 10, teamsCount: 2);
        // Ends only because each FillTeam takes a place, even when the preferred team is full or,
        // as with -1, does not exist. Ten places in two teams give five each.
        while (!match.IsFull)
            match.FillTeam(new() { IsBot = true, MatchmakerPlayerData = new() { PreferredTeam = preferred } });

        Assert.All(match.Teams, team => Assert.Equal(5, team.Players.Count));
    }

    [Theory]
    [InlineData("bay", "cape")]
    [InlineData("fjord", "bay", "cape")]
    [InlineData(null, "bay", "cape")]
    public void No_map_is_offered_twice_in_a_row_while_there_is_another(string? last, params string[] offered)
    {
        var player = new MatchmakerPlayerData
        {
            LastMap = last,
            AvailableMaps = [new() { Name = "bay" }, new() { Name = "cape" }],
        };
        // With "bay" played last only "cape" is left. "fjord" is not on offer and null means no
        // last map, so both of those cases keep the two maps.
        player.ExcludeLastMap();
        Assert.Equal(offered, player.AvailableMaps.Select(map => map.Name));

        // Now the last map is the only one on offer. It has to stay, or the player would be left
        // with no map at all.
        player.LastMap = offered[0];
        player.AvailableMaps.RemoveAll(map => map.Name != offered[0]);
        player.ExcludeLastMap();
        Assert.Equal(offered[0], Assert.Single(player.AvailableMaps).Name);
    }

    [Fact]
    public void A_match_is_sent_in_the_agreed_spelling_and_arrives_whole()
    {
        // 26 hours is more than a day, so the text needs a day part: 1.02:00:00.
        var match = new MatchmakerMatchImplementation(playersCount: 2, teamsCount: 2) { MaxSearchTime = TimeSpan.FromHours(26) };
        var master = Human("first", rank: 3, "clear");
        match.FillTeam(master);

        var sent = new ServerHostMatch<MatchmakerRequestImplementation, MatchmakerMatchImplementation> { Match = match };
        byte[] body = MatchmakerSerializer.Serialize(sent);
        string[] spellings =
        [
            "\"Type\":\"ServerHostMatch`2[MatchmakerRequestImplementation,MatchmakerMatchImplementation]\"", "\"MatchDifficulty\":1.0,",
            "\"MaxSearchTime\":\"1.02:00:00\"", "\"RegTime\":\"2024-03-01T10:20:30Z\"", "\"MaxRivalPlayersAchieved\":true",
        ];
        Assert.All(spellings, spelling => Assert.Contains(spelling, Encoding.UTF8.GetString(body)));
        Assert.DoesNotContain("Party", Encoding.UTF8.GetString(body));
        // Compares bytes after a round trip, so a value that was sent but lost or altered on
        // arrival shows up without comparing the objects field by field.
        Assert.Equal(body, MatchmakerSerializer.Serialize(MatchmakerSerializer.Deserialize(body)));
    }

    /// <summary>
    /// The bodies fail at different stages: no JSON, no object, no type, a type that is no message,
    /// a generic message with a foreign argument, and a message with text as its Reason. ThrowsAny
    /// also accepts the exceptions derived from JsonException, which the parser throws for
    /// malformed text.
    /// </summary>
    [Theory]
    [InlineData("not json")]
    [InlineData("null")]
    [InlineData("""{"Reason":1}""")]
    [InlineData("""{"Type":"System.Diagnostics.Process"}""")]
    [InlineData("""{"Type":"ServerMatchingStatus`1[List`1[ServerStats]]"}""")]
    [InlineData("""{"Type":"ServerClientKick","Reason":"late"}""")]
    public void Unknown_messages_are_refused(string body) =>
        Assert.ThrowsAny<JsonException>(() => MatchmakerSerializer.Deserialize(Encoding.UTF8.GetBytes(body)));

    /// <summary>
    /// The time is in UTC and whole seconds because the spelling test expects it literally.
    /// PlayerId is new on each call, so two requests with the same account are still different
    /// players.
    /// </summary>
    static MatchmakerRequestImplementation Human(string account, int rank, params string[] weathers) => new()
    {
        PlayerId = Guid.NewGuid(),
        RegTime = new DateTime(2024, 3, 1, 10, 20, 30, DateTimeKind.Utc),
        GameDifficulty = 1,
        MatchmakerPlayerData = new()
        {
            UserId = account,
            Rank = rank,
            PreferredTeam = 1,
            Ships = [new EquippedShip { ShipItemId = "ship", Buffs = [new() { StatId = "Health", BuffPoints = 2 }] }],
            AvailableMaps = [new() { Name = "bay", AvailableEnvironments = [.. weathers] }],
        },
    };
}
