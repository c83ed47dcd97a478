/*
 * Plays a repeatable career whose saves go to disk, until the process is killed. The constructor
 * loads or creates the profile in the given folder and injects the store, the settings and this
 * player's clock into the command processor. PlayUntilKilled then alternates one sync step with
 * one frame of commands and reports progress on the console. The time and the choice of the next
 * command derive from the command serial number and the state, so a career resumed from a save
 * goes on from where that save ended.
 */
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.Battles;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.State.SaveSystem;
using TamberLib.Tables;
using TamberLib.Tables.Defs;
using VantorDI;

namespace TamberLib.Simulated;

/// <summary>A player on the game's own store and command processor. Each command depends on the state that the previous one left.</summary>
public sealed class SavingPlayer : ITimeProvider, IDisposable
{
    const int CommandsPerFrame = 3, MinutesPerCommand = 10;

    /// <summary>Ends the process in case nobody kills it.</summary>
    const int MaxLifeMilliseconds = 60_000;

    static readonly BackendConnectionSettings _Settings = new();
    /// <summary>
    /// The same at each start, so that a restarted process asks the store for the same player.
    /// </summary>
    static readonly Guid _Id = new("0badc0de-0000-4000-8000-000000000500");

    readonly SqliteStorage _Storage;

    public SavingPlayer(string folder, Definitions defs)
    {
        _Storage = new SqliteStorage(folder, new MessageCoder(_Settings.AuthKey));
        Logic = new SharedLogicCore(LocalProfile.LoadOrCreate(_Storage, _Id), defs);
        new Container()
            .RegisterInstance<ISharedLogic>(Logic)
            .RegisterInstance<IStorage>(_Storage)
            .RegisterInstance<ITimeProvider>(this)
            .RegisterInstance(_Settings)
            .RegisterInstance(new Clock())
            .Inject(Processor);
    }

    public SharedLogicCore Logic { get; }
    public CommandProcessor Processor { get; } = new();
    public bool IsSynced => true;
    /// <summary>
    /// Follows the serial number and not the real clock: with number 6 it is 01:00 on 1 January
    /// 2027, in a resumed run too.
    /// </summary>
    public DateTime Now => new DateTime(2027, 1, 1).AddMinutes(MinutesPerCommand * Logic.CommandSerialNumber);

    /// <summary>Prints the number of each frame's last command as soon as the next frame's commands have waited for its save.</summary>
    public static int PlayUntilKilled(string folder)
    {
        var defs = Definitions.Load(ContentFiles.Shipped);
        Console.WriteLine(0);
        using var player = new SavingPlayer(folder, defs);
        player.PlayFrame();
        long end = Environment.TickCount64 + MaxLifeMilliseconds;
        while (Environment.TickCount64 < end)
        {
            // The number is taken between the sync step and the next frame, so it excludes the
            // commands of that frame. From number 0, the first turn prints 3 after the next three
            // commands have been executed.
            player.Processor.RunSyncStep();
            int saving = player.Logic.CommandSerialNumber;
            player.PlayFrame();
            Console.WriteLine(saving);
        }

        // Reached only when the time has run out, so this exit code tells that nobody killed the
        // process.
        return 1;
    }

    public void PlayFrame()
    {
        for (var i = 0; i < CommandsPerFrame; i++)
            Processor.Execute<object>(NextCommand());
    }

    public void Dispose() => _Storage.Dispose();

    ICommand NextCommand()
    {
        // The number modulo 4 picks the kind of command: 6 leaves 2 and buys goods[6 %
        // goods.Count]. Without a current ship, a start ship comes first, since two of the four
        // kinds need one.
        int number = Logic.CommandSerialNumber;
        if (Logic.GetModule<ShipModule>().CurrentShipId is not { } ship)
            return new StartShipModule_AddStartShip(Logic.Defs.StartShipDefs[0].Id);

        var inventory = Logic.GetModule<InventoryModule>();
        var goods = Logic.Defs.ShopItemDefs.FindAll(row => row.PriceItemId == CurrencyConstants.SoftCurrencyItemId);
        string stat = Logic.Defs.UpgradeDefs[number % Logic.Defs.UpgradeDefs.Count].StatId;
        return (number % 4) switch
        {
            0 => new BattleRewardModule_CalculateBattleReward(new BattleResultDescriptor { HasWin = true, EnemyDamageClamp01 = 0.5m }),
            1 => new BattleHistoryModule_AddBattleHistory(new() { ShipId = inventory.GetTemplateId(ship), Damage = number }),
            2 => new ShopModule_PurchaseItem(goods[number % goods.Count].Id),
            _ => new UpgradeItemModule_Upgrade(ship, stat, Logic.GetModule<UpgradeItemModule>().GetPossibleUpgradeId(ship, stat)),
        };
    }
}
