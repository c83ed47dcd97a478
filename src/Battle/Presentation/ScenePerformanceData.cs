namespace Zeph.Presentation;

/// <summary>Frame rate and ping over one window of time, sampled once a frame.</summary>
public struct ScenePerformanceData
{
    const int LagMilliseconds = 500;

    /// <summary>A frame rate that has fallen by more than this factor from one sample to the next is a spike.</summary>
    const float SpikeFactor = 2.5f;

    long _FpsSum, _PingSum;
    int _Samples, _LastFps, _LastPing;

    public int MinFps { get; private set; }
    public int MaxPing { get; private set; }
    public int Lags { get; private set; }
    public int Spikes { get; private set; }

    public readonly int AvgFps => (int)(_FpsSum / Math.Max(_Samples, 1));
    public readonly int AvgPing => (int)(_PingSum / Math.Max(_Samples, 1));

    public void Sample(int fps, int ping)
    {
        _Samples++;
        _FpsSum += fps;
        _PingSum += ping;

        // The frame counter returns 0 until it has measured, which must not stick as the lowest rate.
        MinFps = MinFps < 1 ? fps : Math.Min(MinFps, fps);
        MaxPing = Math.Max(MaxPing, ping);
        if (_LastPing <= LagMilliseconds && ping > LagMilliseconds)
            Lags++;
        if (_LastFps / SpikeFactor > fps)
            Spikes++;
        _LastFps = fps;
        _LastPing = ping;
    }
}
