/*
 * Keeps a port tile in step with DailyRewardService. Refresh writes the day number, badge and
 * countdown, and stores in _ShowsReady whether the gift's time has come; OnFrame compares that
 * flag with the clock and calls Refresh only when the answer flips. The constructor leaves the
 * tile unfilled, so its owner has to call Refresh once.
 */
using TamberLib.Remote.Backend;
using Zeph.Shell.Port;
using Zeph.UI.Timers;

namespace Zeph.Events.Daily;

/// <summary>The port's tile for the daily gifts: which day is next, and whether its gift is ready.</summary>
public sealed class DailyRewardPreviewWidget : ScreenWidget
{
    [Dependency] readonly DailyRewardService _DailyRewardService = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    readonly PortTile _Tile;
    readonly Countdown _Countdown;
    bool _ShowsReady;

    public DailyRewardPreviewWidget(IElement place, Action clicked)
    {
        _Tile = new PortTile(place, Palette.Good, clicked).Named("daily");
        _Tile.Add(this);
        Connect();
        _Tile.Title.Says("Menu/DailyReward/Title");
        _Tile.AddSymbol("gift").Color = Color.Lerp(Palette.Good, Color.White, 0.35f);
        _Tile.Lines.Spacer();
        _Countdown = new Countdown(_Tile.Lines, size: 14);
    }

    public Button ShowRewardsButton => _Tile.Button;

    public void Refresh()
    {
        _ShowsReady = _DailyRewardService.NextStepTime < _SharedTime.Now;
        this.Shown(_DailyRewardService.HasUnclaimedRewards);
        // With LastStep 2 and steps 1, 2 and 3 in the pool, claimed is 2 and the subtitle names
        // day 3.
        int claimed = _DailyRewardService.GetRewardPools().Count(day => day.Step <= _DailyRewardService.LastStep);
        _Tile.Subtitle.Says(Constants.SharedStringKeys.DayText, claimed + 1);
        _Tile.Badge.Count = _ShowsReady ? null : 0;
        _Countdown.Shown(!_ShowsReady).CountDownTo(_DailyRewardService.NextStepTime);
    }

    protected override void OnFrame()
    {
        if (_ShowsReady != _DailyRewardService.NextStepTime < _SharedTime.Now)
            Refresh();
    }
}
