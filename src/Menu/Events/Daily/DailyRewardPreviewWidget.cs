using TamberLib.Remote.Backend;
using Zeph.Shell.Port;
using Zeph.UI.Timers;

namespace Zeph.Events.Daily;

/// <summary>The port's tile for the daily gifts: which day is next, and whether its gift is ready.</summary>
public sealed class DailyRewardPreviewWidget : ScreenWidget
{
    [Dependency] readonly DailyRewardService _Rewards = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    PortTile _Tile = null!;
    Countdown _Countdown = null!;
    bool _ShowsReady;

    public Button ShowRewardsButton => _Tile.Button;

    public static DailyRewardPreviewWidget Build(IElement place, Action clicked)
    {
        var tile = PortTile.Build(place, Palette.Good, clicked).Named("daily");
        var widget = tile.Add(new DailyRewardPreviewWidget { _Tile = tile });
        widget.Connect();
        tile.Title.Says("Menu/DailyReward/Title");
        tile.AddSymbol("gift").Color = Color.Lerp(Palette.Good, Color.White, 0.35f);
        tile.Lines.Spacer();
        widget._Countdown = new Countdown(tile.Lines, size: 14);
        return widget;
    }

    public void Refresh()
    {
        _ShowsReady = _Rewards.NextStepTime < _SharedTime.Now;
        this.Shown(_Rewards.HasUnclaimedRewards);
        _Tile.Subtitle.Says(Constants.SharedStringKeys.DayText, _Rewards.GetRewardPools().Count(day => day.Step <= _Rewards.LastStep) + 1);
        _Tile.Badge.Count = _ShowsReady ? null : 0;
        _Countdown.Shown(!_ShowsReady).To(_Rewards.NextStepTime);
    }

    protected override void OnFrame()
    {
        if (_ShowsReady != _Rewards.NextStepTime < _SharedTime.Now)
            Refresh();
    }
}
