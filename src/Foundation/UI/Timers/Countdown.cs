using Vantor.Interface;

namespace Zeph.UI.Timers;

/// <summary>A stopwatch and the time until a moment of the calendar. It is right again whenever it is shown.</summary>
public sealed class Countdown : Widget
{
    const float IconPerLetter = 1.15f;

    TimeTimerController _Timer = null!;
    DateTime? _End;

    /// <param name="sentenceKey">A text in which the time stands as {0}.</param>
    public static Countdown Build(IElement parent, float size = 18, string? sentenceKey = null)
    {
        var row = parent.Row(6).Named("countdown");
        row.Icon("timer", size * IconPerLetter);
        var text = row.Label("", TextStyle.Figure(size));
        var timer = row.Add(new TimeTimerController { Text = text });
        if (sentenceKey is not null)
            timer.SetWrapper(sentenceKey);
        return row.Add(new Countdown { _Timer = timer });
    }

    public void To(DateTime end)
    {
        _End = end;
        _Timer.CountDownTo(end);
    }

    protected override void OnEnabled()
    {
        if (_End is { } end)
            _Timer.CountDownTo(end);
    }
}
