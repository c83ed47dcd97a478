using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Profile.Challenges;

/// <summary>The plate on which <see cref="ChallengeNotificationWidget"/> announces a challenge.</summary>
sealed class ChallengeBanner : Widget
{
    const float Width = 500, Height = 84, EmblemSize = 52;

    /// <summary>The banner is at the right edge, below the map in battle and the shop items in port.</summary>
    const float Margin = 40, FromTop = 420, FromFoot = 20;

    readonly Shape _Plate, _Disc, _Flash;
    readonly CanvasGroup _Group;
    readonly Icon _Emblem;
    readonly Text _Source, _Title, _Progress;
    float _Shown;

    public ChallengeBanner(IElement parent)
    {
        _Plate = parent.Plate(Palette.Ink800.WithAlpha(0.94f), Metrics.PanelCorner).BlendedTo(Palette.Ink900.WithAlpha(0.96f))
            .Shadowed(Shadow.Menu).Sized(Width, 0).AsRow(14, new Insets(16, 12, 20, 16));
        _Plate.Add(this);
        this.Add(new LayoutElement { MinHeight = Height });
        _Group = this.Add(new CanvasGroup());
        _Flash = this.Plate(Color.Clear, Metrics.PanelCorner).Stretch();
        _Disc = this.Disc(Color.Clear, EmblemSize);
        _Emblem = _Disc.Icon("medal", 28);

        var lines = this.Column(2).Grow();
        var head = lines.Row(12);
        _Source = head.Label("", TextStyle.SmallLabel).Grow();
        _Progress = head.Label("", TextStyle.Figure(16));
        _Title = lines.Paragraph("", TextStyle.Row, Palette.TextHi);
        lines.Box("gap").Sized(0, 4);
        Bar = lines.Bar(Palette.Info, 6);
    }

    public Bar Bar { get; }

    /// <summary>See <see cref="ChallengeBannerAtFoot"/>.</summary>
    public bool StandsAtFoot
    {
        get;
        set
        {
            field = value;
            Slide(_Shown);
        }
    }

    public void Show(ChallengeDef def, int progress, string emblem)
    {
        _Title.Describes(def);
        _Progress.SaysProgress(progress, def.CollectAmount);
        Dress(def, emblem, isComplete: false);
    }

    public void ShowComplete(ChallengeDef def) => Dress(def, "check", isComplete: true);

    /// <param name="shown">0 while it is out of the way, 1 when it has arrived.</param>
    public void Slide(float shown)
    {
        _Shown = shown;
        _Group.Alpha = shown;
        if (StandsAtFoot)
            this.At(Anchor.Bottom, 0, float.Lerp(-Height / 2, FromFoot, shown));
        else
            this.At(Anchor.TopRight, float.Lerp(-Width / 4, Margin, shown), FromTop);
    }

    public void Shine(float strength)
    {
        _Flash.Color = Palette.Signal.WithAlpha(0.35f * strength);
        _Disc.Transform.LocalScale = new Vector3(1 + 0.35f * strength);
    }

    void Dress(ChallengeDef def, string emblem, bool isComplete)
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
        _Emblem.IconName = emblem;
        _Emblem.Color = isComplete ? Palette.OnSignal : accent;
        Bar.Filling.Color = accent;
    }
}
