using Zeph.Localization;

namespace Zeph.Hud.Results;

/// <summary>The moment at which a battle ends: a band opens across the sea, the verdict runs in, stays, and makes way.</summary>
public sealed class VerdictBanner : RevealedView
{
    const float BandHeight = 250, WordTravel = 260, WordSize = 136;
    const float OpenSeconds = 0.5f, WordDelay = 0.1f, WordSeconds = 0.7f, ReasonDelay = 0.45f;
    const int ChevronsOnEachSide = 3;

    readonly List<(Shape Plate, int Step)> _Chevrons = [];
    readonly CanvasGroup _Group;
    readonly Shape _Band, _Glow, _Mark;
    readonly Text _Word, _Reason;
    Color _Color;
    float _StaySeconds;

    public VerdictBanner(IElement parent)
    {
        parent.Box("verdict").Along(Anchor.Center, BandHeight).Add(this);
        _Group = this.Add(new CanvasGroup { Alpha = 0, BlocksPointer = false });
        _Band = this.Plate(Palette.Abyss.WithAlpha(0.82f)).Stretch();
        _Glow = _Band.Plate(Color.Clear).At(Anchor.Center).Sized(1500, BandHeight);
        _Glow.Blend = Blend.Glow;
        _Word = this.Label("", TextStyle.Verdict with { Size = WordSize }).At(Anchor.Center);
        _Mark = this.Plate(Color.Clear, Contour.Raked(1)).At(Anchor.Center, -12, -56);
        _Reason = this.Label("", TextStyle.WindowTitle).At(Anchor.Center, 0, -92);
        for (int step = -ChevronsOnEachSide; step <= ChevronsOnEachSide; step++)
        {
            if (step != 0)
                _Chevrons.Add((this.Plate(Color.Clear, Contour.Raked(3)).At(Anchor.Center).Sized(46, 96), step));
        }
    }

    public override float Duration => _StaySeconds + Motion.Screen;

    public void Announce(string wordKey, string reasonKey, Color color, float staySeconds)
    {
        _Word.Says(wordKey);
        _Reason.Says(reasonKey);
        _Color = color;
        _StaySeconds = staySeconds;
        Play();
    }

    protected override void Draw(float seconds)
    {
        float leaving = Motion.EaseIn((seconds - _StaySeconds) / Motion.Screen);
        float open = ProgressOf(seconds, 0, OpenSeconds);
        _Group.Alpha = seconds < Duration ? open * (1 - leaving) : 0;
        _Band.Transform.LocalScale = new Vector3(1, open, 1);
        _Glow.Color = _Color.WithAlpha(0.3f * open);

        float progress = ProgressOf(seconds, WordDelay, WordSeconds);
        _Word.Color = Palette.TextHi.WithAlpha(progress);
        _Word.RectTransform.AnchoredPosition = new Vector2(WordTravel * (progress - 1 + leaving), 32);
        _Mark.Sized(_Word.PreferredWidth, 10).Color = _Color;
        _Mark.Fill = progress;
        _Reason.Color = Palette.TextHi.WithAlpha(ProgressOf(seconds, ReasonDelay, WordSeconds));
        foreach (var (plate, step) in _Chevrons)
            DrawChevron(plate, step, seconds);
    }

    /// <summary>The raked plates on either side spread outwards, each paler than the one before.</summary>
    void DrawChevron(Shape plate, int step, float seconds)
    {
        const float Gap = 30, Pitch = 44;
        int order = Math.Abs(step);
        float spread = ProgressOf(seconds, WordDelay + order * 2 * Motion.RewardStep, WordSeconds);
        float reach = _Word.PreferredWidth / 2 + Gap + Pitch * order * spread;
        plate.RectTransform.AnchoredPosition = new Vector2(Math.Sign(step) * reach, 26);
        plate.Color = _Color.WithAlpha(spread / (order * order));
    }
}
