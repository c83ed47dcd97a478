/*
 * Lays out the rewards page from top to bottom: a preview, a strip with the level and two buttons,
 * and a foot that holds the pass rail and the track. A selection on the track goes straight to the
 * preview, while a claim request comes back to ClaimLevel. ClaimLevel and ClaimAll both ask
 * BattlePassService to pay, report over the signal bus or the service, and end in Present, which
 * shows what was received. Refresh rewrites buttons and rail from the service's present state and
 * keeps nothing of its own.
 */
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using Zeph.Analytics;
using Zeph.Devices;
using Zeph.Events;
using Zeph.Pass.Parts;
using Zeph.Pass.Windows;
using Zeph.Shell;
using Zeph.UI.Windows;

namespace Zeph.Pass.Track;

/// <summary>The page of the rewards: the chosen one on show, the player's level and pass, and the track along the foot.</summary>
public sealed class BattlePassRewardsTab : PassWidget
{
    const float TrackHeight = 384, RailWidth = 232, StripHeight = 112;

    /// <summary>With fewer levels to claim than this, the buttons on the track are enough.</summary>
    const int MinLevelsForClaimAll = 3;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly BattlePassRewardPreview _Preview;
    readonly Icon _PassIcon;
    readonly Text _PassName, _PassNote;

    public BattlePassRewardsTab(IElement parent) : base(parent)
    {
        // The bottom inset leaves 384 + 112 = 496 free for the track and the strip above it, so a
        // change of either height moves the preview too.
        _Preview = new BattlePassRewardPreview(this)
            .Stretch(new Insets(MenuPanel.Margin, MenuPanel.HeaderHeight + 16, MenuPanel.Margin, TrackHeight + StripHeight));

        var strip = this.Row(28).Along(Anchor.Bottom, StripHeight, TrackHeight, MenuPanel.Margin);
        new SeasonLevelStrip(strip);
        AddPointsButton = strip.Button("", AddPoints, icon: "plus").Says("Pass/BuyLevels");
        strip.Spacer();
        ClaimAllButton = strip.Button("", ClaimAll, ButtonKind.Primary, "gift", height: 64).WithKey(nameof(InterfaceControls.Play));
        ClaimAllButton.Add(new LayoutElement { MinWidth = 380 });

        var foot = this.Box("foot").Along(Anchor.Bottom, TrackHeight);
        foot.Plate(Palette.Ink900.WithAlpha(0.9f)).Stretch().Add(new WindowWide());
        Track = new BattlePassRewardsController(foot).Stretch(new Insets(RailWidth, 0, 0, 0));
        // The track decides nothing about rewards itself: it raises these two events, and the
        // preview and ClaimLevel answer them.
        Track.RewardSelected += _Preview.Show;
        Track.ClaimRequested += ClaimLevel;

        foot.Plate(Palette.Ink850).Along(Anchor.Left, RailWidth).Add(new WindowWide());
        var rail = foot.Column(8, new Insets(8, 0), Align.Center).Along(Anchor.Left, RailWidth);
        _PassIcon = rail.Row(along: Align.Center).Icon("pass", 72);
        _PassName = rail.Label("", new TextStyle(24, FontWeight.Bold)).Aligned(TextAlign.Center);
        _PassNote = rail.Paragraph("").Aligned(TextAlign.Center);
        rail.Box("gap").Sized(0, 12);
        BuyBattlePassButton = rail
            .Button("", () => _SignalBus.FireSignal(new BuyBattlePassButtonPressedSignal()), ButtonKind.Paid, "crown");

        foot.Divider().Along(Anchor.Top, 1).Add(new WindowWide());
        // Stays at the end, because Refresh writes to the buttons, the icon and the texts that are
        // created above.
        RefreshWithTrack();
    }

    public BattlePassRewardsController Track { get; }
    public Button ClaimAllButton { get; }
    public Button BuyBattlePassButton { get; }
    public Button AddPointsButton { get; }

    public override void Refresh()
    {
        var due = _Pass.ClaimableRewards;
        // Levels decide whether the button shows, but its text counts rewards: with rewards due on
        // levels 4, 4, 5 and 6 there are three levels, so it appears and says 4.
        ClaimAllButton.Shown(due.DistinctBy(reward => reward.Level).Count() >= MinLevelsForClaimAll).Says("Pass/ClaimAll", due.Count);
        BuyBattlePassButton.Shown(!_Pass.HasElite).Says(_Pass.HasPremium ? "Pass/Held/Elite" : "Pass/GetPass");
        // Levels are on sale to pass holders who are below the last level; for others the button
        // is hidden.
        AddPointsButton.Shown(_Pass.HasPremium && _Pass.CurrentLevel < _Pass.MaxLevel);

        // Elite is tested first, so a player for whom both flags are true is shown as Elite and
        // not as Premium.
        var held = (_Pass.HasElite, _Pass.HasPremium) switch
        {
            (true, _) => BattlePassRewardType.Elite,
            (_, true) => BattlePassRewardType.Premium,
            _ => BattlePassRewardType.Free,
        };
        _PassIcon.IconName = PassKit.IconOf(held);
        _PassIcon.Color = PassKit.ColorOf(held);
        _PassName.Says("Pass/Held/" + held).Color = PassKit.ColorOf(held);
        _PassNote.Says("Pass/HeldNote/" + held);
    }

    void AddPoints() => _UIWindowsService.ScheduleWindowOpening(
        typeof(BattlePassPurchaseLevelsWindow), WindowsParameters.Default with { Only = true }, null);

    void ClaimLevel(BattlePassRewardLevelWidget level)
    {
        List<BattlePassRewardDef> paid = [];
        // Select is lazy, so each reward is turned into what the player receives just before its
        // own claim, after the claims of those ahead of it. A reward whose claim is refused stays
        // out of the list, and so out of the reports and the reward window.
        foreach (var reward in level.Rewards.Select(_Pass.AsReceived))
        {
            if (_Pass.ClaimBattlePassReward(reward.Id))
                paid.Add(reward);
        }

        foreach (var reward in paid)
            _SignalBus.ReportMoney(CurrencyCategory.BattlePass, reward.Id, reward.ItemId, reward.Count);
        _Pass.ReportClaimed(paid);
        Present(paid);
    }

    void ClaimAll()
    {
        var paid = _Pass.ClaimUnclaimedRewards();
        if (paid.Count == 0)
            return;
        // Groups what was paid by level for the signal: rewards of levels 3, 3 and 5 give two
        // entries, the first with both rewards of level 3.
        var byLevel = paid.GroupBy(reward => reward.Level).ToDictionary(level => level.Key, level => level.AsItems());
        _SignalBus.FireSignal(new ClaimAllRewardsSignal(byLevel));
        Present(paid);
    }

    void Present(List<BattlePassRewardDef> paid) => _RewardWindowService.ShowRewardItemTemplates(paid.AsItems());
}
