/*
 * Builds a window that advertises the current season: a banner with the best featured reward,
 * cards for the featured rewards and a countdown to the season's end. Build makes the frame and
 * the buttons, and InitializeWindow then fills them from the pass and the player's inventory. The
 * OK button closes with true, which tells the caller to go on to the pass.
 */
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Progress.BattlePass;
using TamberLib.State.Commands;
using Zeph.Events;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;
using Zeph.UI.Timers;

namespace Zeph.Pass.Windows;

/// <summary>Presents a season with its featured rewards. Its result says whether the player wants to see the pass.</summary>
[Window("BattlePassOpeningWindow")]
public sealed class BattlePassOpeningWindow : WindowBase<bool, object?>
{
    const float BannerHeight = 300, CardHeight = 160;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    WindowFrame _Frame = null!;
    Countdown _TimeLeft = null!;

    public Button OkButton { get; private set; } = null!;

    protected override Button? EnterButton => OkButton;

    protected override void Build()
    {
        _Frame = this.Window("", 1040, CloseWindow);
        _Frame.Title.Says("Menu/UIStates/BattlePassUIState");

        // A new player may see this on any day of the season.
        _TimeLeft = new Countdown(_Frame.Footer.Row().Grow(), sentenceKey: "Pass/TimeLeft");
        OkButton = _Frame.Footer.Button("", () => CloseWith(true), ButtonKind.Primary, "pass").Says("Pass/Opening/View");
    }

    protected override void InitializeWindow(object? setup)
    {
        // Recorded at setup and not on an answer, so the window counts as shown however the player
        // leaves it.
        SharedLogicCommand.BattlePassModule.SetStartBPWindowShowed();

        // A ship that the player has already would be no reason to want the pass.
        var all = _Pass.AllCurrentSeasonRewards.Where(reward => reward.IsFeatured).AsItems();
        var news = all.FindAll(IsNews);
        // Items new to the player push out the others: with four featured and one new, that one is
        // shown alone. If none is new, all four are, so the window does not stay empty. Sorting
        // matters below, where the first item is taken as the grandest.
        var featured = RewardItemUtils.PrepareItems(news.Count > 0 ? news : all, _InventoryService, sort: true, stack: true);
        var banner = new SeasonBanner(_Frame.Body).Sized(0, BannerHeight);
        if (featured.Count > 0)
        {
            string grandest = featured[0].ItemId;
            string nameKey = Constants.SharedStringKeys.GetItemNameKey(grandest);
            // First throws if nothing matches, so this relies on PrepareItems keeping the item
            // ids. If several featured rewards give the same item, the type of the earliest one
            // chooses the banner's line.
            var type = _Pass.AllCurrentSeasonRewards.First(reward => reward.IsFeatured && reward.ItemId == grandest).Type;
            if (type == BattlePassRewardType.Free)
                banner.Line.Says("Pass/PointsHint");
            else
                banner.Line.Says("Pass/Opening/Win/" + type, _Localization.Get(nameKey));
            banner.ShowReward(grandest);
        }

        _TimeLeft.CountDownTo(_Pass.SeasonEndTime);
        new RewardCards(_Frame.Body.Row(along: Align.Center), CardHeight).Show(featured);
        OkButton.Select();
    }

    /// <summary>
    /// An item is news if its own id is still among what the player would receive for it, and not
    /// just something else in its place.
    /// </summary>
    bool IsNews((string ItemId, int Count) reward) =>
        _InventoryService.WorthOf(reward.ItemId, reward.Count).Exists(received => received.ItemId == reward.ItemId);
}
