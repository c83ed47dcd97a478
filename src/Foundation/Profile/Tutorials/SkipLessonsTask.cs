using Quill.Tasks;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;

namespace Zeph.Profile.Tutorials;

/// <summary>The lessons for new players that a start skips.</summary>
public enum SkippedLessons { None, AtSea, All }

/// <summary>For a start at a given place: puts a new player where the lessons before that place would have led.</summary>
public sealed class SkipLessonsTask(SkippedLessons skipped) : AutoCompletedTask
{
    static readonly string[] _Lessons =
    [
        TutorialModule.FirstTutorialId, TutorialModule.FirstBattleTutorialId, TutorialModule.EquipItemTutorialId,
        TutorialModule.RookiePathTutorialId,
    ];

    [Dependency] readonly StartShipModule _StartShipModule = null!;
    [Dependency] readonly List<StartShipDef> _StartShips = null!;

    /// <summary>Marks all lessons as done, and gives the player the first free start ship.</summary>
    public static void Skip(List<StartShipDef> startShips)
    {
        foreach (string lesson in _Lessons)
            SharedLogicCommand.TutorialModule.CompleteTutorial(lesson);
        SharedLogicCommand.StartShipModule.AddStartShip(startShips.First(ship => ship.PremiumPackId == "").Id);
    }

    protected override void AutoCompletedRun()
    {
        if (skipped is SkippedLessons.AtSea)
            SharedLogicCommand.TutorialModule.CompleteTutorial(TutorialModule.FirstTutorialId);
        else if (skipped is SkippedLessons.All && !_StartShipModule.HasStartShip)
            Skip(_StartShips);
    }
}
