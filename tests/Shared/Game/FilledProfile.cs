using Quill.Composition;
using Quill.Tasks;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.State.Commands;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using Zeph.Profile.Tutorials;

namespace Zeph.Tests.Port;

/// <summary>Makes the new player of a starting game one who owns everything, and to whom all of the port is open.</summary>
public static class FilledProfile
{
    const int Plenty = 9_999_999;

    /// <summary>To be given to the start as what runs before each task: it acts as soon as there is a profile.</summary>
    public static void Fill(Task next)
    {
        if (next is not SkipLessonsTask)
            return;
        var logic = CompositionRoot.Container.Require<ISharedLogic>();
        if (logic.GetModule<StartShipModule>().HasStartShip)
            return;

        var defs = CompositionRoot.Container.Require<Definitions>();
        SkipLessonsTask.Skip(defs.StartShipDefs);

        // A season and a holiday that begin take the keys and the tokens of the last.
        SharedLogicCommand.DropRouletteModule.RefreshDropRoulette();
        SharedLogicCommand.HolidayEventModule.UpgradeForCurrentEvent();
        logic.GetModule<InventoryModule>().AddItems(defs.InventoryItemDefs.Select(item => new AddItemRequest(item.Id, Plenty)));
        foreach (var (index, ship) in defs.StartShipDefs.Index())
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new() { ShipId = ship.Id, Kills = index, Damage = 123_456 });
    }
}
