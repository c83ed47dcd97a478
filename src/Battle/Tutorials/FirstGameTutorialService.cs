using TamberLib.Commands;
using TamberLib.Tutorials;
using VantorDI;

namespace Zeph.Tutorials;

/// <summary>The lesson of the first battle is learnt by fighting one to its result.</summary>
public sealed class FirstGameTutorialService
{
    [Dependency] readonly TutorialModule _TutorialModule = null!;

    public void CompleteTutorial()
    {
        if (!_TutorialModule.IsTutorialComplete(TutorialModule.FirstBattleTutorialId))
            SharedLogicCommand.TutorialModule.CompleteTutorial(TutorialModule.FirstBattleTutorialId);
    }
}
