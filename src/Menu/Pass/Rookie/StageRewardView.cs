/*
 * Shows the reward of a stage on a plate of its own, with one of two claim buttons. The
 * constructor creates the plate, attaches the view to it, and puts the contents on the plate. Show
 * then colours the plate after what the stage opens and swaps the buttons by whether the stage is
 * completed.
 */
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;

namespace Zeph.Pass.Rookie;

/// <summary>What a stage of the path pays, with the button that claims it.</summary>
sealed class StageRewardView : ScreenWidget
{
    const float Height = 144, CardHeight = 114;

    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;

    readonly Shape _Plate;
    readonly Icon _Emblem;
    readonly Text _Opens;
    readonly RewardCards _Rewards;

    public StageRewardView(IElement parent)
    {
        _Plate = parent.Plate(Color.Clear, Metrics.PanelCorner).Shadowed(Shadow.Panel).Sized(0, Height).AsRow(18, new Insets(24, 0, 20, 0));
        _Plate.Add(this);
        // Comes before the buttons: they take their actions from _MenuRookiePathService, which
        // would throw if the field were still null.
        Connect();
        _Emblem = _Plate.Icon("route", 56);
        var lines = _Plate.Column(4).Grow();
        lines.Label("", new TextStyle(24, FontWeight.Bold)).Fitted().Says("RookiePathPanel/Stage/Reward");
        _Opens = lines.Paragraph("", new TextStyle(18), Palette.TextHi);
        _Rewards = new RewardCards(_Plate, CardHeight);
        ClaimRewardButton = StageButton(_MenuRookiePathService.ClaimStageReward, ButtonKind.Primary, "gift");
        LockClaimRewardButton = StageButton(_MenuRookiePathService.LockClaimStageReward, ButtonKind.Secondary, "lock");

        // Both buttons share size and caption, so the row keeps its layout when one replaces the
        // other.
        Button StageButton(Action clicked, ButtonKind kind, string icon) =>
            _Plate.Button("", clicked, kind, icon, height: 64).Says("RookiePathPanel/Stage/Claim").Sized(230, 64);
    }

    public Button ClaimRewardButton { get; }

    /// <summary>Replaces the other button while the stage cannot be claimed, and says why.</summary>
    public Button LockClaimRewardButton { get; }

    public void Show(string stageId)
    {
        bool isReady = _RookiePathService.GetStageCompleted(stageId);
        var (icon, tint) = _RookiePathService.EmblemOf(stageId);
        _Plate.Color = Color.Lerp(Palette.Ink850, tint, 0.42f);
        // A stage that is ready gets a border of 2 in the signal colour, otherwise 1 in its own
        // half-transparent tint.
        _Plate.BlendedTo(Palette.Ink850, Blend.Right).Bordered(isReady ? Palette.Signal : tint.WithAlpha(0.5f), isReady ? 2 : 1);
        _Emblem.IconName = icon;
        _Opens.Says(_RookiePathService.OpensKey(stageId));
        _Rewards.Show(_RookiePathService.RewardsOf(stageId));
        // The two conditions are opposites, so exactly one button is visible after Show.
        ClaimRewardButton.Shown(isReady);
        LockClaimRewardButton.Shown(!isReady);
    }
}
