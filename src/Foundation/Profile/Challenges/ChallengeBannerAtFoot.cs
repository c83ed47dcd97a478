using Zeph.UI;

namespace Zeph.Profile.Challenges;

/// <summary>
/// When added to a panel without space at its right edge, keeps the challenge banner at the bottom while the panel is visible.
/// </summary>
public sealed class ChallengeBannerAtFoot : Component
{
    UIPanel? _Panel;
    bool _IsAtFoot;

    protected override void OnFirstFrame() => _Panel = Object.Get<UIPanel>();

    /// <summary>Checks the panel in every frame, because it stays active when it is hidden.</summary>
    protected override void OnFrame() => Place(_Panel is { IsShown: true });

    protected override void OnDisabled() => Place(atFoot: false);

    void Place(bool atFoot)
    {
        if (atFoot == _IsAtFoot)
            return;

        _IsAtFoot = atFoot;
        App.Stage.Find<ChallengeNotificationWidget>()?.StandsAtFoot = atFoot;
    }
}
