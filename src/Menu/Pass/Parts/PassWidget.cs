namespace Zeph.Pass.Parts;

/// <summary>
/// A widget of the pass or the path. One claim sets off dozens of signals, so they only mark the widget as stale. It then refreshes once a
/// frame, and only while it can be seen.
/// </summary>
public abstract class PassWidget : ScreenWidget
{
    bool _IsStale = true;

    protected PassWidget(IElement parent)
    {
        parent.Box(GetType().Name).Add(this);
        Connect();
    }

    /// <summary>Shows the player's state as it is now.</summary>
    public virtual void Refresh() { }

    protected void RefreshOn<TSignal>() => Listen<TSignal>(_ => _IsStale = true);

    /// <summary>Refreshes on everything that changes the track: points, claims, the pass and the season.</summary>
    protected void RefreshWithTrack()
    {
        RefreshOn<BattlePassExperienceChangedSignal>();
        RefreshOn<BattlePassRewardClaimedSignal>();
        RefreshOn<BattlePassPremiumReceivedSignal>();
        RefreshOn<BattlePassSeasonChangedSignal>();
    }

    /// <summary>Refreshes on everything that changes the day's challenges.</summary>
    protected void RefreshWithDailies()
    {
        RefreshOn<ChallengeUpdatedSignal>();
        RefreshOn<BattlePassChallengeClaimedSignal>();
        RefreshOn<BattlePassNewDailiesStartedSignal>();
        RefreshOn<BattlePassChallengesCanceledSignal>();
    }

    /// <summary>Refreshes on everything that changes the rookie path.</summary>
    protected void RefreshWithPath()
    {
        RefreshOn<ChallengeUpdatedSignal>();
        RefreshOn<RookiePathChallengeClaimedSignal>();
        RefreshOn<RookiePathStageClaimedSignal>();
    }

    protected override void OnEnabled() => _IsStale = true;

    protected sealed override void OnLateFrame()
    {
        if (!_IsStale)
            return;
        _IsStale = false;
        Refresh();
    }
}
