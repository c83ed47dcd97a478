using Quill.Composition;
using Quill.Tasks;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using Zeph.Profile.Tutorials;

namespace Zeph.Tests.Port;

/// <summary>Turns the new player of a starting game into one who owns everything and can use all of the port.</summary>
public static class FilledProfile
{
    const int Plenty = 9_999_999;

    /// <summary>Pass this to the start as the action before each task: it acts as soon as there is a profile.</summary>
    public static void Fill(Task next)
    {
        if (next is not SkipLessonsTask)
            return;
        var logic = CompositionRoot.Container.Require<ISharedLogic>();
        if (logic.GetModule<StartShipModule>().HasStartShip)
            return;

        var defs = CompositionRoot.Container.Require<Definitions>();
        SkipLessonsTask.Skip(defs.StartShipDefs);

        // When a season and a holiday begin, they take the keys and the tokens of the last ones.
        SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
        SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();
        logic.GetModule<InventoryModule>().AddItems(defs.InventoryItemDefs.Select(item => new AddItemRequest(item.Id, Plenty)));
        foreach (var (index, ship) in defs.StartShipDefs.Index())
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new() { ShipId = ship.Id, Kills = index, Damage = 123_456 });
    }
}
