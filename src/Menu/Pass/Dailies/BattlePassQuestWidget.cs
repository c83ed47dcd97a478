using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using Zeph.Pass.Parts;
using Zeph.Pass.Windows;
using Zeph.Profile.Challenges;
using Zeph.Shop;
using Zeph.UI.Windows;

namespace Zeph.Pass.Dailies;

/// <summary>One challenge of the day, with the button that fits it: unlock, skip or claim.</summary>
public sealed class BattlePassQuestWidget : ChallengeRow
{
    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    readonly RectTransform _SkipPrice;

    public BattlePassQuestWidget(IElement parent) : base(parent)
    {
        OnClaimReward = Claim;
        SkipButton = Actions.Button("", AskToSkip).Says("Pass/Skip").WithHint("Pass/SkipHint");
        _SkipPrice = Actions.Row(along: Align.Center).Sized(0, 28);
        _SkipPrice.PriceLabel(16).Setup(_ShopService.GetDescriptor(BattlePassModule.SkipChallengeItemId).PriceDescriptor);
        UnlockButton = Actions.Button("", _Pass.OpenBuyPassWindow, ButtonKind.Paid).Says("Pass/GetPass");
    }

    public Button SkipButton { get; }
    public Button UnlockButton { get; }

    /// <summary>Whether points for the track are among the rewards shown.</summary>
    public bool PaysPoints => Rewards.Cards.Any(card => card.TemplateId == CurrencyConstants.BattlePassExperienceItemId);

    public void Show(BattlePassChallengeState state)
    {
        var def = _Pass.GetDailyChallengeDef(state.Id)!;
        var phase = PhaseOf(_ChallengeService.GetChallengeCompleted(state.Id), state.RewardClaimed);
        var rewards = _Pass.GetChallengeRewards(def.RewardId).AsItems();
        Show(def, _ChallengeService.GetChallengeProgress(state.Id), phase, rewards, def.IsPremium ? Palette.Paid : Palette.Info);

        bool isLocked = _Pass.NeedsPass(state.Id) && phase != ChallengePhase.Claimed;
        UnlockButton.Shown(isLocked);
        _SkipPrice.Shown(SkipButton.Shown(!isLocked && phase == ChallengePhase.Running).Object.Active);
        ClaimButton.Shown(!isLocked && phase == ChallengePhase.Completed);
    }

    void Claim(string id) => _Pass.ClaimChallengeReward(id);

    void AskToSkip() => _UIWindowsService.ScheduleWindowOpening<SkipQuestWindow, bool, SkipQuestWindow.SetupData>(
        WindowsParameters.Default with { Only = true }, new SkipQuestWindow.SetupData(Description, Id));
}
