using System.Globalization;
using System.Text.Json;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.HolidayEvents;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Roulettes;

namespace TamberLib.Progress;

[Trait("Checks", "content")]
public sealed class SeasonDefinitionsTests
{
    const string Dailies = "BattlePassDailyChallenges", Calendar = "HolidayCalendar";

    static readonly (Action<Definitions> Slip, string File, string Reason)[] _Slips =
    [
        (defs => defs.BattlePassSeasonDefs[1].MonthNumber = 1, "BattlePassSeasons", "month 2 needs exactly one season"),
        (defs => defs.BattlePassLevelDefs[5].RequiredXP = 10, "BattlePassLevels", "rises with every level"),
        (defs => defs.BattlePassRewardDefDict["default_1"].Level = 2, "BattlePassRewards", "level 2 of 'bp_season_fog_bank' needs rewards"),
        (defs => defs.BattlePassRewardDefDict["default_3"].ItemId = "battle_pass_experience", "BattlePassRewards", "must not pay points"),
        (defs => defs.BattlePassRewardDefDict["default_17"].Type = BattlePassRewardType.Premium, "BattlePassRewards",
            "up to level 20 'bp_season_rookie' gives a player without a pass nothing 5 times in a row"),
        (defs => defs.BattlePassRewardDefDict["lee_shore_30"].ItemId = "pawn_ship_submarine_noctaline", "BattlePassRewards",
            "must not sell 'pawn_ship_submarine_noctaline' while 'ghost_fleet_2026' gives it"),
        (defs => defs.BattlePassRewardDefDict["rookie_30"].ItemId = "pawn_ship_frigate_merrowane", "BattlePassRewards",
            "must not sell 'pawn_ship_frigate_merrowane'"),
        (defs => defs.BattlePassRewardDefDict["long_night_30"].ItemId = "pawn_ship_carrier_aurevanne", "BattlePassRewards",
            "whoever buys every pass has 'pawn_ship_carrier_aurevanne'"),
        (defs => defs.BattlePassDailyChallengeDict["daily_damage_any"].Weight = 0, Dailies, "group 6 needs a challenge"),
        (defs => defs.BattlePassDailyChallengeDict["daily_guns"].FilterParameter = "Gun", Dailies, "no fleet passes"),
        (defs => defs.BattlePassDailyChallengeDict["daily_sink_3"].ParameterValue = "Kills", Dailies, "'Kills' is no AchievementType"),
        (defs => defs.BattlePassDailyChallengeDict["daily_win_1"].ParameterType = ChallengeParameter.Rank, Dailies, "no WinBattle tells"),
        (defs => defs.BattlePassDailyChallengeDict["daily_steady_4"].ExceedTarget = 1, Dailies, "must be that of 'daily_steady_2'"),
        (defs => defs.ShopItemDefDict["skip_daily_challenge"].PriceItemCount = 5, Dailies, "pays for its own skip"),
        (defs => defs.RookiePathChallengeDefs[^1].Id = "daily_win_1", "RookiePathChallenges", "another challenge has this id"),
        (defs => defs.RookiePathChallengeDefs[0].StageId = "group_daily_orders", "RookiePathChallenges", "the lesson on the path needs"),
        (defs => defs.RookiePathStageDefs[0].RewardId = "nothing", "RookiePathStages", "could never be claimed"),
        (defs => defs.RookiePathRewardDefs[0].RewardItemId = "silver", "RookiePathRewards", "there is no InventoryItemDef 'silver'"),
        (defs => defs.DailyRewardDefs[2].Step = 2, "DailyRewards", "never paid"),
        (defs => defs.HolidayEventDefs[0].DurationInDays = 90, Calendar, "still runs"),
        (defs => defs.HolidayRewardDefs[0].Cost = 9000, Calendar, "dearest step must hold a ship"),
    ];

    [Fact]
    public void The_check_names_each_slip_with_its_file() => DefinitionsTests.FindsAll(_Slips);

    [Fact]
    public void Every_challenge_season_stage_and_holiday_has_its_text()
    {
        var defs = TestPlayer.ShippedDefinitions;
        var texts = JsonElement.Parse(ContentFiles.Shipped.ReadText("Texts/en_US/Progress.json")).GetProperty("texts");
        var challenges = defs.BattlePassDailyChallenges.Concat<ChallengeDef>(defs.RookiePathChallengeDefs).ToList();
        string[] keys =
        [
            .. challenges.Select(challenge => challenge.DescriptionLocalizationId),
            .. defs.BattlePassSeasonDefDict.Keys.Append(BattlePassModule.RookieBPSeasonId).Select(id => "BattlePass/SeasonName/" + id),
            .. defs.RookiePathStageDefs.Select(stage => "RookiePathPanel/Stage/Description/" + stage.Id),
            .. defs.HolidayEventDefs.Select(holiday => $"Menu/{holiday.Type}Event/PortWidget/Header"),
        ];

        Assert.Empty(keys.Except(texts.EnumerateObject().Select(text => text.Name)));
        Assert.All(challenges.Where(challenge => challenge.CollectAmount > 1),
            challenge => Assert.Contains("{0}", texts.GetProperty(challenge.DescriptionLocalizationId).GetString()));
    }

    [Theory]
    [InlineData("2026-04-05")]
    [InlineData("2035-03-25")]
    [InlineData("2038-04-25")]
    [InlineData("2049-04-18")]
    public void The_eggs_of_spring_are_found_from_the_week_before_Easter_Sunday(string easter)
    {
        var sunday = DateTime.Parse(easter, CultureInfo.InvariantCulture);
        var holiday = TestPlayer.ShippedDefinitions.HolidayEventDefs.Single(row => row.Id == $"spring_tide_{sunday.Year}");
        Assert.Equal(sunday.AddDays(-7), holiday.StartTime);
    }

    [Fact]
    public void Every_day_for_decades_has_its_season_and_roulette_and_every_year_all_holidays()
    {
        const int firstYear = 2026, years = 30;
        using var player = new TestPlayer { Now = new DateTime(firstYear, 1, 1, 12, 0, 0, DateTimeKind.Utc) };
        var pass = player.Get<BattlePassModule>();
        HashSet<(int Year, HolidayType)> holidays = [];

        for (; player.Now.Year < firstYear + years; player.Now = player.Now.AddDays(1))
        {
            if (SharedLogicCommand.BattlePassModule.TryToStartSeasonSwitch())
                SharedLogicCommand.BattlePassModule.SwitchSeason();
            SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
            SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();

            Assert.InRange(pass.SeasonEndTimeSpan, player.Now.Ticks, player.Now.AddDays(31).Ticks);
            Assert.True(player.Get<DropRouletteModule>().HasRouletteActive(player.Now));
            if (player.Get<HolidayEventModule>().CurrentEvent is { } holiday)
                holidays.Add((holiday.StartTime.Year, holiday.Type));
        }

        Assert.Equal(years * Enum.GetValues<HolidayType>().Length, holidays.Count);
    }
}
