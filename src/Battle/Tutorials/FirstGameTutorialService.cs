using TamberLib.Progress.Players;
using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

/// <summary>
/// The lesson of the first battle, which is completed by fighting one to its result or leaving it. If the game is closed instead, the next
/// start leads into battle again.
/// </summary>
public sealed class FirstGameTutorialService
{
    [Dependency] readonly TutorialService _TutorialService = null!;

    public void CompleteTutorial() => _TutorialService.CompleteTutorial(TutorialModule.FirstBattleTutorialId);
}
