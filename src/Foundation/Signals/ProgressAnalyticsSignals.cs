namespace Zeph.Signals;

/// <summary>The battle pass has loaded, or its level, premium or season has changed.</summary>
public readonly record struct AnaliticsBattlePassUpdateInfoSignal;

/// <summary>The battle pass has reached another level or become premium.</summary>
public readonly record struct AnalyticsBattlePassProgress(BattlePassAction Action);

/// <summary>A challenge has been completed, claimed or skipped.</summary>
public readonly record struct AnalyticsBattlePassQuestSignal(QuestType Type, QuestActionType Action, string IdQuest, string Rewards);

/// <summary>The reward of a challenge of the pass has been claimed.</summary>
public readonly record struct AnalyticsBattlePassChallengeClaimedSignal(string ChallengeId, bool Premium, bool AutoClaimed);

/// <summary>New daily challenges have begun.</summary>
public readonly record struct AnalyticsBattlePassNewDailyChallengesSignal(IReadOnlyList<BpDailyChallengesData> Challenges);

/// <summary>Daily challenges have been cancelled.</summary>
public readonly record struct AnalyticsBattlePassCanceledDailyChallengesSignal(IReadOnlyList<BpDailyChallengesData> Challenges);

/// <summary>Rewards of the pass have been claimed; the text lists them as "item:count/item:count".</summary>
public sealed record AnalyticsBattlePassRewardSignal(int Level, string RewardString);

/// <summary>A challenge of the rookie path is complete.</summary>
public readonly record struct AnalyticsRookiePathChallengeCompletedSignal(string ChallengeId);

/// <summary>The reward of a challenge of the rookie path has been claimed.</summary>
public readonly record struct AnalyticsRookiePathChallengeClaimedSignal(string ChallengeId);

/// <summary>A claim has completed its stage.</summary>
public readonly record struct AnalyticsRookiePathStageCompletedSignal(string StageId);

/// <summary>The reward of a stage has been claimed.</summary>
public readonly record struct AnalyticsRookiePathStageRewardClaimedSignal(string StageId);
