namespace Zeph.Profile.Challenges;

/// <summary>Where progress in challenges is announced.</summary>
[NotBuilt]
public sealed class ChallengeNotificationOverlay : Component
{
    [Template("Prefabs/UI/ChallengeNotificationOverlayCanvas")]
    static SceneObject Build() => new SceneObject("ChallengeNotificationOverlayCanvas").Add(new ChallengeNotificationOverlay()).Object;
}
