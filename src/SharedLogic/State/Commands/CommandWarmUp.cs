/*
 * Plays a short scripted session on one private SharedLogicCore: entering port, finishing a
 * battle, fitting out the ship and claiming rewards. The four stages share the state in that core
 * and run in this order, since later ones use the ship, items and season that earlier ones set up.
 * Execute encodes each record through CommandTable, processes it, serializes the state and fires
 * the events, without CommandProcessor or storage. Nothing here catches exceptions, so definitions
 * that lack an expected row end the run.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Challenges;
using TamberLib.Tables;
using TamberLib.Tables.Defs;

namespace TamberLib.State.Commands;

/// <summary>
/// Runs the everyday commands once, for a player who is discarded afterwards. Even in a build that is compiled ahead of time, some of their
/// code is compiled at its first use. That takes ten times as long as the command itself and would cost a frame at the first reward,
/// purchase and upgrade.
/// </summary>
public sealed class CommandWarmUp
{
    const int Plenty = 1_000_000;

    /// <summary>Any day will do.</summary>
    static readonly DateTime _Day = new(2030, 1, 1);

    readonly SharedLogicCore _Logic;

    CommandWarmUp(Definitions defs) => _Logic = new SharedLogicCore(DefaultStateFactory.MakeDefaultState(Guid.Empty), defs);

    Definitions Defs => _Logic.Defs;

    InventoryModule Inventory => _Logic.GetModule<InventoryModule>();

    public static void Run(Definitions defs)
    {
        var warmUp = new CommandWarmUp(defs);
        warmUp.EnterPort();
        warmUp.FinishBattle();
        warmUp.FitOut();
        warmUp.Claim();
    }

    void EnterPort()
    {
        // First throws if no start ship matches. FitOut later relies on there being a current
        // ship.
        Execute(new StartShipModule_AddStartShip(Defs.StartShipDefs.First(ship => ship.PremiumPackId == "").Id));
        Execute(new RookiePathModule_TryStartChallenges());
        Execute(new BattlePassModule_TryToStartSeasonSwitch());
        Execute(new BattlePassModule_SwitchSeason());
        Execute(new DropRouletteModule_RefreshDropRoulette());
        Execute(new RotatableShopModule_TryFreeRotate());
        // Calls the module directly instead of running a command, to stock up before the purchase
        // and upgrades in FitOut.
        Inventory.AddItems(Defs.InventoryItemDefs.Where(item => item.Stackable).Select(item => new AddItemRequest(item.Id, Plenty)));
    }

    void FinishBattle()
    {
        List<BattleAchievement> deeds = [new() { Type = AchievementType.ShipKills, Count = 1 }];
        Dictionary<ChallengeParameter, string> details = new() { [ChallengeParameter.ShipType] = "" };
        var victory = new ChallengeEvent { ChallengeType = ChallengeType.WinBattle, Amount = 1, Parameters = details };
        Execute(new ChallengeModule_AddProgress(victory));
        Execute(new BattleRewardModule_CalculateBattleReward(new() { HasWin = true, EnemyDamageClamp01 = 1, Achievements = deeds }));
        Execute(new BattleHistoryModule_AddBattleHistory(new() { Achievements = deeds }));
    }

    void FitOut()
    {
        string ship = _Logic.GetModule<ShipModule>().CurrentShipId!;
        Execute(new ShopModule_PurchaseItem(Defs.ShopItemDefs.First(item => item.PriceItemId == CurrencyConstants.SoftCurrencyItemId).Id));
        // Taking the ship out of its slot first leaves the equip command a real change to make.
        Execute(new EquipmentModule_UnEquipItem(ship, ShipEquipStrategy.ShipSlot));
        Execute(new EquipmentModule_EquipItem(ship, ShipEquipStrategy.ShipSlot));

        // Chance decides only the attempts after those whose outcome is fixed.
        string stat = Defs.UpgradeDefs.First(row => row.ItemSubtype == InventoryItemSubtype.Ship).StatId;
        // The bound is inclusive: with 3 fixed rows, attempts 0 to 3 make four upgrades, one more
        // than there are rows.
        for (int attempt = 0; attempt <= Defs.FixedUpgradeDefs.Count; attempt++)
        {
            Execute(new UpgradeItemModule_AddUpgradeChance(ship, stat));
            // The target is read again on each pass, because the previous upgrade may have moved
            // it.
            Execute(new UpgradeItemModule_Upgrade(ship, stat, _Logic.GetModule<UpgradeItemModule>().GetPossibleUpgradeId(ship, stat)));
        }
    }

    void Claim()
    {
        var pass = _Logic.GetModule<BattlePassModule>();
        Execute(new DropRouletteModule_RotateNormalRoulette(1));
        Execute(new DropRouletteModule_RotatePremiumRoulette(1));
        Execute(new DailyRewardModule_TryClaimDailyReward());
        // The index throws on an empty list, so EnterPort must have started a season with rewards.
        Execute(new BattlePassModule_TakeReward(pass.AllCurrentSeasonRewards[^1].Id, showItemReceivedWindow: false, autoClaimed: false));

        // Kept in a variable so that completing and claiming address the same challenge.
        string daily = pass.CurrentDailyChallenges[0].Id;
        Execute(new ChallengeModule_ForceCompleteChallenge(daily, silent: false));
        Execute(new BattlePassModule_ClaimChallengeReward(daily));
    }

    /// <summary>Everything that a command goes through, except the disk.</summary>
    void Execute(ICommand command)
    {
        // The result is dropped, so a command that merely returns a refusal does not stop the
        // warm-up.
        _Logic.Process<object>(new Command
        {
            Timestamp = _Day.Ticks,
            SerialNumber = _Logic.CommandSerialNumber + 1,
            SerializedCommandData = CommandTable.Encode(_Logic.Serializer, command),
        });
        // Read only for the work of its getter, which a save needs too.
        _ = _Logic.SerializedState;
        _Logic.FireEvents();
    }
}
