using System.Collections;
using Vantor.Interface;
using Zeph.UI;
using Zeph.UI.Animations;

namespace Zeph.Profile.Challenges;

/// <summary>Slides in a banner when a challenge has advanced, fills its bar, and makes way for the next one.</summary>
public sealed class ChallengeNotificationWidget : ScreenWidget
{
    const float SliderSpeed = 4, CompleteSeconds = 0.45f, HoldSeconds = 1.6f;

    /// <summary>The end of a battle advances half a dozen challenges at once.</summary>
    const float HurriedHoldSeconds = 0.5f;

    [Dependency] readonly ChallengeNotificationService _NotificationService = null!;
    [Dependency] readonly ChallengeIconConfig _IconsConfig = null!;

    /// <summary>Null until the first notification.</summary>
    ChallengeBanner? _Banner;
    Routine? _Show;

    public ChallengeNotificationWidget(IElement parent) => parent.Box("challenge banner").Stretch().Add(this);

    /// <summary>The content of the banner; null between two banners.</summary>
    public ChallengeNotificationData? Current { get; private set; }

    /// <summary>See <see cref="ChallengeBannerAtFoot"/>.</summary>
    public bool StandsAtFoot
    {
        get;
        set
        {
            field = value;
            _Banner?.StandsAtFoot = value;
        }
    }

    protected override void OnFirstFrame() => Connect();

    protected override void OnFrame()
    {
        if (Current is null && App.Graphics.Curtains.Count == 0 && _NotificationService?.ProvideNotificationData() is { } notification)
            RunNotification(notification);
    }

    protected override void OnDisabled()
    {
        _Show?.Stop();
        Done();
    }

    void RunNotification(ChallengeNotificationData notification)
    {
        Current = notification;
        _Banner ??= new ChallengeBanner(this) { StandsAtFoot = StandsAtFoot };
        _Banner.Shown(true).Show(notification.Def, notification.Progress, _IconsConfig.GetIcon(notification.Def.Id));
        _Show = Start(Play(_Banner, notification));
    }

    IEnumerator Play(ChallengeBanner banner, ChallengeNotificationData notification)
    {
        banner.Bar.Fill = notification.Def.ShareDone(notification.PreviousProgress);
        yield return Motion.Over(Motion.ToastIn, share => banner.Slide(Motion.EaseOut(share)));
        yield return SliderAnimation.AnimateRoutine(banner.Bar, notification.Def.ShareDone(notification.Progress), SliderSpeed);
        if (notification.Complete)
        {
            banner.ShowComplete(notification.Def);
            yield return Motion.Over(CompleteSeconds, share => banner.Shine(1 - Motion.EaseOut(share)));
        }

        yield return Wait.RealSeconds(_NotificationService.QueuedCount > 0 ? HurriedHoldSeconds : HoldSeconds);
        yield return Motion.Over(Motion.ToastOut, share => banner.Slide(1 - Motion.EaseIn(share)));
        Done();
    }

    void Done()
    {
        Current = null;
        _Banner.IfAlive()?.Shown(false);
    }
}
