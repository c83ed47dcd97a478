namespace Zeph.Core;

/// <summary>A countdown inside a component. A new one has run out already, and waits to be started.</summary>
public struct TimerData(float duration)
{
    float _Timer = Maths.AtLeast(duration, 0);
    float _Time;

    /// <summary>Seconds left.</summary>
    public readonly float CurrentTime => _Time;

    public readonly float StartTime => _Timer;

    /// <summary>1 at the start, 0 at the end.</summary>
    public readonly float NormalizeTimer => _Timer > 0 ? _Time / _Timer : 0;

    public readonly bool Completed => _Time <= 0;

    public void StartTimer(float duration)
    {
        _Timer = Maths.AtLeast(duration, 0);
        _Time = _Timer;
    }

    /// <summary>Starts again with the last duration.</summary>
    public void StartTimer() => _Time = _Timer;

    public void Update(float deltaTime) => _Time = Maths.AtLeast(_Time - deltaTime, 0);
}
