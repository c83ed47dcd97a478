/*
 * Fills the season tile and a short list of daily challenges from the pass, challenge and rookie
 * path services. Signals only mark the widget as stale; Refresh then sets the tile and calls
 * RefreshPreviews, which filters the dailies, ranks the unclaimed ones and reuses the preview rows
 * in _Previews. The two buttons are exposed without a click action here, so whoever creates the
 * widget has to attach one.
 */
using Quill.Extensions;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;
using Zeph.Shell.Port;
using Zeph.UI.Timers;

namespace Zeph.Pass.Port;

/// <summary>The season's tile on the home screen, and below it the day's challenges that are furthest along.</summary>
public sealed class MainPanelBattlePassWidget : PassWidget
{
    const int MaxPreviews = 3;
    const float TileHeight = 124, BarWidth = 130;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly BattlePassPreviewConfigs _Seasons = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;

    readonly List<BattlePassQuestPreviewWidget> _Previews = [];
    readonly PortTile _Tile;
    readonly PreviewPanel _Dailies;
    readonly Bar _Bar;
    readonly Countdown _Timer;
    readonly ItemPicture _MainReward;

    public MainPanelBattlePassWidget(IElement parent) : base(parent)
    {
        this.AsColumn(12);
        _Tile = new PortTile(this, Palette.Ink600, clicked: null, TileHeight).Named("season");
        // _Icons is used while the constructor still runs, so it relies on the base constructor
        // having set the dependencies.
        _MainReward = _Icons.Picture(_Tile.Art).Stretch(new Insets(0, 24, 4, 0));
        _Bar = _Tile.Lines.Bar(Palette.Signal).Sized(BarWidth, 8);
        _Timer = new Countdown(_Tile.Lines, 16);
        _Dailies = new PreviewPanel(this, "challenges");
        _Dailies.Title.Says("Pass/TodaysChallenges");
        RefreshWithTrack();
        RefreshWithDailies();
        // The path's state decides how many previews are shown, so a claimed stage has to refresh
        // this widget too.
        RefreshOn<RookiePathStageClaimedSignal>();
    }

    public Button MainButton => _Tile.Button;
    public Button ChallengesButton => _Dailies.Button;

    public override void Refresh()
    {
        _Tile.Tint = _Seasons.OfMonth(_Pass.CurrentSeasonMonth).SecondColor;
        _Tile.Title.Says(_Pass.CurrentSeasonNameKey);
        _Tile.Subtitle.Says("Pass/LevelOf", _Pass.CurrentLevel, _Pass.MaxLevel);
        _Tile.Badge.Count = _Pass.ClaimableRewards.Count;
        _Bar.Value = _Pass.NormilizedBPExperience;
        _Timer.CountDownTo(_Pass.SeasonEndTime);
        // The picture is that of the last reward in the list's order, and null is passed when the
        // season has no rewards.
        _MainReward.Show(_Pass.AllCurrentSeasonRewards is [.., var last] ? last.ItemId : null);
        RefreshPreviews();
    }

    void RefreshPreviews()
    {
        // A player without the pass does not see the challenges that pay only with it.
        var dailies = _Pass.CurrentDailyChallenges.FindAll(daily => !_Pass.NeedsPass(daily.Id));
        // Completed challenges stay in the list until their reward is claimed. With four unclaimed
        // dailies, the three with the largest share done are shown, or just one while the rookie
        // path is active.
        var open = dailies
            .Where(daily => !daily.RewardClaimed)
            .Select(daily => _Pass.GetDailyChallengeDef(daily.Id)!)
            .OrderByDescending(def => def.ShareDone(_ChallengeService.GetChallengeProgress(def.Id)))
            .Take(_RookiePathService.RookiePathActive ? 1 : MaxPreviews)
            .ToList();
        _Dailies.Shown(open.Count > 0);
        // Counts over all the visible dailies, claimed ones included, and not over the shown rows:
        // with five dailies of which two are completed, it says 2 of 5 even if only three rows
        // appear.
        _Dailies.Count.SaysProgress(dailies.Count(daily => _ChallengeService.GetChallengeCompleted(daily.Id)), dailies.Count);
        _Dailies.Badge.Count = _Pass.ClaimableChallenges.Count;
        _Previews.ShowEach(open, () => new BattlePassQuestPreviewWidget(_Dailies), (preview, def) => preview.Show(def));
        // Has to follow ShowEach, because a row's width depends on the text or check mark it has
        // just been given. Take leaves out rows kept from a longer list, and DefaultIfEmpty yields
        // 0 where Max would throw on an empty sequence.
        float figure = _Previews.Take(open.Count).Select(preview => preview.FigureWidth).DefaultIfEmpty().Max();
        _Previews.ForEach(preview => preview.ReserveFigureWidth(figure));
    }
}
