namespace Zeph.Signals;

/// <summary>The reward of a challenge of the rookie path has been claimed.</summary>
public readonly record struct RookiePathChallengeClaimedSignal(string ChallengeId, IReadOnlyList<(string ItemId, int Count)> Rewards);

/// <summary>The challenge just claimed was the last of its stage.</summary>
public readonly record struct RookiePathStageCompletedSignal(string StageId);

/// <summary>The reward of a stage has been claimed.</summary>
public readonly record struct RookiePathStageClaimedSignal(string StageId, IReadOnlyList<(string ItemId, int Count)> Rewards);

/// <summary>The player has tried to claim a stage that is not complete.</summary>
public readonly record struct RookiePathCantStageClaimSignal;
