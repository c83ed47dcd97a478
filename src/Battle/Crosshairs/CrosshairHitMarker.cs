using Zeph.Crosshairs.Kinds;

namespace Zeph.Crosshairs;

/// <summary>Four strokes that flash round the middle of the sight when the player's unit has hit something.</summary>
public sealed class CrosshairHitMarker
{
    const float FadeSeconds = 0.35f;

    /// <summary>The share by which the strokes move outwards as they fade.</summary>
    const float Burst = 0.35f;

    readonly CanvasGroup _Strokes;

    public CrosshairHitMarker(IElement parent) =>
        _Strokes = Hairs.Spokes(parent, from: 15, to: 29, width: 3.5f).Turned(45).Add(new CanvasGroup { Alpha = 0 });

    public void ShowHit() => _Strokes.Alpha = 1;

    public void Advance(float seconds)
    {
        _Strokes.Shown(_Strokes.Alpha > 0);
        _Strokes.Alpha -= seconds / FadeSeconds;
        _Strokes.Transform.LocalScale = new Vector3(1 + Burst * (1 - _Strokes.Alpha));
    }
}
