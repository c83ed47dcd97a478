using Vantor.Interface;

namespace Zeph.Profile.Challenges;

/// <summary>The canvas for progress announcements, both in battle and in port.</summary>
public sealed class ChallengeNotificationOverlay : Component
{
    /// <summary>Above screens and their windows, and below the loading screen.</summary>
    const int Order = Ui.MenuOrder - 100;

    [Template("Prefabs/UI/ChallengeNotificationOverlayCanvas")]
    static SceneObject Build()
    {
        var canvas = Ui.Screen("ChallengeNotificationOverlayCanvas", Order);
        canvas.MaxWidth = Metrics.MaxCanvasWidth;
        new ChallengeNotificationWidget(canvas);
        return canvas.Add(new ChallengeNotificationOverlay()).Object;
    }
}
