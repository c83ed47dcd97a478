using TamberLib.Progress.BattlePass;

namespace Zeph.Signals;

/// <summary>Asks the menu to build its battle pass: on loading, and when a season starts.</summary>
public readonly record struct InitializeMenuBattlePassSignal;

/// <summary>The pages of the pass; their names are the ids of its tabs.</summary>
public enum BattlePassTab { Rewards, Challenges }

/// <summary>Asks for the screen of the battle pass.</summary>
public readonly record struct OpenBattlePassSignal(BattlePassTab Tab);

/// <summary>The buy button of the reward track has been pressed.</summary>
public readonly record struct BuyBattlePassButtonPressedSignal;

/// <summary>The purchase of a pass has been started.</summary>
public readonly record struct BattlePassPurchaseInitiatedSignal;

/// <summary>The player has obtained the premium pass.</summary>
public readonly record struct BattlePassPremiumReceivedSignal;

/// <summary>The experience of the pass has changed; <c>Level</c> is the level after it.</summary>
public readonly record struct BattlePassExperienceChangedSignal(int TotalExperience, int Added, int Level);

/// <summary>The pass has reached another level.</summary>
public readonly record struct BattlePassLevelChangedSignal(int LastLevel, int NewLevel);

/// <summary>The reward of a level has been claimed.</summary>
public readonly record struct BattlePassRewardClaimedSignal(
    string RewardId, string RewardItemId, int RewardItemCount, BattlePassRewardType RewardType);

/// <summary>All open rewards have been claimed at once; carries them by level.</summary>
public readonly record struct ClaimAllRewardsSignal(IReadOnlyDictionary<int, List<(string ItemId, int Count)>> Rewards);

/// <summary>While loading, the season turned out to have ended, and its closing window is due.</summary>
public readonly record struct ShowEndSeasonSignal;

/// <summary>The window of the season's end has been closed; without rewards the next season starts at once.</summary>
public readonly record struct BattlePassSeasonEndWindowCloseSignal(IReadOnlyList<BattlePassRewardDef>? RewardDefs);

/// <summary>The pass has moved on to another season.</summary>
public readonly record struct BattlePassSeasonChangedSignal(string OldSeasonId, string NewSeasonId);

/// <summary>The tab of the challenges has been opened.</summary>
public readonly record struct BattlePassChallengesTabOpenedSignal;

/// <summary>New daily challenges have begun.</summary>
public readonly record struct BattlePassNewDailiesStartedSignal(IReadOnlyList<BattlePassChallengeState> NewDailys);

/// <summary>Follows <see cref="BattlePassNewDailiesStartedSignal"/> with the same list.</summary>
public readonly record struct BattlePassChallengesStartedSignal(IReadOnlyList<BattlePassChallengeState> Challenges);

/// <summary>New epic challenges have begun.</summary>
public readonly record struct BattlePassNewEpicsStartedSignal(IReadOnlyList<BattlePassChallengeState> NewEpics);

/// <summary>Daily challenges have been cancelled.</summary>
public readonly record struct BattlePassChallengesCanceledSignal(IReadOnlyList<BattlePassChallengeState> Challenges);

/// <summary>A challenge of the pass is complete, whether by playing or by skipping it.</summary>
public readonly record struct BattlePassChallengeCompleteSignal(string ChallengeId);

/// <summary>The player has confirmed skipping a challenge, which is about to be done.</summary>
public readonly record struct BattlePassChallengeSkippedSignal(string Id);

/// <summary>The player's state reports that the reward of a challenge was claimed, by the player or automatically.</summary>
public readonly record struct BattlePassChallengeClaimedSignal(string ChallengeId, bool AutoClaimed);

/// <summary>The player has received the reward of a challenge, by claiming it or by skipping the challenge.</summary>
public readonly record struct BattlePassChallengeRewardClaimedSignal(string ChallengeId);
