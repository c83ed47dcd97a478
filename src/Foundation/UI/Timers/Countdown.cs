using TamberLib.Backend;
using Vantor.Interface;

namespace Zeph.UI.Timers;

/// <summary>A stopwatch and the time until a moment of the calendar. It is right again whenever it is shown.</summary>
public sealed class Countdown : Widget
{
    const float IconPerLetter = 1.15f;

    TimeTimerController _Timer = null!;
    ITimeProvider? _Time;
    DateTime _End;

    public static Countdown Build(IElement parent, float size = 18)
    {
        var row = parent.Row(6).Named("countdown");
        row.Icon("timer", size * IconPerLetter);
        var text = row.Label("", TextStyle.Figure(size));
        return row.Add(new Countdown { _Timer = row.Add(new TimeTimerController { Text = text }) });
    }

    public void To(DateTime end, ITimeProvider time)
    {
        _End = end;
        _Time = time;
        _Timer.CountDownTo(end, time);
    }

    protected override void OnEnabled()
    {
        if (_Time is not null)
            _Timer.CountDownTo(_End, _Time);
    }
}
