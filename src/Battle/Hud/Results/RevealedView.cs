namespace Zeph.Hud.Results;

/// <summary>
/// A part of the result screen whose look follows from one figure: the seconds since it began to appear. So it can wait for its turn,
/// and be skipped at any moment.
/// </summary>
public abstract class RevealedView : Widget
{
    float _Seconds;

    /// <summary>True while it waits for its turn or appears.</summary>
    public bool ShowTaskProgress { get; private set; }

    public abstract float Duration { get; }

    /// <summary>Returns the seconds from now until it has appeared.</summary>
    public float Play(float afterSeconds = 0)
    {
        _Seconds = -afterSeconds;
        ShowTaskProgress = true;
        Draw(_Seconds);
        return afterSeconds + Duration;
    }

    public void Finish()
    {
        ShowTaskProgress = false;
        Draw(Duration);
    }

    /// <summary>
    /// The eased progress, from 0 to 1, of something that starts at <paramref name="from"/> and takes <paramref name="takes"/> seconds.
    /// </summary>
    protected static float ProgressOf(float seconds, float from, float takes) => Motion.EaseOut((seconds - from) / takes);

    /// <param name="seconds">Negative while it waits.</param>
    protected abstract void Draw(float seconds);

    protected override void OnFrame()
    {
        if (!ShowTaskProgress)
            return;

        _Seconds += FrameSeconds;
        if (_Seconds < Duration)
            Draw(_Seconds);
        else
            Finish();
    }
}
