/*
 * Checks what a battle is worth and what follows from it: quality, rewards, experience, skill and
 * statistics, along with purchases, names, chat reports, timed config values and the control hash.
 * The constructor's tables hold small round numbers, so every expected value can be worked out by
 * hand. Fight and Result build a battle and send it through CalculateBattleReward, and Replace
 * swaps a table. The test framework creates a new instance for each test and each row, so _Player
 * starts fresh every time and Dispose ends it.
 */
using System.Globalization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Players;
using TamberLib.Remote.Chat;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Shop;

namespace TamberLib;

/// <summary>What battles bring the account, on tables of round numbers.</summary>
public sealed class ProgressTests : IDisposable
{
    const string Silver = CurrencyConstants.SoftCurrencyItemId, Alloy = CurrencyConstants.UpgradeCurrencyItemId;
    const string Battle = BattleResultDescriptor.DefaultBattleType;

    readonly TestPlayer _Player = new(defs =>
    {
        // The three parts add up to 100: winning is worth 0.3, full damage 0.4 and achievements
        // 0.3. Achievements reach their share at a score of 100, which is five kills at 20 each.
        Replace(defs.BattleQualityDefs,
            new() { BattleType = Battle, WinQuality = 30, DamageQuality = 40, AchievementQuality = 30, AchievementMaxScore = 100 });
        Replace(defs.BattleAchievementDefs, new() { BattleType = Battle, AchievementType = AchievementType.ShipKills, Score = 20 });
        Replace(defs.BattleQualityTypeDefs,
            new() { BattleType = Battle, BattleRank = -1, RawBattleQuality = 50, BattleQualityType = BattleQualityType.Impressive });
        // Only the silver grows with the rank of the ship. Both counts are odd, so that a quality
        // of one half shows how the rest is dropped.
        Replace(defs.BattleRewardDefs,
            new() { Id = "a", BattleType = Battle, ItemId = Silver, Count = 1001, UseRankMult = true },
            new BattleRewardDef { Id = "b", BattleType = Battle, ItemId = Alloy, Count = 3 });
        Replace(defs.PlayerLevelDefs, new() { Id = "1", RequiredXP = 100 }, new PlayerLevelDef { Id = "2", RequiredXP = 200 });
    });

    /// <summary>
    /// Looked up at each use, so no module from before a Restart is held on to.
    /// </summary>
    InventoryModule Inventory => _Player.Get<InventoryModule>();

    public void Dispose() => _Player.Dispose();

    /// <summary>
    /// The third row is 0.4 * 0.25 for damage plus 0.3 * 40 / 100 for two kills, which makes 0.22.
    /// Fifty kills would score 1000 but count as 100. In the last row the damage is not limited by
    /// itself, as 0.3 + 0.4 would give 0.7; the sum is cut to 1.
    /// </summary>
    [Theory]
    [InlineData(false, 0, 0, 0)]
    [InlineData(true, 0.5, 0, 0.5)]
    [InlineData(false, 0.25, 2, 0.22)]
    [InlineData(false, 0, 50, 0.3)]
    [InlineData(true, 9, 0, 1)]
    public void Quality_is_the_sum_of_win_damage_and_achievements(bool won, double damage, int kills, double expected) =>
        Assert.Equal((decimal)expected, _Player.Get<BattleQualityModule>().CalculateBattleQuality(Result(won, (decimal)damage, kills)));

    [Fact]
    public void A_reward_depends_on_quality_and_rank_and_a_ship_s_bonus_comes_once_in_22_hours()
    {
        Inventory.AddItem(new AddItemRequest("pawn_ship_destroyer_kessivar", 1));
        var rank = (int)_Player.Get<ItemRankModule>().GetItemRank(_Player.Get<ShipModule>().CurrentShipId!);
        // Winning with half the damage gives a quality of 0.5. At rank 3, for example, silver
        // would be 3003 / 2 = 1501, rounded down. Alloy is 3 / 2 = 1 at any rank.
        RewardDef[] plain = [new(Silver, 1001 * rank / 2), new(Alloy, 1)];
        // The bonus of 30 alloy per rank is added to the alloy of the battle and does not form an
        // entry of its own.
        RewardDef[] withBonus = [plain[0], new(Alloy, 1 + 30 * rank)];
        long silver = Inventory.GetInventoryItemCount(Silver);
        // At rank 1 the test could not tell whether the rank is multiplied in at all.
        Assert.True(rank > 1);

        // A quality of 0 pays nothing and leaves the ship's bonus unused, as the next battle
        // shows.
        Assert.Empty(Fight(won: false, damage: 0));
        Assert.Equal(withBonus, Fight(won: true, damage: 0.5m));
        // At exactly 22 hours the bonus is still held back; it returns one tick later.
        _Player.Now += TimeSpan.FromHours(22);
        Assert.Equal(plain, Fight(won: true, damage: 0.5m));
        _Player.Now += TimeSpan.FromTicks(1);
        Assert.Equal(withBonus, Fight(won: true, damage: 0.5m));
        Assert.Equal(silver + 3 * plain[0].Count, Inventory.GetInventoryItemCount(Silver));
    }

    [Fact]
    public void A_battle_is_paid_by_the_ship_that_fought_it_whatever_the_player_has_chosen_since()
    {
        const string Fought = "pawn_ship_destroyer_kessivar", Chosen = "pawn_ship_cruiser_halvgard", Lent = "pawn_ship_destroyer_tarrick";
        Inventory.AddItem(new AddItemRequest(Fought, 1));
        string fought = Inventory.GetInstanceId(Fought)!;
        Inventory.AddItem(new AddItemRequest(Chosen, 1));
        string chosen = Inventory.GetInstanceId(Chosen)!;
        // The ship added last has become the current one, which the loop below relies on.
        Assert.Equal(chosen, _Player.Get<ShipModule>().CurrentShipId);
        var ranks = _Player.Get<ItemRankModule>();
        int rank = (int)ranks.GetItemRank(fought), higher = (int)ranks.GetItemRank(chosen);
        Assert.True(higher > rank);

        // A result names its ship by template, while the timer is kept for the owned instance. A
        // ship that the player does not own, or no ship at all, falls back to the current one for
        // both the rank and the timer.
        foreach (var (ship, paidRank, earner) in new[] { (Fought, rank, fought), (Lent, higher, chosen), (null, higher, chosen) })
        {
            var result = Result(won: true, damage: 0.5m, kills: 0);
            result.ShipId = ship;
            var paid = SharedLogicCommand.BattleRewardModule.CalculateBattleReward(result);
            Assert.Equal(1001 * paidRank / 2, paid.Single(reward => reward.TemplateId == Silver).Count);
            Assert.Contains(earner, _Player.Get<DailyShipBattleRewardModule>().GetActiveTimerItems());
        }
    }

    /// <summary>
    /// Without a ship there is no rank, so silver is left out altogether. Alloy is 3 * 0.7 = 2.1,
    /// rounded down to 2.
    /// </summary>
    [Fact]
    public void A_battle_before_the_first_ship_pays_what_does_not_depend_on_rank() =>
        Assert.Equal([new(Alloy, 2)], Fight(won: true, damage: 1));

    [Fact]
    public void Experience_leaves_the_inventory_and_raises_the_level_up_to_the_last()
    {
        var account = _Player.Get<AccountExperienceModule>();
        List<string> heard = [];
        account.OnChangeExperience.Subscribe(added => heard.Add($"+{added}"));
        account.OnLevelUp.Subscribe(level => heard.Add($"level {level}"));

        // The first 40 stay below the 100 of level 1. With 310 more there are 350, which pay for
        // 100 and 200 and reach level 3, the last; the remaining 50 are dropped. The third amount
        // finds no level to fill and raises no event.
        foreach (int amount in new[] { 40, 310, 50 })
            Inventory.AddItem(new AddItemRequest(ExperienceConstants.ExperienceItemId, amount));
        _Player.FireEvents();

        // Two levels gained at once are announced once, with the level reached.
        Assert.Equal(["+40", "+310", "level 3"], heard);
        Assert.Equal((true, 0, 0L), (account.IsMaxLevel, account.Experience, Inventory.GetInventoryItemCount("experience")));
    }

    [Fact]
    public void Skill_depends_on_the_last_twenty_battles_and_the_statistics_on_all()
    {
        var history = _Player.Get<BattleHistoryModule>();
        SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new() { ShipId = "a", Kills = 3, Death = 1, Damage = 2100, Quality = 1 });
        // Three kills and one death would be 3/4 if taken alone. A short history is held down, so
        // that one good battle does not make a strong player.
        Assert.Equal(3f / 23, history.SkillLevel);

        // Twenty battles push the first one out of the skill: 20 kills and 60 deaths give 20/80 =
        // 0.25, where keeping it would give 23/84.
        for (var i = 0; i < 20; i++)
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new() { ShipId = "a", Kills = 1, Death = 3, HasWin = 1 });

        var ship = Assert.Single(_Player.Get<PlayerStatisticsModule>().GetStatistics());
        Assert.Equal(0.25f, history.SkillLevel);
        // The statistics still hold the first battle: 3 + 20 kills, and 2100 damage over 21
        // battles for an average of 100.
        Assert.Equal((21, 20, 23, 100m, 2100m), (ship.Battles, ship.Wins, ship.Kills, ship.DamageAvg, ship.DamageMax));
        Assert.Equal([0, 1, 3, 5], new[] { 0.4f, 0.5f, 0.6f, 1 }.Select(skill => history.GetMaxRivalPlayer(teamSize: 5, skill)));
    }

    [Fact]
    public void A_purchase_for_real_money_and_a_pass_token_are_remembered()
    {
        // Takes a pack that has a row with its real points, because the sum checked at the end
        // comes from that row.
        var pack = _Player.Defs.ShopItemDefs.First(row => _Player.Defs.IapRealPointsDefDict.ContainsKey(row.IAPId));

        Assert.Equal(PurchaseResult.Success, SharedLogicCommand.IAPShopModule.PurchaseIAP(pack.Id, pack.IAPId, new()));
        Inventory.AddItem(new AddItemRequest(ItemConstants.TokenBattlePassId, 1));
        // The token is gone again before the check, so the flag must remember it without looking
        // into the inventory.
        Inventory.RemoveItemByType(ItemConstants.TokenBattlePassId, 1);

        var info = _Player.Get<ZephPlayerInfoModule>();
        Assert.Equal((1, _Player.Now.Ticks, true), (info.GetIAPCount(pack.Id), info.LastPurchaseTicks, info.BattlePassTokenWasEver));
        Assert.Equal(_Player.Defs.IapRealPointsDefDict[pack.IAPId].IAPRealPoints, info.IAPRealPointsSpent);
    }

    /// <summary>
    /// Two letters are too few, a space inside is refused and 21 characters are too many. Spaces
    /// around a name are accepted and stay part of it.
    /// </summary>
    [Theory]
    [InlineData("Al", false)]
    [InlineData("Old Salt", false)]
    [InlineData("TwentyOneLettersLong1", false)]
    [InlineData(" Ada ", true)]
    public void A_name_that_the_player_chose_keeps_the_rules_and_is_never_replaced(string name, bool allowed)
    {
        Assert.Equal(allowed, SharedLogicCommand.NicknameModule.SetUsername(name, userAction: true));
        // A name from outside is held to looser rules, as its spaces show, but it only fills the
        // place while the player has chosen none.
        SharedLogicCommand.NicknameModule.SetUsername("From a platform", userAction: false);

        Assert.Equal(allowed ? name : "From a platform", _Player.Get<NicknameModule>().Username);
    }

    [Theory]
    [InlineData("Ada", "Ada")]
    [InlineData("\n\n\tAda\0\n", "Ada")]
    [InlineData("TwentyOneLettersLong1", "TwentyOneLettersLong")]
    [InlineData(null, "")]
    public void Another_players_name_is_shown_on_one_line(string? sent, string shown) =>
        Assert.Equal(shown, NicknameModule.Sanitize(sent));

    [Fact]
    public void Reports_mute_when_enough_different_players_send_them()
    {
        var chat = _Player.Get<CommunicationModule>();
        Guid[] senders = [.. Enumerable.Range(0, chat.BanReportCount).Select(_ => Guid.NewGuid())];
        // Sends as many reports as a mute needs, but one player sends two of them, so there is one
        // sender too few. The report from senders[0] below completes the number.
        foreach (var sender in senders[1..].Append(senders[1]))
            SharedLogicCommand.CommunicationModule.SendChatReport("all", sender, moderator: false);
        Assert.Equal(0, chat.GetBanChatFromUserReportsTimeLeft("all", _Player.Now));

        SharedLogicCommand.CommunicationModule.SendChatReport("all", senders[0], moderator: false);
        Assert.Equal(chat.MuteChannelTimeSec * TimeSpan.TicksPerSecond, chat.GetBanChatFromUserReportsTimeLeft("all", _Player.Now));
    }

    /// <summary>
    /// A comma is read as the decimal point and a no-break space is skipped. A negative Float or a
    /// fraction given as Int reads as 0, and the search does not go on to the next row.
    /// </summary>
    [Theory]
    [InlineData(ConfigValueType.Float, "0,5", 0.5)]
    [InlineData(ConfigValueType.Float, "1\u00A0000.5", 1000.5)]
    [InlineData(ConfigValueType.Float, "-1.5", 0)]
    [InlineData(ConfigValueType.Int, " 42 ", 42)]
    [InlineData(ConfigValueType.Int, "4.2", 0)]
    [InlineData(ConfigValueType.Bool, "TRUE", 1)]
    public void The_first_value_that_holds_now_is_read(ConfigValueType type, string text, double expected)
    {
        // The first row ended in 2001 and is passed over. The last one holds too, so a result of 9
        // would mean that the row under test was skipped.
        Replace(_Player.Defs.ConfigDefs,
            new() { Key = "Tide", ValueType = ConfigValueType.Int, Value = "7", UTCTimeStop = "2001-01-01 00:00" },
            new() { Key = "Tide", ValueType = type, Value = text },
            new() { Key = "Tide", ValueType = ConfigValueType.Int, Value = "9" });
        _Player.Restart();

        Assert.Equal((decimal)expected, _Player.Get<ConfigModule>().GetValue<decimal>("Tide"));
    }

    [Fact]
    public void A_value_for_a_period_holds_from_the_first_command_in_it_whenever_that_is_run()
    {
        const string Begin = "2027-03-10 13:00", MuteSeconds = CommunicationModule.MuteChannelTimeSecKey;
        Replace(_Player.Defs.ConfigDefs,
            new() { Key = MuteSeconds, ValueType = ConfigValueType.Int, Value = "60", UTCTimeStart = Begin },
            new ConfigDef { Key = MuteSeconds, ValueType = ConfigValueType.Int, Value = "1800" });
        _Player.Restart();
        // Taken after the restart and before the first report, so the replay below starts from the
        // same state as the commands did.
        byte[] profile = _Player.Logic.SerializedState;

        foreach (var (time, seconds) in new[] { (new TimeSpan(12, 59, 59), 1800), (new TimeSpan(13, 0, 0), 60) })
        {
            // Only the time of day is set, so the date of Begin has to be the day on which the
            // test player's clock starts.
            _Player.Now = _Player.Now.Date + time;
            // The report comes before the value is read, because a command is what brings a new
            // period into force. A moderator's single report mutes at once, and each time has its
            // own channel, so the two mutes stay apart.
            SharedLogicCommand.CommunicationModule.SendChatReport($"{time}", Guid.Empty, moderator: true);
            Assert.Equal(seconds, _Player.Get<CommunicationModule>().MuteChannelTimeSec);
            long left = _Player.Get<CommunicationModule>().GetBanChatFromUserReportsTimeLeft($"{time}", _Player.Now);
            Assert.Equal(seconds, left / TimeSpan.TicksPerSecond);
        }

        var later = new CommandReplay(profile, _Player.Defs);
        // The commands run again later from the same profile. Equal hashes mean that each one used
        // the value of its own time, 1800 and then 60 seconds.
        later.Run(SharedLogicCommand.CommandProcessor.RAMBuffer.commandsList);
        Assert.Equal(_Player.Logic.GetStateControlHash(), later.Logic.GetStateControlHash());
    }

    /// <summary>
    /// Turkish has its own rules for the letter i, Swedish sorts ä after z, and Arabic brings
    /// another calendar. Any text, order or number in the state that followed the current culture
    /// would change the hash.
    /// </summary>
    [Theory]
    [InlineData("tr-TR")]
    [InlineData("sv-SE")]
    [InlineData("ar-SA")]
    public void The_control_hash_is_the_same_in_every_language(string language)
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            Assert.Equal(HashIn(CultureInfo.InvariantCulture), HashIn(new CultureInfo(language)));
        }
        finally
        {
            // The culture belongs to the thread and would otherwise reach tests that run on it
            // later.
            CultureInfo.CurrentCulture = before;
        }

        static int HashIn(CultureInfo culture)
        {
            // Set before the player is created, so that loading the tables runs under this culture
            // as well.
            CultureInfo.CurrentCulture = culture;
            using var player = new TestPlayer(change: _ => { });
            SharedLogicCommand.StartShipModule.AddStartShip(player.Defs.StartShipDefs[0].Id);
            // These names sort or compare differently from one language to another.
            foreach (string lesson in new[] { "z", "ä", "I", "i", "ı", "a_b", "aB" })
                SharedLogicCommand.TutorialModule.CompleteTutorial(lesson);
            Fight(won: true, damage: 0.75m);
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new() { Damage = -1234.5m });
            SharedLogicCommand.RotatableShopModule.TryFreeRotate();
            player.Restart();
            return player.Logic.GetStateControlHash();
        }
    }

    static List<RewardDef> Fight(bool won, decimal damage) =>
        SharedLogicCommand.BattleRewardModule.CalculateBattleReward(Result(won, damage, kills: 0));

    /// <summary>
    /// Crit has no row in the achievement table above, so its nine count for nothing in each test
    /// that uses this result.
    /// </summary>
    static BattleResultDescriptor Result(bool won, decimal damage, int kills) => new()
    {
        HasWin = won,
        EnemyDamageClamp01 = damage,
        Achievements = [new() { Type = AchievementType.ShipKills, Count = kills }, new() { Type = AchievementType.Crit, Count = 9 }],
    };

    /// <summary>
    /// Refills the list in place, so the definitions keep the same list object. The separate first
    /// row means that a table can't be left empty. A test that calls this on a running player
    /// restarts it before it relies on the new rows.
    /// </summary>
    static void Replace<T>(List<T> table, T first, params T[] more)
    {
        table.Clear();
        table.AddRange([first, .. more]);
    }
}
