/*
 * Leads through the rookie path: to port, into the path's screen, through the claims and on to the
 * ships. The conditions read the current screen or the claim state, so a cue that is already met
 * passes without a highlight. Widgets come from MenuRookiePathService on each call, and a null one
 * counts as a missing control.
 */
using System.Collections;
using Zeph.Hangar;
using Zeph.Pass;
using Zeph.Pass.Rookie;
using Zeph.Profile.Challenges;
using Zeph.Profile.Tutorials;
using Zeph.Shell.Port;

namespace Zeph.Tutorials;

public sealed class RookiePathTutorialToPortStep : MenuTutorialStep
{
    public override IEnumerator Run() => PointAt(ToTab<PortUIState>("Port"));
}

public sealed class RookiePathTutorialToRookiePathStep : MenuTutorialStep
{
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;

    public override IEnumerator Run() =>
        PointAt(new Cue(() => _MenuRookiePathService.PortWidget?.MainButton, _UIPanelService.IsCurrentState<RookiePathUIState>, StepId));
}

/// <summary>Has the player claim every challenge that is done, one after another.</summary>
public sealed class RookiePathTutorialClaimChallengesRewardsStep : MenuTutorialStep
{
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;

    public override IEnumerator Run()
    {
        // FindAll makes its own list before the first claim, so claims cannot disturb the loop,
        // and challenges completed later are not included.
        foreach (string id in _MenuRookiePathService.GetChallengeList().FindAll(IsClaimable))
        {
            // Ends once the claim is recorded. If the button stays missing, the loop moves on to
            // the next challenge.
            yield return PointAt(new Cue(() => _MenuRookiePathService.GetChallengeWidget(id)?.ClaimButton, () => !IsClaimable(id), StepId)
            {
                Reading = () => _MenuRookiePathService.GetChallengeWidget(id),
            });
            // The reward window must go first, because controls outside an open window are not
            // highlighted.
            yield return TakeReward();
        }
    }

    bool IsClaimable(string id) =>
        _ChallengeService.GetChallengeCompleted(id) && !_RookiePathService.GetChallengeClaimed(TutorialService.TargetStage, id);
}

/// <summary>Shows the way from a challenge to the place where it can be done.</summary>
public sealed class RookiePathTutorialToBuyShipStep : MenuTutorialStep
{
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;

    public override IEnumerator Run() => PointAt(new Cue(() => Row()?.GoToButton, _UIPanelService.IsCurrentState<ShipsUIState>, StepId)
    {
        Reading = Row,
    });

    RookiePathChallengeWidget? Row() => _MenuRookiePathService.GetChallengeWidget(TutorialService.BuyShipChallenge);
}
