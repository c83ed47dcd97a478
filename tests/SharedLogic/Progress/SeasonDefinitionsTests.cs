/*
 * Checks the tables and texts that the game ships for passes, challenges, holidays and roulettes.
 * One test feeds deliberate mistakes from _Slips to the definitions check and expects each to be
 * reported; the helpers at the end find the rows that those mistakes need. The text tests collect
 * everything that is missing into one list for Findings.AssertNone, so a single run shows all
 * gaps. The calendar tests compare holidays with known dates and walk one player through thirty
 * years of days.
 */
using System.Globalization;
using System.Text.Json;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.HolidayEvents;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Roulettes;

namespace TamberLib.Progress;

public sealed class SeasonDefinitionsTests
{
    const string Dailies = "BattlePassDailyChallenges", Calendar = "HolidayCalendar";

    /// <summary>
    /// Each entry is an edit that breaks one rule, the content file to be named and a piece of the
    /// expected message. Rows are mostly found by position or by a property rather than by id, so
    /// the edits depend on the order of the shipped tables. Example: levels 11 to 19 all become
    /// premium, nine in a row, which covers the 5 empty levels that the message speaks of. A new
    /// rule in the check needs an entry here to be covered.
    /// </summary>
    static readonly (Action<Definitions> Slip, string File, string Reason)[] _Slips =
    [
        (defs => defs.BattlePassSeasonDefs[1].MonthNumber = 1, "BattlePassSeasons", "month 2 needs exactly one season"),
        (defs => defs.BattlePassLevelDefs[5].RequiredXP = 10, "BattlePassLevels", "rises with every level"),
        (defs => defs.BattlePassRewardDefs.RemoveAll(row => row.Level == 1), "BattlePassRewards", "needs rewards, all of one type"),
        (defs => defs.BattlePassRewardDefs.Find(row => row.Level == 3)!.ItemId = "battle_pass_experience", "BattlePassRewards",
            "must not pay points"),
        (defs => defs.BattlePassRewardDefs.FindAll(row => row.Level is > 10 and < 20).ForEach(row => row.Type = BattlePassRewardType.Premium),
            "BattlePassRewards", "gives a player without a pass nothing 5 times in a row"),
        (defs => Sell(defs, SeasonOf(defs, LastHoliday(defs).StartTime.Month), ShipOf(defs, LastHoliday(defs)), "in_its_month"),
            "BattlePassRewards", "(in_its_month): a pass must not sell"),
        (defs => Sell(defs, BattlePassModule.RookieBPSeasonId, ShipOf(defs, LastHoliday(defs)), "to_a_newcomer"),
            "BattlePassRewards", "(to_a_newcomer): a pass must not sell"),
        (defs =>
        {
            // The same ship is put into two passes, and the expected message names the later one:
            // by June, whoever buys every pass has had it since May.
            Sell(defs, SeasonOf(defs, 5), defs.StartShipDefs[0].Id, "in_may");
            Sell(defs, SeasonOf(defs, 6), defs.StartShipDefs[0].Id, "in_june");
        }, "BattlePassRewards", "(in_june): players who buy every pass already have"),
        (defs => Sell(defs, SeasonOf(defs, 7), "pawn_ship_cruiser_drakmoor", "in_july"), "BattlePassRewards",
            "(in_july): players who buy every pass already have"),
        (defs => defs.BattlePassDailyChallenges.FindAll(row => row.Group == 6).ForEach(row => row.AvailableInPool = false), Dailies,
            "group 6 needs a challenge"),
        (defs => defs.BattlePassDailyChallenges[0].Weight = 0, Dailies, "needs a weight above 0"),
        (defs => defs.BattlePassDailyChallenges.Find(row => row.FilterType != BPChallengeFilterType.None)!.FilterParameter = "Gun", Dailies,
            "no fleet passes"),
        (defs => defs.BattlePassDailyChallenges.Find(row => row.ParameterType == ChallengeParameter.AchievementType)!.ParameterValue = "Kills",
            Dailies, "'Kills' is not a valid AchievementType"),
        (defs => defs.BattlePassDailyChallenges.Find(row => row.ChallengeType == ChallengeType.WinBattle)!.ParameterType =
            ChallengeParameter.Rank, Dailies, "WinBattle does not report"),
        (defs => defs.BattlePassDailyChallenges.FindLast(row => row.ExceedTarget > 0)!.ExceedTarget = 1, Dailies, "must be that of"),
        (defs => defs.ShopItemDefDict["skip_daily_challenge"].PriceItemCount = 5, Dailies, "pays for its own skip"),
        (defs => defs.RookiePathChallengeDefs[^1].Id = defs.BattlePassDailyChallenges[0].Id, "RookiePathChallenges", "another challenge has this id"),
        (defs => defs.RookiePathChallengeDefs[0].StageId = defs.RookiePathStageDefs[^1].Id, "RookiePathChallenges", "the lesson on the path needs"),
        (defs => defs.ShopItemDefDict.Remove("weapon_missile_m_velkar"), "RookiePathChallenges", "has no price, so players who lack it"),
        (defs => defs.ConditionDefs.Find(row => row.Condition == "RookiePathStageClaimed")!.Argument = "group_sailor_luck", "Conditions",
            "there is no RookiePathStageDef 'group_sailor_luck'"),
        (defs => defs.RookiePathStageDefs[0].RewardId = "nothing", "RookiePathStages", "could never be claimed"),
        (defs => defs.RookiePathRewardDefs[0].RewardItemId = "silver", "RookiePathRewards", "there is no InventoryItemDef 'silver'"),
        (defs => defs.DailyRewardDefs[2].Step = 2, "DailyRewards", "never paid"),
        (defs => defs.HolidayEventDefs[^2].DurationInDays = 90, Calendar, "still runs"),
        (defs => defs.HolidayRewardDefs.Find(row => row.EventId == LastHoliday(defs).Id)!.Cost = 9000, Calendar,
            "most expensive step must contain a ship"),
        (defs => LastHoliday(defs).DailyShipWinPoints = 1, Calendar, "one click and one good battle a day bring"),
    ];

    /// <summary>
    /// The type argument lets two lists of different row types be joined as their common base. The
    /// query runs again at each use, over the shipped definitions and not over an edited copy.
    /// </summary>
    static IEnumerable<ChallengeDef> Challenges =>
        TestPlayer.ShippedDefinitions.BattlePassDailyChallenges.Concat<ChallengeDef>(TestPlayer.ShippedDefinitions.RookiePathChallengeDefs);

    [Fact]
    public void The_check_names_each_mistake_with_its_file() => DefinitionsTests.FindsAll(_Slips);

    [Fact]
    [Trait("Checks", "texts")]
    public void Every_challenge_season_stage_first_ship_and_pack_has_its_text()
    {
        var defs = TestPlayer.ShippedDefinitions;
        Findings.AssertNone(
        [
            .. Missing("Progress",
            [
                .. Challenges.Select(challenge => challenge.DescriptionLocalizationId),
                .. defs.BattlePassSeasonDefDict.Keys.Append(BattlePassModule.RookieBPSeasonId).Select(id => "BattlePass/SeasonName/" + id),
                .. defs.RookiePathStageDefs.Select(stage => "RookiePathPanel/Stage/Description/" + stage.Id),
            ]),
            .. Missing("Goods",
            [
                .. defs.ShopItemDefs.Where(pack => pack.IAPId != "").Select(pack => pack.Name),
                .. defs.OfferDefs.SelectMany(offer => new[] { offer.TitleLocalizationKey, offer.DescriptionLocalizationKey }),
            ]),
            .. Missing("StartShip",
                defs.StartShipDefs.SelectMany(ship => new[] { "StartShip/Motto/" + ship.Id, "StartItemDescription/" + ship.Id })),
        ]);

        // Except compares sets, so a key that several rows share is reported once. Keys in the
        // text file that nothing here asks for are not reported.
        static IEnumerable<string> Missing(string file, IEnumerable<string> keys) => keys
            .Except(EnglishTexts(file).EnumerateObject().Select(text => text.Name))
            .Select(key => Findings.MissingText($"Texts/en_US/{file}.json", key));
    }

    [Fact]
    [Trait("Checks", "texts")]
    public void The_text_of_a_challenge_says_how_many_it_asks_for()
    {
        var texts = EnglishTexts("Progress");
        // A challenge for one thing needs no number in its text. A key without any text is passed
        // over here, because the test above already reports it.
        Findings.AssertNone(
        [
            .. from challenge in Challenges
               let key = challenge.DescriptionLocalizationId
               where challenge.CollectAmount > 1 && texts.TryGetProperty(key, out var text) && !text.GetString()!.Contains("{0}")
               select $"content/Texts/en_US/Progress.json: {key} does not say how many '{challenge.Id}' asks for: it needs a {{0}}",
        ]);
    }

    /// <summary>
    /// The holiday starts on the Sunday before Easter: for 5 April 2026 that is 29 March. The dates
    /// spread from March to 25 April, the latest day on which Easter can fall.
    /// </summary>
    [Theory]
    [Trait("Checks", "content")]
    [InlineData("2026-04-05")]
    [InlineData("2035-03-25")]
    [InlineData("2038-04-25")]
    [InlineData("2049-04-18")]
    public void The_eggs_of_spring_are_found_from_the_week_before_Easter_Sunday(string easter)
    {
        // The parsed date has no time zone, which does no harm: DateTime values are equal when
        // their ticks are, whatever their kind.
        var sunday = DateTime.Parse(easter, CultureInfo.InvariantCulture);
        var holiday = TestPlayer.ShippedDefinitions.HolidayEventDefs.Single(row => row.Id == $"spring_tide_{sunday.Year}");
        Assert.Equal(sunday.AddDays(-7), holiday.StartTime);
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_day_for_decades_has_its_season_and_roulette_and_every_year_all_holidays()
    {
        const int firstYear = 2026, years = 30;
        // One player lives through all the days, so every switch starts from the state that the
        // day before left behind, as in a real account. The clock stands at noon each day.
        using var player = new TestPlayer { Now = new DateTime(firstYear, 1, 1, 12, 0, 0, DateTimeKind.Utc) };
        var pass = player.Get<BattlePassModule>();
        HashSet<string> holidays = [];

        for (; player.Now.Year < firstYear + years; player.Now = player.Now.AddDays(1))
        {
            // The switch takes two commands, and the second is sent only on days when the first
            // reports that a season change has started.
            if (SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch())
                SharedLogicCommand.BattlePassModule.SwitchSeason();
            SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
            SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();

            // SeasonEndTimeSpan holds a point in time in ticks, despite its name. It may be at
            // most 31 days away, the length of the longest month, and must not lie in the past.
            Assert.InRange(pass.SeasonEndTimeSpan, player.Now.Ticks, player.Now.AddDays(31).Ticks);
            Assert.True(player.Get<DropRouletteModule>().HasRouletteActive(player.Now));
            if (player.Get<HolidayEventModule>().CurrentEvent is { } holiday)
                holidays.Add(holiday.Id);
        }

        var everyYear = ContentFiles.Shipped.Read<HolidayCalendar>(HolidayCalendar.Path).Holidays;
        // Without this line an empty calendar would pass, since the comparison below would have
        // nothing to look for.
        Assert.NotEmpty(everyYear);
        // A holiday of one year has the id of its calendar entry with the year added, such as
        // spring_tide_2026. What remains after Except are the holidays that the player did not
        // meet on any of the days.
        Assert.Empty(Enumerable.Range(firstYear, years).SelectMany(year => everyYear.Select(each => $"{each.Id}_{year}")).Except(holidays));
    }

    static JsonElement EnglishTexts(string file) =>
        JsonElement.Parse(ContentFiles.Shipped.ReadText($"Texts/en_US/{file}.json")).GetProperty("texts");

    /// <summary>A holiday from the calendar, whose rows come after those of the pages.</summary>
    static HolidayEventDef LastHoliday(Definitions defs) => defs.HolidayEventDefs[^1];

    /// <summary>
    /// The ship is taken to be the item of the most expensive step, which is the rule that one of
    /// the slips breaks. A holiday without rewards makes this throw.
    /// </summary>
    static string ShipOf(Definitions defs, HolidayEventDef holiday) =>
        defs.HolidayRewardDefs.Where(row => row.EventId == holiday.Id).MaxBy(row => row.Cost)!.ItemId;

    static string SeasonOf(Definitions defs, int month) => defs.BattlePassSeasonDefs.Find(season => season.MonthNumber == month)!.Id;

    /// <summary>Replaces the last reward of a season.</summary>
    static void Sell(Definitions defs, string season, string itemId, string rewardId)
    {
        // The new id appears in the message of the check, as in "(in_may)", and so ties the
        // message to this edit. Level, type and count of the row stay as they were. A second call
        // for the same season would overwrite the first.
        var reward = defs.BattlePassRewardDefs.FindLast(row => row.SeasonId == season)!;
        reward.Id = rewardId;
        reward.ItemId = itemId;
    }
}
