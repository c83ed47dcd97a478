namespace Zeph.Profile.Challenges;

/// <summary>Added to a screen that has no room at its right edge, it keeps the challenge banner at the foot while it shows.</summary>
public sealed class ChallengeBannerAtFoot : Component
{
    ChallengeNotificationWidget? _Banner;

    protected override void OnEnabled()
    {
        _Banner = App.Stage.Find<ChallengeNotificationWidget>();
        _Banner?.StandsAtFoot = true;
    }

    protected override void OnDisabled() => _Banner.IfAlive()?.StandsAtFoot = false;
}
