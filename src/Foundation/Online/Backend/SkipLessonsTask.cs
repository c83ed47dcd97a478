using Quill.Tasks;
using TamberLib.Commands;
using TamberLib.Ships;
using TamberLib.Tutorials;
using VantorDI;

namespace Zeph.Online.Backend;

/// <summary>Leaves a player who has no ship yet where the lessons would: with the first free start ship, and the lessons done.</summary>
public sealed class SkipLessonsTask : AutoCompletedTask
{
    static readonly string[] _Lessons =
    [
        TutorialModule.FirstTutorialId, TutorialModule.FirstBattleTutorialId, TutorialModule.EquipItemTutorialId,
        TutorialModule.RookiePathTutorialId,
    ];

    [Dependency] readonly StartShipModule _StartShipModule = null!;
    [Dependency] readonly List<StartShipDef> _StartShips = null!;

    /// <summary>Skips only the lesson at sea: the ship is still to be chosen.</summary>
    public bool UpToFirstShip { get; init; }

    public static void Skip(List<StartShipDef> startShips)
    {
        foreach (string lesson in _Lessons)
            SharedLogicCommand.TutorialModule.CompleteTutorial(lesson);
        SharedLogicCommand.StartShipModule.AddStartShip(startShips.First(ship => ship.PremiumPackId == "").Id);
    }

    protected override void AutoCompletedRun()
    {
        if (UpToFirstShip)
            SharedLogicCommand.TutorialModule.CompleteTutorial(TutorialModule.FirstTutorialId);
        else if (!_StartShipModule.HasStartShip)
            Skip(_StartShips);
    }
}
