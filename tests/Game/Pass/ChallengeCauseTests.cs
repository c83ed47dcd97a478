using Quill.Composition;
using Quill.Protocol.Configs;
using Quill.Referee.Damage;
using TamberLib.Fleet.Equipment;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Tables.Defs;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Events.Roulettes;
using Zeph.Hangar;
using Zeph.Hud;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Online.Backend;
using Zeph.Pass.Windows;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.Tests.Hangar;
using static TamberLib.Progress.Challenges.ChallengeType;
using Qualifier = TamberLib.Progress.Challenges.ChallengeParameter;
using Task = Quill.Tasks.Task;

namespace Zeph.Tests.Pass;

/// <summary>Every kind of challenge, advanced by the real action of a player.</summary>
public sealed class ChallengeCauseTests
{
    const string Silver = Shopping.Silver, Missile = "weapon_missile_m_velkar", Ship = "pawn_ship_destroyer_kessivar";
    const string Drone = "pawn_drone_wespil_1";
    const int Purse = 1_000_000, DamageToEach = 1200, SilverOfChallenge = 1000, SilverOfLevel = 5000;

    /// <summary>Out of reach of every cause, so that no challenge stops counting.</summary>
    const int Target = 100_000_000;

    static readonly int _MissilePrice = ItemCatalogue.Shipped.Find(Missile)!.Price!.Count;

    /// <summary>Rows that expect 0 ask for something other than what is done.</summary>
    static readonly Row[] _Table =
    [
        new(Cause.Victory, FinishBattle, 1),
        new(Cause.Victory, FinishBattle, 1, Qualifier.ShipType, "Destroyer"),
        new(Cause.Victory, FinishBattle, 0, Qualifier.ShipType, "Carrier"),
        new(Cause.Victory, FinishBattleValueMore, 0, Qualifier.Rank, "7"),
        new(Cause.Victory, FinishBattleValueMore, 1, Qualifier.Rank, "1"),
        new(Cause.Victory, WinBattle, 1, Qualifier.ShipType, "Destroyer"),
        new(Cause.Victory, ApplyDamage, 2 * DamageToEach),
        new(Cause.Victory, ApplyDamageByWeaponSlot, 2 * DamageToEach, Qualifier.WeaponType, "Turret"),
        new(Cause.Victory, ApplyDamageByWeaponSlot, 0, Qualifier.WeaponType, "Mortar"),
        new(Cause.Victory, ApplyDamageByPawnType, 2 * DamageToEach, Qualifier.ShipType, "Destroyer"),
        new(Cause.Victory, ApplyDamageOneBattle, 2 * DamageToEach),
        new(Cause.Victory, ApplyDamageOneBattleByWeaponSlot, 2 * DamageToEach, Qualifier.WeaponType, "Turret"),
        new(Cause.Victory, ApplyDamageOneBattleByPawnType, 2 * DamageToEach, Qualifier.ShipType, "Destroyer"),
        new(Cause.Victory, TargetDamageInBattle, 1),
        new(Cause.Victory, TargetDamageInBattleByWeaponSlot, 1, Qualifier.WeaponType, "Turret") { Threshold = 2 * DamageToEach },
        new(Cause.Victory, TargetDamageInBattleByPawnType, 1, Qualifier.ShipType, "Destroyer") { Threshold = 2 * DamageToEach },
        new(Cause.Victory, EarnAchievement, 2, Qualifier.AchievementType, "ShipKills"),
        new(Cause.Victory, EarnAchievementOneBattle, 2, Qualifier.AchievementType, "ShipKills"),
        new(Cause.Victory, EarnAchievementInBattle, 2, Qualifier.AchievementType, "ShipKills") { Threshold = 2 },
        new(Cause.Victory, Test, 0),
        new(Cause.Defeat, FinishBattle, 1),
        new(Cause.Defeat, WinBattle, 0),
        new(Cause.Defeat, ApplyDamage, DamageToEach),
        new(Cause.Defeat, TargetDamageInBattleByWeaponSlot, 0, Qualifier.WeaponType, "Turret") { Threshold = DamageToEach + 1 },
        new(Cause.TestDrive, EarnAchievement, 0, Qualifier.AchievementType, "ShipKills"),
        new(Cause.TestDrive, FinishBattle, 0),
        new(Cause.Season, CompleteBattlePassTask, 1),
        new(Cause.Season, GetRewardChallengeBattlePass, 1),
        new(Cause.Season, GetRewardBattlePass, 1),
        new(Cause.Season, EarnCurrency, SilverOfChallenge + SilverOfLevel, Qualifier.ItemId, Silver),
        new(Cause.Skip, CompleteBattlePassTask, 1),
        new(Cause.Skip, GetRewardChallengeBattlePass, 1),
        new(Cause.Skip, BuyItem, 0),
        new(Cause.Missile, BuyItem, 1, Qualifier.ItemId, Missile),
        new(Cause.Missile, BuyItem, 1, Qualifier.ItemType, "GuidedMissile"),
        new(Cause.Missile, BuyItem, 0, Qualifier.ItemType, "Torpedo"),
        new(Cause.Missile, SpendCurrency, _MissilePrice, Qualifier.ItemId, Silver),
        new(Cause.Missile, HavingCurrency, Purse - _MissilePrice, Qualifier.ItemId, Silver),
        new(Cause.Missile, EquipItem, 1, Qualifier.ItemId, Missile),
        new(Cause.Missile, SuccessUpgrade, 1, Qualifier.ItemType, "GuidedMissile"),
        new(Cause.Missile, SuccessUpgradeProjectileDamage, 1, Qualifier.ItemId, Missile),
        new(Cause.SlotScreen, BuyItem, 1),
        new(Cause.SlotScreen, EquipItem, 1),
        new(Cause.ArmouryForSlot, BuyItem, 1),
        new(Cause.ArmouryForSlot, EquipItem, 1),
        new(Cause.Merge, BuyItem, 0),
        new(Cause.Merge, EquipItem, 0),
        new(Cause.Shipyard, BuyShip, 1, Qualifier.ItemId, Ship),
        new(Cause.Shipyard, BuyRankShip, 1, Qualifier.Rank, "1"),
        new(Cause.Shipyard, BuyRankShip, 1, Qualifier.Rank, "2"),
        new(Cause.Shipyard, BuyRankShip, 0, Qualifier.Rank, "3"),
        new(Cause.DailySlot, DailyShop, 1, Qualifier.SlotId, "daily_1"),
        new(Cause.DailySlot, DailyShop, 1, Qualifier.ItemId, Silver),
        new(Cause.DailySlot, BuyItem, 1),
        new(Cause.Store, BuyItem, 1, Qualifier.ItemId, "camo_royal_wake"),
        new(Cause.Store, BuyItem, 2),
        new(Cause.Store, BuyShip, 1),
        new(Cause.Spin, RotateRoulette, 1, Qualifier.RouletteType, "Normal"),
        new(Cause.Spin, RotateRoulette, 0, Qualifier.RouletteType, "Premium"),
        new(Cause.TenSpins, RotateRoulette, 10, Qualifier.RouletteType, "Normal"),
    ];

    public enum Cause
    {
        Victory, Defeat, TestDrive, Season, Skip, Missile, SlotScreen, ArmouryForSlot, Merge, Shipyard, DailySlot, Store, Spin, TenSpins,
    }

    public static TheoryData<Cause> Causes => [.. Enum.GetValues<Cause>()];

    [Fact]
    public void The_table_and_the_handlers_know_every_kind_of_challenge()
    {
        var kinds = Enum.GetValues<ChallengeType>().Where(type => type != None);
        Assert.Equal(kinds, _Table.Select(row => row.Type).Distinct().Order());
        Assert.Equal(kinds, ChallengesServiceBase.HandlersTypes.Keys.Order());
    }

    [Theory]
    [MemberData(nameof(Causes))]
    public void A_cause_advances_the_challenges_that_ask_for_it(Cause cause)
    {
        var rows = Array.FindAll(_Table, row => row.Cause == cause);
        using var game = cause is Cause.Victory or Cause.Defeat or Cause.TestDrive ? Fight(cause, rows) : PlayInPort(cause, rows);
        game.App.Step(2);
        Assert.Equal(rows.Select(row => $"{row.Id}: {row.Expected}"), rows.Select(row => $"{row.Id}: {game.ProgressOf(row.Id)}"));
    }

    /// <summary>Adds the rows to the definitions, as daily challenges that are never drawn.</summary>
    static Action<Task> Defining(Row[] rows) => task =>
    {
        if (task is not LoadSharedLogic)
            return;
        var defs = CompositionRoot.Container.Require<Definitions>();
        defs.BattlePassDailyChallenges.AddRange(rows.Select(row => row.ToDef()));
        defs.BattlePassChallengeRewardDefs.FindAll(row => row.RewardItemId == Silver).ForEach(row => row.RewardCount = SilverOfChallenge);
        defs.BattlePassRewardDefs.FindAll(row => row.Level == 1 && row.ItemId == Silver).ForEach(row => row.Count = SilverOfLevel);
        defs.OnAfterDeserialize();
    };

    static void Begin(BootedGame game, Row[] rows)
    {
        foreach (var row in rows)
            game.Get<ChallengeModule>().StartChallenge(row.Id);
        SharedLogicCommand.PlayerInfoModule.LogIn(DevicePlatformType.Android);
        game.App.Step(2);
    }

    static BootedGame Fight(Cause cause, Row[] rows)
    {
        var start = new StartOptions(cause == Cause.TestDrive ? FirstContext.TestDrive : FirstContext.TeamBattle);
        var battle = new TestBattle(
            Defining(rows), start with { Map = Scenes.map_1_archipelago }, new AppOptions { Seed = 1, FrameSeconds = 0.05 },
            new("tarrick", 0, -260), new("tarrick", 90, -260, Team: 1), new("tarrick", 120, -260, Team: 1));
        battle.Get<AIService>().DisableAI();
        Begin(battle, rows);
        Shell(battle, victim: 1);
        if (cause == Cause.Victory)
            Shell(battle, victim: 2);
        if (cause == Cause.Defeat)
            battle.Hurt(player: 0);
        if (cause != Cause.TestDrive)
            battle.RunUntil(() => battle.Screen is MatchEndUIState, limitSeconds: 20);
        return battle;
    }

    /// <summary>Sinks a ship with the deck gun. The hit is reported to the statistics and to the room.</summary>
    static void Shell(TestBattle battle, int victim)
    {
        uint gun = battle.Get<WeaponConfigs>().Weapons
            .First(weapon => weapon.OwnerGameId == battle.ShipId(0) && weapon.EquipmentSlotType == (byte)EquipmentSlotType.Turret).GameId;
        battle.Room.Require<HealthService>().SetMaxHealth(battle.ShipId(victim), DamageToEach);
        battle.Get<IDamageStatistics>().AddDamage(battle.ShipId(victim), gun, -DamageToEach);
        RoomDamage.Report(gun, battle.ShipId(victim), DamageToEach);
        battle.Wait(0.5);
    }

    static BootedGame PlayInPort(Cause cause, Row[] rows)
    {
        var game = new BootedGame(new StartOptions(FirstContext.Menu), Defining(rows), new AppOptions { Date = Shopping.Noon });
        game.CloseWindows().Give(ExperienceConstants.ExperienceItemId, 20_000);
        if (cause is Cause.Season or Cause.Skip or Cause.Spin or Cause.TenSpins)
            game.WalkStages(3);
        game.Give(CurrencyConstants.UpgradeCurrencyItemId, Purse);
        game.Give(Silver, Purse - (int)game.Owned(Silver));
        if (cause == Cause.Season)
            game.ReachLevel(1);
        Begin(game, rows);
        Action<BootedGame> play = cause switch
        {
            Cause.Season => ClaimInSeason,
            Cause.Skip => SkipDaily,
            Cause.Missile => BuyFitAndUpgrade,
            Cause.SlotScreen => BuyForSlot,
            Cause.ArmouryForSlot => BuyForSlotInArmoury,
            Cause.Merge => Merge,
            Cause.Shipyard => BuyInShipyard,
            Cause.DailySlot => BuyInDailyShop,
            Cause.Store => BuyInStore,
            Cause.TenSpins => SpinTenTimes,
            _ => Spin,
        };
        play(game);
        return game;
    }

    static void ClaimInSeason(BootedGame game)
    {
        var screen = game.OpenPass(BattlePassTab.Challenges);
        string daily = game.Pass.CurrentDailyChallenges[0].Id;
        game.Complete(daily);
        game.Click(screen.ChallengeTab.GetChallenge(daily)!.ClaimButton);
        game.Click(screen.ChallengeTab.ViewButton);
        game.Wait(1);
        game.Click(screen.RewardsTab.Track.GetLevelRewardController(1)!.ClaimButton);
    }

    static void SkipDaily(BootedGame game)
    {
        game.Give(Shopping.Gold, Purse);
        var screen = game.OpenPass(BattlePassTab.Challenges);
        game.Click(screen.ChallengeTab.GetChallenge(game.Pass.CurrentDailyChallenges[0].Id)!.SkipButton);
        game.Click(game.InFront<SkipQuestWindow>().OkButton);
    }

    static void BuyFitAndUpgrade(BootedGame game)
    {
        game.Open<ItemShopUIState>();
        game.Click(game.Get<ItemShopPanel>().CardViews[Missile]);
        game.Buy(game.Get<ItemShopPanel>().BuyItemButton);

        OpenSlot(game, EquipmentSlotType.GuidedMissile);
        game.Fit(Missile);
        game.UpgradeDamage(times: 1);
    }

    static void BuyForSlot(BootedGame game)
    {
        OpenSlot(game, EquipmentSlotType.GuidedMissile);
        game.Click("Replace");
        game.Click(game.Get<ChangeSlotPanel>().RecommendedItems.Views[0]);
        game.Buy(game.Get<ChangeSlotPanel>().Buy.Button);
    }

    static void BuyForSlotInArmoury(BootedGame game)
    {
        OpenSlot(game, EquipmentSlotType.GuidedMissile);
        game.Click("Replace");
        game.Click(game.Get<ChangeSlotPanel>().ToShopButton);
        game.Click(game.Get<ItemShopPanel>().CardViews[Missile]);
        game.Buy(game.Get<ItemShopPanel>().BuyItemButton);
    }

    static void Merge(BootedGame game)
    {
        game.Give(Drone);
        game.Give(Drone);
        var drones = game.Get<InventoryService>().GetItemIds(Drone);
        game.RaiseToHighestLevel(drones[0]);
        game.OpenMerge(drones[0]);
        game.MergeWithSpare();
        Assert.Empty(game.Get<InventoryService>().GetItemIds(Drone));
    }

    static void OpenSlot(BootedGame game, EquipmentSlotType type)
    {
        string ship = game.Get<ShipService>().CurrentShipId!;
        var slots = game.Get<ShipSlotsEquipmentService>().GetPawnStateByItemId(ship);
        game.Get<ShipManageService>().SetShipItem(ship, slots.First(each => each.Slot.SlotType == type).Slot.Id);
        game.Open<ShipManageUIState>();
    }

    static void BuyInShipyard(BootedGame game)
    {
        game.Open<ShipsUIState>();
        Assert.True(game.Get<ShipShopMenuService>().TryGetShipCardView(Ship, out var card));
        game.Click(card);
        game.Buy(game.Get<ShipShopPanel>().Buy.Button);
    }

    static void BuyInDailyShop(BootedGame game)
    {
        game.Give(Shopping.Gold, Purse);
        game.Open<ShopUIState>();
        game.Buy(game.Get<ShopPanel>().RotatableShopItems.First().Button);
    }

    static void BuyInStore(BootedGame game)
    {
        game.Get<ShopService>().ShowPurchaseItemWindow("offer_flag_rank");
        game.Click(game.InFront<ConfirmPurchaseItemsWindow>().BuyButton);
        game.TellStore(TestStoreAnswer.Deliver);
        game.CloseWindows();
    }

    static void Spin(BootedGame game)
    {
        game.Get<MenuDropRouletteService>().OpenNormalTab();
        game.Wait();
        game.Click(game.Get<DropRoulettePanel>().StandartDropRouletteView.OneUnlockButton);
    }

    static void SpinTenTimes(BootedGame game)
    {
        game.Give(CurrencyConstants.NormalRouletteKeyId, 10);
        game.Get<MenuDropRouletteService>().OpenNormalTab();
        game.Wait();
        game.Click(game.Get<DropRoulettePanel>().StandartDropRouletteView.ManyUnlockButton);
    }

    sealed record Row(Cause Cause, ChallengeType Type, int Expected, Qualifier Qualifier = Qualifier.None, string Value = "")
    {
        public int Threshold { get; init; }
        public string Id => $"{Type} {Qualifier} {Value}";

        public BattlePassDailyChallenge ToDef() => new()
        {
            Id = Id,
            ChallengeType = Type,
            CollectAmount = Target,
            CollectType = Type == HavingCurrency ? CollectType.Current : CollectType.Sum,
            ParameterType = Qualifier,
            ParameterValue = Value,
            ExceedTarget = Threshold,
            DescriptionLocalizationId = "Challenge/Battles",
        };
    }
}
