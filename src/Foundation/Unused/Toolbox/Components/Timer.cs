/*
 * A new timer is subscribed to the provider but stands still until Run. Each provider update then
 * calls Step, which subtracts the frame time, reports through the callbacks and stops the timer at
 * zero or below. Dispose ends the subscription.
 */
namespace TamberLib.Toolbox.Components;

/// <summary>A countdown that moves with the frames of an <see cref="UpdateProvider"/>, until it is disposed.</summary>
[UnusedByGame(Instead = "Alarm and Countdown")]
public sealed class Timer : IDisposable
{
    readonly UpdateProvider _UpdateProvider;
    float _TimeToRun;
    float _CurrentTime;
    bool _IsRunning;
    bool _IsUnscaledTime;

    public Timer(UpdateProvider updateProvider, float timeToRun, Action? onTimeOut = null, Action<float, float>? onUpdate = null)
    {
        _UpdateProvider = updateProvider;
        OnTimeOut = onTimeOut;
        OnUpdate = onUpdate;
        SetNewTime(timeToRun);
        updateProvider.OnUpdate += Step;
    }

    public Action? OnTimeOut { get; private set; }

    /// <summary>Called in each running frame, with the remaining seconds and their share of the total.</summary>
    public Action<float, float>? OnUpdate { get; private set; }

    /// <summary>Called when the remaining seconds, rounded up, change.</summary>
    public Action<int>? OnSecondTick { get; private set; }

    public float DeltaTime => _IsUnscaledTime ? Clock.Current.RealDeltaTime : Clock.Current.DeltaTime;

    /// <summary>
    /// Replaces all three callbacks, so a null removes the one set before.
    /// </summary>
    public void SetCallbacks(Action? onTimeOut, Action<float, float>? onUpdate, Action<int>? onSecondTick)
    {
        OnTimeOut = onTimeOut;
        OnUpdate = onUpdate;
        OnSecondTick = onSecondTick;
    }

    public void SetUnscaledTime(bool isUnscaled) => _IsUnscaledTime = isUnscaled;

    /// <summary>Continues with the remaining time.</summary>
    public void Run() => _IsRunning = true;

    public void Stop() => _IsRunning = false;

    /// <summary>
    /// Also works during a run, unlike SetNewTime. After a timeout it is needed before Run, or the
    /// next step times out again.
    /// </summary>
    public void ResetTime() => _CurrentTime = _TimeToRun;

    public void SetNewTime(float time)
    {
        if (_IsRunning)
            Log.Error("You cannot set new time while timer is running");
        else
            _CurrentTime = _TimeToRun = time;
    }

    public void Dispose() => _UpdateProvider.OnUpdate -= Step;

    void Step()
    {
        if (!_IsRunning)
            return;

        // From 2.01 to 1.99 the rounded value goes from 3 to 2, so the tick reports 2; from 2.99
        // to 2.97 it stays 3 and nothing is called.
        int secondsBefore = Maths.CeilToInt(_CurrentTime);
        _CurrentTime -= DeltaTime;
        int seconds = Maths.CeilToInt(_CurrentTime);
        if (seconds != secondsBefore)
            OnSecondTick?.Invoke(seconds);
        // The last call can pass a time and share slightly below 0, as the time is not clamped. A
        // total of 0 gives a share of 0 instead of a division by zero.
        OnUpdate?.Invoke(_CurrentTime, _TimeToRun > 0 ? _CurrentTime / _TimeToRun : 0);
        if (_CurrentTime > 0)
            return;

        // Cleared before the callback, so that OnTimeOut can call SetNewTime and Run to start
        // another round.
        _IsRunning = false;
        OnTimeOut?.Invoke();
    }
}
