using Quill.Services;
using Quill.Signals;
using VantorDI;
using Zeph.Profile.Challenges;
using Zeph.Signals;

namespace Zeph.Tutorials.Soft;

/// <summary>Keeps the pointer on the rookie path's next goal: a reward that waits, or else the stage's first open challenge.</summary>
public sealed class RookiePathSoftTutorialService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SoftTutorialService _SoftTutorialService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    bool _Enabled;

    public bool HasUnclaimedReward => _RookiePathService.ActiveStage is { } stage
        && (_RookiePathService.GetStageCompleted(stage.Id) || _RookiePathService.FirstClaimable(_ChallengeService) is not null);

    public void Load()
    {
        _SignalBus.Subscribe<ChallengeUpdatedSignal>(OnChallengeUpdated, this);
        _SignalBus.Subscribe<RookiePathChallengeClaimedSignal>(_ => Decide(), this);
        _SignalBus.Subscribe<RookiePathStageClaimedSignal>(_ => Decide(), this);
    }

    public void Unload() => _SignalBus.UnSubscribeFromAll(this);

    /// <summary>Nothing is pointed at before this, so that a lesson has the port to itself.</summary>
    public void OnLoad()
    {
        _Enabled = true;
        Decide();
    }

    void OnChallengeUpdated(ChallengeUpdatedSignal update)
    {
        if (update.Completed && _RookiePathService.GetChallengeStage(update.Id) is not null)
            Decide();
    }

    void Decide()
    {
        if (!_Enabled)
            return;

        var open = _RookiePathService.ActiveStage?.Challenges.FirstOrDefault(each => !_ChallengeService.GetChallengeCompleted(each.Id));
        if (HasUnclaimedReward)
            _SoftTutorialService.StartClaimRookieRewardTutorial();
        else if (open is not null)
            _SoftTutorialService.StartTutorial(open.ChallengeType, open.ParameterValue);
        else
            _SoftTutorialService.StopTutorial();
    }
}

static class ClaimableChallenges
{
    /// <summary>The id of the active stage's first challenge that is done and not yet claimed.</summary>
    public static string? FirstClaimable(this RookiePathService path, ChallengeService challenges) => path.ActiveStage is { } stage
        ? stage.Challenges.Select(each => each.Id)
            .FirstOrDefault(id => challenges.GetChallengeCompleted(id) && !path.GetChallengeClaimed(stage.Id, id))
        : null;
}
