/*
 * Fills a challenge row and adds a button that leads to the challenge. The constructor wires both
 * actions once; Show reads phase, progress and reward anew, so one row can serve different
 * challenges over time.
 */
using TamberLib.Progress.RookiePath;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Rookie;

/// <summary>One challenge of the active stage, with a button that leads to where it is done.</summary>
public sealed class RookiePathChallengeWidget : ChallengeRow
{
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;

    public RookiePathChallengeWidget(IElement parent) : base(parent)
    {
        OnClaimReward = _MenuRookiePathService.ClaimChallengeReward;
        // Id is read at the click, because no challenge has been shown yet when the button is
        // made.
        GoToButton = Actions.Button("", () => _MenuRookiePathService.GoToChallenge(Id), icon: "arrow_right").Says("RookiePathPanel/Go");
    }

    public Button GoToButton { get; }

    public void Show(RookiePathChallengeDef def)
    {
        var phase = _RookiePathService.PhaseOf(def, _ChallengeService);
        var rewards = _RookiePathService.RookiePathRewards[def.RewardId].AsItems();
        Show(def, _ChallengeService.GetChallengeProgress(def.Id), phase, rewards, Palette.Info);
        // A completed or claimed challenge has no button, even if it has a place to go to.
        GoToButton.Shown(phase == ChallengePhase.Running && _MenuRookiePathService.CanGoTo(def));
    }
}
