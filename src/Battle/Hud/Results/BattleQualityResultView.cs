using Quill.UI.Interpolators;
using TamberLib.Progress.Battles;
using Zeph.Localization;

namespace Zeph.Hud.Results;

/// <summary>The wheel that fills up to the battle's quality, and the grade that it has reached on its way.</summary>
public sealed class BattleQualityResultView : RevealedView
{
    const float MinBQProgressTime = 0.3f, MaxBQProgressTime = 3;
    const float PipWidth = 40, PipHeight = 8, WordsWidth = 300;

    Ring _Wheel = null!;
    Text _Percent = null!, _Grade = null!;
    RectTransform _PipRow = null!;
    UIInterpolatorAnimator _Swell = null!;
    readonly List<Shape> _Pips = [];
    IReadOnlyList<BattleQualityType> _Grades = [];
    float _Share, _FullWheel;
    int _ShownGrade = -1;

    public override float Duration => Maths.Lerp(MinBQProgressTime, MaxBQProgressTime, _Share);

    public static BattleQualityResultView Build(IElement parent)
    {
        var row = parent.Row(28, new Insets(12, 0)).Grow();
        var view = row.Add(new BattleQualityResultView { _Wheel = row.Ring(162, 14, Palette.Signal) });
        view._Wheel.TrackColor = Palette.Line.WithAlpha(0.15f);
        view._Wheel.RoundEnds = true;
        view._Percent = view._Wheel.Label("", TextStyle.Figure(32)).At(Anchor.Center, 0, 6);
        view._Wheel.Label("", TextStyle.Small, Palette.TextMid).Says("Game/Result/Quality").At(Anchor.Center, 0, -24);
        var words = row.Column(12, along: Align.Center, across: Align.Start).Grow();
        view._Grade = words.Label("", TextStyle.ScreenTitle, Palette.Signal).Sized(WordsWidth, 38);
        view._Grade.Overflow = TextOverflow.Shrink;
        view._Swell = UIInterpolatorAnimator.AddSwell(view._Grade, 1.18f);
        view._PipRow = words.Row(4);
        words.Paragraph("").Says("Game/Result/Quality/Text").Sized(WordsWidth, 0);
        return view;
    }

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
        float share = _Share * Maths.SmoothStep(0, 1, Maths.Clamp01(seconds / Duration));
        _Wheel.Fill = share;
        _Percent.Says("Game/Result/Percent", Maths.RoundToInt(share * _FullWheel * 100));
        int grade = Math.Min((int)(share * _Grades.Count), _Grades.Count - 1);
        if (grade != _ShownGrade)
            ShowGrade(grade);
    }

    void ShowGrade(int grade)
    {
        _ShownGrade = grade;
        _Grade.Says($"Game/Result/Quality/{_Grades[grade]}");
        if (ShowTaskProgress && grade > 0)
            _Swell.Play();
        foreach (var (index, pip) in _Pips.Index())
            pip.Color = index <= grade ? Palette.Signal : Palette.Line.WithAlpha(0.18f);
    }
}
