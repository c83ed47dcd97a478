using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using Zeph.Pass;
using Zeph.Profile.Tutorials;
using Zeph.Tutorials.Soft;

namespace Zeph.Tutorials;

public sealed class RookiePathTutorialController : TutorialController<TutorialStepBase>
{
    public override string TutorialId => TutorialModule.RookiePathTutorialId;
}

/// <summary>
/// Shows the rookie path: two of its challenges are done for the player, who claims them and is shown the next goal. It counts as done
/// with the first claim.
/// </summary>
public sealed class RookiePathTutorialService : MenuTutorialService<RookiePathTutorialController>
{
    [Dependency] readonly RookiePathSoftTutorialService _RookiePathSoftTutorialService = null!;
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;
    [Dependency] readonly BattlePassService _Pass = null!;

    public override void Load()
    {
        foreach (string challenge in TutorialService.TargetRewardChallenges)
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(challenge, silent: true);
        _MenuRookiePathService.PortWidget?.Refresh();
        _SignalBus.Subscribe<RookiePathChallengeClaimedSignal>(
            _ => _TutorialService.CompleteTutorial(TutorialModule.RookiePathTutorialId), this);
    }

    protected override void OnTutorialComplete(string tutorialId)
    {
        // Otherwise a player who comes to port for a lesson would get the first season only after the next battle.
        _Pass.OnLoad();
        _RookiePathSoftTutorialService.OnLoad();
        base.OnTutorialComplete(tutorialId);
    }

    [Template("Prefabs/TutorialsViews/MenuRookiePathTutorial")]
    static SceneObject BuildView() => new SceneObject("MenuRookiePathTutorial").Add(new TutorialView())
        .Add(new RookiePathTutorialToPortStep())
        .Add(new RookiePathTutorialToRookiePathStep())
        .Add(new RookiePathTutorialClaimChallengesRewardsStep())
        .Add(new RookiePathTutorialToBuyShipStep()).Object;
}
