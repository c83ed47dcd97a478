using TamberLib.Progress.Challenges;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Port;

/// <summary>A challenge in two lines, for the home screen.</summary>
public sealed class BattlePassQuestPreviewWidget : PassWidget
{
    [Dependency] readonly ChallengeService _ChallengeService = null!;
    [Dependency] readonly ChallengeIconConfig _IconsConfig = null!;

    readonly Icon _Emblem, _Check;
    readonly Text _Description, _Progress;
    readonly Bar _Bar;
    readonly LayoutElement _Figure;

    public BattlePassQuestPreviewWidget(IElement parent) : base(parent)
    {
        this.AsRow(12);
        _Emblem = this.Icon("medal", 26);
        var lines = this.Column(2).Grow();
        _Description = lines.Paragraph("", TextStyle.Label, Palette.TextHi);
        var meter = lines.Row(10).Sized(0, 20);
        _Bar = meter.Bar(Palette.Info, 7).Grow();
        var figure = meter.Row(along: Align.End);
        _Figure = figure.Add(new LayoutElement());
        _Progress = figure.Label("", TextStyle.Figure(14), Palette.TextMid);
        _Check = figure.Icon("check", 20, Palette.Signal);
    }

    /// <summary>The width that the count or the check mark beside the bar needs.</summary>
    public float FigureWidth => _Progress.Object.Active ? _Progress.PreferredWidth : _Check.RectTransform.OwnSize.X;

    /// <summary>All rows of a list reserve the same width, so that their bars end in one line.</summary>
    public void ReserveFigureWidth(float width) => _Figure.MinWidth = width;

    public void Show(ChallengeDef def)
    {
        int progress = _ChallengeService.GetChallengeProgress(def.Id);
        bool isComplete = _ChallengeService.GetChallengeCompleted(def.Id);
        _Emblem.IconName = _IconsConfig.GetIcon(def.Id);
        _Emblem.Color = isComplete ? Palette.Signal : Palette.TextMid;
        _Description.Describes(def);
        _Progress.Shown(!isComplete).SaysProgress(progress, def.CollectAmount);
        _Check.Shown(isComplete);
        _Bar.Value = def.ShareDone(progress);
        _Bar.Filling.Color = isComplete ? Palette.Signal : Palette.Info;
    }
}
