using System.Diagnostics;
using System.Globalization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;

namespace TamberLib.Simulated;

/// <summary>A player who owns everything, and so has the profile that is slowest to change and to save.</summary>
public static class RichPlayer
{
    /// <summary>The name that <see cref="TimeCommands"/> gives to a command that follows another in the next frame.</summary>
    public const string Spin = "spin";

    const int Plenty = 1_000_000, SpinsInRow = 10;

    /// <summary>The shortest time that a start takes, and the time from one click to the next.</summary>
    static readonly TimeSpan _UntilPort = TimeSpan.FromSeconds(1), _BetweenCommands = TimeSpan.FromSeconds(0.1);
    static readonly TimeSpan _Frame = TimeSpan.FromSeconds(1.0 / 60);

    /// <summary>Saves the profile in a folder, with all its items upgraded and a season, a roulette and the shops running.</summary>
    /// <returns>Its size in bytes.</returns>
    public static int SaveIn(string folder, Definitions defs)
    {
        using var player = new SavingPlayer(folder, defs);
        ICommand[] opening =
        [
            new RookiePathModule_TryStartChallenges(), new BattlePassModule_TryToStartSeasonSwitch(), new BattlePassModule_SwitchSeason(),
            new DropRouletteModule_RefreshDropRoulette(), new RotatableShopModule_TryFreeRotate(), new ZephShopModule_TryFreeRotateShop(),
        ];
        foreach (var command in opening)
            player.Processor.Execute<object>(command);

        var inventory = player.Logic.GetModule<InventoryModule>();
        inventory.AddItems(defs.InventoryItemDefs.Select(item => new AddItemRequest(item.Id, Plenty)));
        var allSteps = Enumerable.Repeat(UpgradeType.Normal, UpgradeItemModule.DefaultMaxUpgradeCount);
        foreach (var (itemId, upgrades) in player.Logic.GetModule<UpgradeItemModule>().State.States)
        {
            var family = inventory.GetItemDef<ZephInventoryItemDef>(itemId)!.ItemSubType;
            foreach (var stat in defs.UpgradeDefs.Where(row => row.ItemSubtype == family))
                upgrades.FindOrAdd(stat.StatId).Upgrades = [.. allSteps];
        }

        player.Processor.Flush();
        return player.Logic.SerializedState.Length;
    }

    /// <summary>
    /// Starts as the game does and gives each everyday command once, as a player does: none has run before in this process. Prints the name
    /// of each, the milliseconds that it took from its frame, how many of them were work, and how long it took to reach the disk. More
    /// spins of the roulette follow, one a frame: each of them waits for the save of the previous one.
    /// </summary>
    public static int TimeCommands(string folder)
    {
        using var player = new SavingPlayer(folder, Definitions.Load(ContentFiles.Shipped));
        new Thread(() => CommandWarmUp.Run(player.Logic.Defs)) { IsBackground = true }.Start();
        Give(new GameVersionModule_ApplicationVersionLoaded("1"));
        Give(new PlayerInfoModule_LogIn(DevicePlatformType.Android));
        Thread.Sleep(_UntilPort);

        List<string> lines = [];
        foreach (var command in EverydayCommands(player))
        {
            Thread.Sleep(_BetweenCommands);
            double workBefore = ThreadWork.Milliseconds;
            long start = Stopwatch.GetTimestamp();
            Give(command);
            string inFrame = MillisecondsSince(start);
            string work = InText(ThreadWork.Milliseconds - workBefore);
            player.Processor.WaitForSave();
            lines.Add($"{command.GetType().Name} {inFrame} {work} {MillisecondsSince(start)}");
        }

        for (int spin = 0; spin < SpinsInRow; spin++)
        {
            Thread.Sleep(_Frame);
            long start = Stopwatch.GetTimestamp();
            Give(new DropRouletteModule_RotateNormalRoulette(1));
            lines.Add($"{Spin} {MillisecondsSince(start)}");
        }

        lines.ForEach(Console.WriteLine);
        return 0;

        static string MillisecondsSince(long start) => InText(Stopwatch.GetElapsedTime(start).TotalMilliseconds);

        static string InText(double milliseconds) => milliseconds.ToString(CultureInfo.InvariantCulture);

        void Give(ICommand command)
        {
            if (player.Processor.Execute<object>(command) is false or PurchaseResult.Error or PurchaseResult.NotEnoughCurrency
                or UpgradeResult.Error or UpgradeResult.NotEnoughCurrency or UpgradeResult.MaxUpgrades)
            {
                throw new InvalidOperationException($"{command} was refused, and a refusal costs next to nothing.");
            }

            player.Processor.RunSyncStep();
        }
    }

    static ICommand[] EverydayCommands(SavingPlayer player)
    {
        var logic = player.Logic;
        string ship = logic.GetModule<ShipModule>().CurrentShipId!;
        string stat = logic.Defs.UpgradeDefs.First(row => row.ItemSubtype == InventoryItemSubtype.Ship).StatId;
        string weapon = logic.Defs.InventoryItemDefs
            .First(item => item.Type == ItemConstants.WeaponType && logic.Defs.ShopItemDefDict.ContainsKey(item.Id)).Id;
        var pass = logic.GetModule<BattlePassModule>();
        string reward = pass.AllCurrentSeasonRewards.First(row => pass.CanClaimReward(row, pass.GetCurrentLvl())).Id;
        return
        [
            new ChallengeModule_AddProgress(new ChallengeEvent { ChallengeType = ChallengeType.FinishBattle, Amount = 1 }),
            new BattleRewardModule_CalculateBattleReward(new BattleResultDescriptor { HasWin = true, EnemyDamageClamp01 = 1 }),
            new BattleHistoryModule_AddBattleHistory(new() { ShipId = logic.GetModule<InventoryModule>().GetTemplateId(ship), Kills = 1 }),
            new ShopModule_PurchaseItem(weapon),
            new UpgradeItemModule_Upgrade(ship, stat, logic.GetModule<UpgradeItemModule>().GetPossibleUpgradeId(ship, stat)),
            new EquipmentModule_UnEquipItem(ship, ShipEquipStrategy.ShipSlot),
            new EquipmentModule_EquipItem(ship, ShipEquipStrategy.ShipSlot),
            new DropRouletteModule_RotateNormalRoulette(1),
            new BattlePassModule_TakeReward(reward, showItemReceivedWindow: true, autoClaimed: false),
            new DailyRewardModule_TryClaimDailyReward(),
        ];
    }
}
