using Zeph.Events.Roulettes;
using Zeph.Pass;
using Zeph.Pass.Rookie;
using Zeph.Profile.Challenges;

namespace Zeph.Tutorials.Soft;

/// <summary>The button is there only while the stage can be claimed.</summary>
public sealed class ClaimRookiePathStageRewardSoftTutorialStep : SimpleSoftTutorialHintStep<RookiePathUIState>
{
    [Dependency] readonly RookiePathPanel _Panel = null!;

    protected override IElement Control => _Panel.Stage.ClaimRewardButton;
}

public sealed class ClaimRookiePathChallengeRewardSoftTutorialStep : SimpleSoftTutorialHintStep<RookiePathUIState>
{
    [Dependency] readonly MenuRookiePathService _MenuRookiePathService = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;

    protected override IElement? Control => _RookiePathService.FirstClaimable(_ChallengeService) is { } due
        ? _MenuRookiePathService.GetChallengeWidget(due.Id)?.ClaimButton
        : null;
}

public sealed class ClickBattlePassTabSoftTutorialStep(BattlePassTab tab) : SimpleSoftTutorialHintStep<BattlePassUIState>
{
    [Dependency] readonly BattlePassPanel _Panel = null!;

    protected override IElement? Control => _Panel.BattlePassTabGroup[tab.ToString()] is { Selected: false } other ? other : null;
}

public sealed class ClaimBattlePassChallengeRewardSoftTutorialStep : SimpleSoftTutorialHintStep<BattlePassUIState>
{
    [Dependency] readonly BattlePassPanel _Panel = null!;
    [Dependency] readonly BattlePassService _Pass = null!;

    protected override IElement? Control =>
        _Pass.ClaimableChallenges is [var done, ..] ? _Panel.ChallengeTab.GetChallenge(done.Id)?.ClaimButton : null;
}

public sealed class ClaimBattlePassRewardSoftTutorialStep : SimpleSoftTutorialHintStep<BattlePassUIState>
{
    [Dependency] readonly BattlePassPanel _Panel = null!;
    [Dependency] readonly BattlePassService _Pass = null!;

    protected override IElement? Control =>
        _Pass.ClaimableRewards is [var first, ..] ? _Panel.RewardsTab.Track.GetLevelRewardController(first.Level)?.ClaimButton : null;
}

public sealed class ClickRouletteTabSoftTutorialStep(string tabId) : SimpleSoftTutorialHintStep<DropRouletteUIState>
{
    [Dependency] readonly DropRoulettePanel _Panel = null!;

    protected override IElement? Control => _Panel.TabSwitcher[tabId] is { Selected: false } other ? other : null;
}

public sealed class ClickRouletteSpinSoftTutorialStep(Func<DropRoulettePanel, Button> button)
    : SimpleSoftTutorialHintStep<DropRouletteUIState>
{
    [Dependency] readonly DropRoulettePanel _Panel = null!;
    [Dependency] readonly MenuDropRouletteService _MenuDropRouletteService = null!;

    protected override IElement? Control => _MenuDropRouletteService.AnimationActive ? null : button(_Panel);
}
