/*
 * Animates a ring, a percentage, a grade and a row of pips from one value, the share of the wheel.
 * SetBattleQuality stores the target and provides the pips, and Draw then works out the picture
 * for a given number of seconds. The grade's caption and the pips are touched only when the grade
 * changes, which _ShownGrade remembers between calls.
 */
using Quill.UI.Interpolators;
using TamberLib.Progress.Battles;
using Zeph.Localization;

namespace Zeph.Hud.Results;

/// <summary>The wheel that fills up to the battle's quality, and the grade that it has reached on its way.</summary>
public sealed class BattleQualityResultView : RevealedView
{
    const float MinBQProgressTime = 0.3f, MaxBQProgressTime = 3;
    const float PipWidth = 40, PipHeight = 8, WordsWidth = 300;

    readonly Ring _Wheel;
    readonly Text _Percent, _Grade;
    readonly RectTransform _PipRow;
    readonly UIInterpolatorAnimator _Swell;
    readonly List<Shape> _Pips = [];
    IReadOnlyList<BattleQualityType> _Grades = [];
    float _Share, _FullWheel;
    /// <summary>
    /// An index into _Grades; -1 means that none has been shown yet, so even grade 0 counts as a
    /// change in the first Draw.
    /// </summary>
    int _ShownGrade = -1;

    public BattleQualityResultView(IElement parent)
    {
        parent.Row(28, new Insets(12, 0)).Grow().Add(this);
        _Wheel = this.Ring(162, 14, Palette.Signal);
        _Wheel.TrackColor = Palette.Line.WithAlpha(0.15f);
        _Wheel.RoundEnds = true;
        _Percent = _Wheel.Label("", TextStyle.Figure(32)).At(Anchor.Center, 0, 6);
        _Wheel.Label("", TextStyle.Small, Palette.TextMid).Says("Game/Result/Quality").At(Anchor.Center, 0, -24);
        var words = this.Column(12, along: Align.Center, across: Align.Start).Grow();
        _Grade = words.Label("", TextStyle.ScreenTitle, Palette.Signal).Sized(WordsWidth, 38);
        _Grade.Overflow = TextOverflow.Shrink;
        _Swell = UIInterpolatorAnimator.AddSwell(_Grade, 1.18f);
        _PipRow = words.Row(4);
        words.Paragraph("").Says("Game/Result/Quality/Text").Sized(WordsWidth, 0);
    }

    /// <summary>
    /// A fuller wheel runs longer: a share of 0.5 takes 0.3 + 0.5 * 2.7 = 1.65 seconds. The result
    /// is at least 0.3, so Draw can divide by it.
    /// </summary>
    public override float Duration => Maths.Lerp(MinBQProgressTime, MaxBQProgressTime, _Share);

    /// <param name="share">Of the wheel, on which each of the grades has an equal part.</param>
    /// <param name="fullWheel">The figure for the whole wheel, 1 being 100 %.</param>
    public void SetBattleQuality(float share, float fullWheel, IReadOnlyList<BattleQualityType> grades)
    {
        _Share = Maths.Clamp01(share);
        _FullWheel = fullWheel;
        _Grades = grades;
        while (_Pips.Count < grades.Count)
            _Pips.Add(_PipRow.Plate(Color.Clear, Contour.Raked(1)).Sized(PipWidth, PipHeight));
    }

    protected override void Draw(float seconds)
    {
        // Eased at both ends and held at the target once the duration is over.
        float share = _Share * Maths.SmoothStep(0, 1, Maths.Clamp01(seconds / Duration));
        _Wheel.Fill = share;
        // With a share of 0.5 and a full wheel of 2, this reads 100.
        _Percent.Says("Game/Result/Percent", Maths.RoundToInt(share * _FullWheel * 100));
        // Each grade has an equal part of the wheel: with five grades, a share of 0.5 gives
        // (int)2.5 = 2. A full wheel would give 5, one past the end, hence the upper limit.
        int grade = Math.Min((int)(share * _Grades.Count), _Grades.Count - 1);
        if (grade != _ShownGrade)
            ShowGrade(grade);
    }

    void ShowGrade(int grade)
    {
        _ShownGrade = grade;
        _Grade.Says($"Game/Result/Quality/{_Grades[grade]}");
        // Grade 0 is where the wheel starts and not something reached, so it does not swell.
        if (ShowTaskProgress && grade > 0)
            _Swell.Play();
        foreach (var (index, pip) in _Pips.Index())
            pip.Color = index <= grade ? Palette.Signal : Palette.Line.WithAlpha(0.18f);
    }
}
