namespace Quill.UI.DebugTools;

/// <summary>Counts the frames that are seen over periods of real time. Its owner calls <see cref="Update"/> once a frame.</summary>
public sealed class FPSCounterObject
{
    public const float DefaultPeriod = 0.5f;

    const float MinPeriod = 0.01f;

    float _MeasurePeriod;
    int _FPSAccumulator;
    double _FPSNextPeriod;

    public FPSCounterObject(float measurePeriod = DefaultPeriod)
    {
        SetMeasurePeriod(measurePeriod);
        _FPSNextPeriod = Clock.Current.RealTime + _MeasurePeriod;
    }

    /// <summary>The rate of the last complete period; 0 before the first one.</summary>
    public int CurrentFPS { get; set; }

    public void SetMeasurePeriod(float measurePeriod) => _MeasurePeriod = Maths.AtLeast(measurePeriod, MinPeriod);

    public void Update()
    {
        if (!App.Current.IsCatchingUp)
            _FPSAccumulator++;
        if (Clock.Current.RealTime < _FPSNextPeriod)
            return;

        CurrentFPS = (int)(_FPSAccumulator / _MeasurePeriod);
        _FPSAccumulator = 0;
        _FPSNextPeriod += _MeasurePeriod;
    }
}
