using Vantor.Interface;

namespace Zeph.UI.Timers;

/// <summary>A stopwatch icon and the time until a given date. The time is updated whenever the widget is shown.</summary>
public sealed class Countdown : Widget
{
    const float IconPerLetter = 1.15f;

    readonly TimeTimerController _Timer;
    DateTime? _End;

    /// <param name="sentenceKey">The key of a text with {0} for the time.</param>
    public Countdown(IElement parent, float size = 18, string? sentenceKey = null)
    {
        var row = parent.Row(6).Named("countdown");
        row.Icon("timer", size * IconPerLetter);
        var text = row.Label("", TextStyle.Figure(size));
        _Timer = row.Add(new TimeTimerController { Text = text });
        if (sentenceKey is not null)
            _Timer.SetWrapper(sentenceKey);
        row.Add(this);
    }

    public void CountDownTo(DateTime end)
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
