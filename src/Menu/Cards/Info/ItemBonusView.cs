/*
 * Shows a reward amount on a tinted plate and, while the bonus cannot be earned yet, a countdown
 * to the moment it can. Setup stores that moment and passes it to Refresh, which compares it with
 * the shared clock and either shows the ready look or starts the timer, whose callback switches
 * the look at the end. OnEnabled runs Refresh again with the stored time, so a view that is shown
 * again does not depend on its old countdown.
 */
using TamberLib.Remote.Backend;
using Zeph.UI.Timers;

namespace Zeph.Cards.Info;

/// <summary>The extra reward for a ship's next good battle, or the time until it can be earned again.</summary>
public sealed class ItemBonusView : Widget
{
    const float Waiting = 0.55f;

    readonly TimeTimerController _Timer;
    readonly Text _RewardCount;
    readonly Shape _Plate;
    DateTime? _ReadyAt;

    public ItemBonusView(IElement parent, string labelKey, string hintKey)
    {
        _Plate = parent.Plate(Color.Clear, Metrics.ButtonCorner).Sized(0, 40).AsRow(10, new Insets(14, 0)).Named("bonus")
            .CatchingPointer().WithHint(hintKey).Shown(false);
        _Plate.Label("", TextStyle.Label, Palette.TextMid).Says(labelKey).Shortened().Grow();
        var time = _Plate.Label("", TextStyle.Figure(16), Palette.TextMid);
        _Timer = _Plate.Add(new TimeTimerController { Text = time });
        _RewardCount = _Plate.Label("", TextStyle.Figure(18));
        _Plate.Add(this);
    }

    /// <param name="readyAt">When the bonus can be won again, if it cannot now.</param>
    public void Setup(string countText, DateTime readyAt, Color color)
    {
        _RewardCount.Value = countText;
        _Plate.Bordered(color.WithAlpha(0.4f)).Color = color.WithAlpha(0.14f);
        _ReadyAt = readyAt;
        Refresh(readyAt);
    }

    protected override void OnEnabled()
    {
        // Null until the first Setup, so enabling an unfilled view changes nothing.
        if (_ReadyAt is { } readyAt)
            Refresh(readyAt);
    }

    void Refresh(DateTime readyAt)
    {
        // Stopped first, or a view refilled with a ready bonus would keep the countdown of its
        // former one.
        _Timer.StopTimer();
        bool isReady = readyAt <= SharedTime.Current.Now;
        ShowReady(isReady);
        if (!isReady)
            _Timer.CountDownTo(readyAt, () => ShowReady(true));
    }

    void ShowReady(bool ready)
    {
        _Timer.Text.Shown(!ready);
        _RewardCount.Color = Palette.TextHi.WithAlpha(ready ? 1 : Waiting);
    }
}
