using System.Collections;
using System.Globalization;
using Quill.Localization;
using Quill.Toolbox;
using TamberLib.Remote.Backend;
using Vantor.Interface;

namespace Zeph.UI.Timers;

/// <summary>Shows a number of seconds in a text: counting down, counting up, or stopped.</summary>
public class TimerController : Component
{
    Routine? _TimerFiber;
    string _WrapperKey = "";
    bool _IsWritten;

    public required Text Text { get; init; }

    /// <summary>The displayed whole seconds.</summary>
    public int FlooredTime { get; private set; }

    protected virtual string CurrentFormattedTime => FlooredTime.ToString(CultureInfo.InvariantCulture);

    /// <summary>From the next update on, the time replaces <c>{0}</c> in the text with this key.</summary>
    public void SetWrapper(string localizationKey)
    {
        _WrapperKey = localizationKey;
        _IsWritten = false;
    }

    /// <summary>In real seconds. The last value shown is 1, never 0. Does not start on an inactive object.</summary>
    public void StartDescendingTimer(float seconds, Action? callback = null) =>
        this.StartFiberSafe(CountDown(seconds, callback), ref _TimerFiber);

    /// <summary>
    /// Shows the time until a given date, and calls back in the first frame after it. Unlike a number of seconds, it stays correct when the
    /// computer sleeps or its clock is changed. Does not start on an inactive object.
    /// </summary>
    public void CountDownTo(DateTime end, Action? callback = null) =>
        this.StartFiberSafe(CountDown(end, callback), ref _TimerFiber);

    /// <summary>Counts up in game seconds, until the timer is stopped.</summary>
    public void StartAscendingTimer(float headStart = 0) => this.StartFiberSafe(CountUp(headStart), ref _TimerFiber);

    public void StopTimer() => this.StopFiberSafe(ref _TimerFiber);

    public void DisplayStaticValue(float seconds)
    {
        StopTimer();
        Show(Maths.CeilToInt(seconds));
    }

    IEnumerator CountDown(float seconds, Action? callback)
    {
        var clock = App.Clock;
        double start = clock.RealTime;
        double left = seconds;
        do
        {
            Show((int)Math.Ceiling(left));
            yield return Wait.NextFrame;
            left = seconds - (clock.RealTime - start);
        }
        while (left > 0);
        callback?.Invoke();
    }

    IEnumerator CountDown(DateTime end, Action? callback)
    {
        var time = SharedTime.Current;
        do
        {
            Show(int.CreateSaturating(Math.Max(0, Math.Ceiling((end - time.Now).TotalSeconds))));
            yield return Wait.NextFrame;
        }
        while (time.Now <= end);
        callback?.Invoke();
    }

    IEnumerator CountUp(double passed)
    {
        for (; ; passed += App.Clock.DeltaTime)
        {
            Show((int)Math.Floor(passed));
            yield return Wait.NextFrame;
        }
    }

    void Show(int seconds)
    {
        if (_IsWritten && seconds == FlooredTime)
            return;
        FlooredTime = seconds;
        _IsWritten = true;
        Text.Value = _WrapperKey == "" ? CurrentFormattedTime : LocalizationService.Current.Format(_WrapperKey, CurrentFormattedTime);
    }
}
