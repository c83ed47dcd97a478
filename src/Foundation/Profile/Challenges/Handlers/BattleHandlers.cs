using System.Globalization;
using Quill.Extensions;
using TamberLib.Progress.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using static TamberLib.Progress.Challenges.ChallengeParameter;

namespace Zeph.Profile.Challenges.Handlers;

/// <summary>The end of a battle, with the details of the ship that fought it.</summary>
abstract class BattleEndChallengeHandler : BaseBattleEventOnSignalChallengeHandler<FinishBattleSignal>
{
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly RankService _RankService = null!;

    protected string ClassOfShip(FinishBattleSignal battle) => _ShipService.GetPawnSubType(battle.ShipId);
    protected int RankOfShip(FinishBattleSignal battle) => (int)_RankService.GetRank(battle.ShipId, tryFromItem: true);
}

[ChallengeHandler(ChallengeType.FinishBattle)]
sealed class FinishBattleChallengeHandler : BattleEndChallengeHandler
{
    protected override void SendEvent(FinishBattleSignal signal) =>
        Report(1, (ShipType, ClassOfShip(signal)), (Rank, RankOfShip(signal)));
}

/// <summary>
/// Battles in a ship of at least some rank. A report names one rank, so there is one report for each rank that a challenge requires.
/// </summary>
[ChallengeHandler(ChallengeType.FinishBattleValueMore)]
sealed class FinishBattleValueMoreChallengeHandler : BattleEndChallengeHandler
{
    readonly SortedSet<int> _AskedRanks = [];

    public override void PrepareChallenge(ChallengeParameter parameterType, string parameterValue)
    {
        if (parameterType == Rank && int.TryParse(parameterValue, CultureInfo.InvariantCulture, out int rank))
            _AskedRanks.Add(rank);
    }

    protected override void SendEvent(FinishBattleSignal signal)
    {
        int rankOfShip = RankOfShip(signal);
        foreach (int rank in _AskedRanks.Where(rank => rank <= rankOfShip).ToList())
            Report(1, (Rank, rank));
    }
}

[ChallengeHandler(ChallengeType.WinBattle)]
sealed class WinBattleChallengeHandler : BattleEndChallengeHandler
{
    protected override bool CheckConditions(FinishBattleSignal signal) => signal.MatchResult == MatchResult.Win;

    protected override void SendEvent(FinishBattleSignal signal) => Report(1, (ShipType, ClassOfShip(signal)));
}

[ChallengeHandler(ChallengeType.EarnAchievement)]
sealed class EarnAchievementChallengeHandler : BaseBattleEventOnSignalChallengeHandler<LocalPlayerApplyAchievementSignal>
{
    protected override void SendEvent(LocalPlayerApplyAchievementSignal signal) =>
        Report(1, (ChallengeParameter.AchievementType, signal.Type));
}

[ChallengeHandler(ChallengeType.EarnAchievementOneBattle)]
class EarnAchievementBattleResultChallengeHandler : BaseBattleEventOnSignalChallengeHandler<LocalPlayerAchievementBattleResultSignal>
{
    protected override void SendEvent(LocalPlayerAchievementBattleResultSignal signal) =>
        Report(signal.Amount, (ChallengeParameter.AchievementType, signal.Type));
}

[ChallengeHandler(ChallengeType.EarnAchievementInBattle)]
sealed class EarnAchievementInBattleChallengeHandler : EarnAchievementBattleResultChallengeHandler
{
    protected override bool CheckConditions(LocalPlayerAchievementBattleResultSignal signal) => signal.Amount >= Def.ExceedTarget;
}
