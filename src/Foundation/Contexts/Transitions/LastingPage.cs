using System.Diagnostics;
using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Contexts.Transitions;

/// <summary>
/// Marks the canvas of a page that the player should still be able to read while a cover hides its scene. It then fades out with the cover.
/// </summary>
public sealed class LastingPage : Widget
{
    readonly long _ShownAt = Stopwatch.GetTimestamp();
    CanvasGroup _Group = null!;
    CoverScreen? _Cover;

    public bool IsAboveCover => _Cover is not null;

    /// <summary>By the wall clock, since the game's own can skip most of the long frames in which a map is built.</summary>
    public TimeSpan TimeShown => Stopwatch.GetElapsedTime(_ShownAt);

    /// <summary>From then on the page outlives its scene.</summary>
    public void RiseAbove(CoverScreen cover)
    {
        _Cover = cover;
        Object.Get<Canvas>()!.Order = ScreenOrder.PageOnCover;
        Object.KeepAcrossScenes();
    }

    protected override void OnCreated() => _Group = this.Add(new CanvasGroup());

    protected override void OnFrame()
    {
        if (_Cover is not { IsLeaving: true } cover)
            return;
        _Group.Alpha = cover.Alpha;
        if (cover.Fraction == 0)
            Object.Destroy();
    }
}
