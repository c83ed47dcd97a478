using System.Collections;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.UI;
using Zeph.UI.Animations;

namespace Zeph.Profile.Challenges;

/// <summary>The banner that slides in when a challenge has advanced, fills its bar, and makes way for the next one.</summary>
public sealed class ChallengeNotificationWidget : ScreenWidget
{
    const float Width = 500, Height = 84, EmblemSize = 52;

    /// <summary>The banner is at the right edge, below the map in battle and the shop items in port.</summary>
    const float Margin = 40, FromTop = 420, FromFoot = 20;
    const float SliderSpeed = 4, CompleteSeconds = 0.45f, HoldSeconds = 1.6f;

    /// <summary>The end of a battle advances half a dozen challenges at once.</summary>
    const float HurriedHoldSeconds = 0.5f;

    [Dependency] readonly ChallengeNotificationService _NotificationService = null!;
    [Dependency] readonly ChallengeIconConfig _IconsConfig = null!;

    Shape _Plate = null!, _Disc = null!, _Flash = null!;
    CanvasGroup _Group = null!;
    Icon _Emblem = null!;
    Text _Source = null!, _Title = null!, _Progress = null!;
    Bar _Bar = null!;
    Routine? _Banner;
    float _Shown;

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
            if (Current is not null)
                Slide(_Shown);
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
        _Banner?.Stop();
        Done();
    }

    void BuildPlate()
    {
        _Plate = this.Plate(Palette.Ink800.WithAlpha(0.94f), Metrics.PanelCorner).BlendedTo(Palette.Ink900.WithAlpha(0.96f))
            .Shadowed(Shadow.Menu).Sized(Width, 0).AsRow(14, new Insets(16, 12, 20, 16));
        _Plate.Add(new LayoutElement { MinHeight = Height });
        _Group = _Plate.Add(new CanvasGroup());
        _Flash = _Plate.Plate(Color.Clear, Metrics.PanelCorner).Stretch();
        _Disc = _Plate.Disc(Color.Clear, EmblemSize);
        _Emblem = _Disc.Icon("medal", 28);

        var lines = _Plate.Column(2).Grow();
        var head = lines.Row(12);
        _Source = head.Label("", TextStyle.SmallLabel).Grow();
        _Progress = head.Label("", TextStyle.Figure(16));
        _Title = lines.Paragraph("", TextStyle.Row, Palette.TextHi);
        lines.Box("gap").Sized(0, 4);
        _Bar = lines.Bar(Palette.Info, 6);
    }

    void RunNotification(ChallengeNotificationData notification)
    {
        if (_Plate is null)
            BuildPlate();
        Current = notification;
        _Plate!.Shown(true);
        _Title.Describes(notification.Def);
        _Progress.SaysProgress(notification.Progress, notification.Def.CollectAmount);
        Dress(notification.Def, isComplete: false);
        _Banner = Start(Play(notification));
    }

    void Dress(ChallengeDef def, bool isComplete)
    {
        var accent = isComplete ? Palette.Signal : Palette.Info;
        _Source.Color = isComplete ? accent : Palette.TextMid;
        _Source.Says((def is BattlePassDailyChallenge, isComplete) switch
        {
            (true, false) => "Challenge/Banner/Daily",
            (true, true) => "Challenge/Banner/DailyDone",
            (false, false) => "Challenge/Banner/Path",
            (false, true) => "Challenge/Banner/PathDone",
        });
        _Plate.Bordered(isComplete ? accent : Palette.Line.WithAlpha(0.22f));
        _Disc.Color = isComplete ? accent : accent.WithAlpha(0.18f);
        _Emblem.IconName = isComplete ? "check" : _IconsConfig.GetIcon(def.Id);
        _Emblem.Color = isComplete ? Palette.OnSignal : accent;
        _Bar.Filling.Color = accent;
    }

    IEnumerator Play(ChallengeNotificationData notification)
    {
        _Bar.Fill = notification.Def.ShareDone(notification.PreviousProgress);
        yield return Motion.Over(Motion.ToastIn, share => Slide(Motion.EaseOut(share)));
        yield return SliderAnimation.AnimateRoutine(_Bar, notification.Def.ShareDone(notification.Progress), SliderSpeed);
        if (notification.Complete)
        {
            Dress(notification.Def, isComplete: true);
            yield return Motion.Over(CompleteSeconds, share => Shine(1 - Motion.EaseOut(share)));
        }

        yield return Wait.RealSeconds(_NotificationService.QueuedCount > 0 ? HurriedHoldSeconds : HoldSeconds);
        yield return Motion.Over(Motion.ToastOut, share => Slide(1 - Motion.EaseIn(share)));
        Done();
    }

    void Slide(float shown)
    {
        _Group.Alpha = _Shown = shown;
        if (StandsAtFoot)
            _Plate.At(Anchor.Bottom, 0, float.Lerp(-Height / 2, FromFoot, shown));
        else
            _Plate.At(Anchor.TopRight, float.Lerp(-Width / 4, Margin, shown), FromTop);
    }

    void Shine(float strength)
    {
        _Flash.Color = Palette.Signal.WithAlpha(0.35f * strength);
        _Disc.Transform.LocalScale = new Vector3(1 + 0.35f * strength);
    }

    void Done()
    {
        Current = null;
        _Plate.IfAlive()?.Shown(false);
    }
}
