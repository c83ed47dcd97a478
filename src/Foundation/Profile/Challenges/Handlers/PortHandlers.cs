using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using Zeph.Signals;

namespace Zeph.Profile.Challenges.Handlers;

[ChallengeHandler(ChallengeType.DailyShop)]
sealed class DailyShopChallengeHandler : EventOnSignalChallengeHandler<SuccessDailyBoughtSignal>
{
    protected override void SendEvent(SuccessDailyBoughtSignal signal) =>
        Report(1, (ChallengeParameter.ItemId, signal.CurrencyItemId), (ChallengeParameter.SlotId, signal.SlotId));
}

[ChallengeHandler(ChallengeType.RotateRoulette)]
sealed class RotateRouletteChallengeHandler : EventOnSignalChallengeHandler<RotateRouletteSignal>
{
    protected override void SendEvent(RotateRouletteSignal signal) => Report(signal.Count, (ChallengeParameter.RouletteType, signal.Type));
}

/// <summary>A premium challenge counts only for a player with the pass.</summary>
[ChallengeHandler(ChallengeType.CompleteBattlePassTask)]
sealed class BattlePassCompleteChallengeHandler : EventOnSignalChallengeHandler<BattlePassChallengeCompleteSignal>
{
    [Dependency] readonly BattlePassModule _BattlePassModule = null!;

    protected override bool CheckConditions(BattlePassChallengeCompleteSignal signal) => !_BattlePassModule.NeedsPass(signal.ChallengeId);
}

/// <summary>A reward also counts if the day ended before the player had claimed it and it was paid automatically.</summary>
[ChallengeHandler(ChallengeType.GetRewardChallengeBattlePass)]
sealed class BattlePassGetRewardChallengeHandler : EventOnSignalChallengeHandler<BattlePassChallengeClaimedSignal>;

[ChallengeHandler(ChallengeType.GetRewardBattlePass)]
sealed class BattlePassGetRewardHandler : EventOnSignalChallengeHandler<BattlePassRewardClaimedSignal>;
