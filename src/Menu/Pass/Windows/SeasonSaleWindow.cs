using TamberLib.Remote.Backend;
using Zeph.UI.Timers;
using Zeph.UI.Windows;

namespace Zeph.Pass.Windows;

/// <summary>Sells something that is lost when a season ends. Shows the time left, and closes when it is over.</summary>
public abstract class SeasonSaleWindow<TResult, TSetupData> : ZephWindowBase<TResult, TSetupData>
{
    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    Countdown _TimeLeft = null!;
    DateTime _End = DateTime.MaxValue;

    protected BattlePassService Pass => _Pass;

    protected WindowFrame BuildFrame(float width)
    {
        var frame = this.Window("", width, CloseWindow);
        frame.Footer.Shown(false);
        _TimeLeft = new Countdown(frame.Body, sentenceKey: "Pass/TimeLeft");
        return frame;
    }

    /// <summary>Takes the end of the season when the window opens: at midnight the next one may begin before the window is told.</summary>
    protected void SetEnd(DateTime end)
    {
        _End = end;
        _TimeLeft.CountDownTo(end);
    }

    protected override void OnFrame()
    {
        if (IsInFront && !_Pass.IsPurchasing && _SharedTime.Now > _End)
            CloseWindow();
    }
}
