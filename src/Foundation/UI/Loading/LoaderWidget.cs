using Vantor.Interface;

namespace Zeph.UI.Loading;

/// <summary>A few pips that flare up one after the other, to show that the game is at work.</summary>
public sealed class LoaderWidget : Widget
{
    const int Pips = 4;
    const float FaintestPip = 0.15f;

    public LoaderWidget(IElement parent)
    {
        parent.Row(4, along: Align.Center).Named("loader").Add(this);
        var pips = Enumerable.Range(0, Pips).Select(_ => this.Plate(Palette.Signal, Contour.Raked(1)).Sized(16, 8)).ToList();

        // The later a pip is in the list, the earlier it flares up, and the light should run to the right.
        pips.Reverse();
        Corners = pips;
    }

    public IReadOnlyList<Graphic> Corners { get; }

    /// <summary>Seconds for one round.</summary>
    public float LoopTime { get; init; } = 1.6f;

    /// <summary>The share of a round in which a pip fades.</summary>
    public float SegmentFraction { get; init; } = 0.75f;

    protected override void OnFrame()
    {
        for (int i = 0; i < Corners.Count; i++)
        {
            float phase = (float)((App.Clock.RealTime / LoopTime + (double)i / Corners.Count) % 1);
            Corners[i].Color = Palette.Signal.WithAlpha(Maths.Lerp(1, FaintestPip, Maths.Clamp01(phase / SegmentFraction)));
        }
    }
}
