using TamberLib.Progress.BattlePass;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class BattlePassModule
    {
        [SharedCommand]
        public static bool TryToStartSeasonSwitch() => Send(new BattlePassModule_TryToStartSeasonSwitch());

        [SharedCommand]
        public static bool SwitchSeason() => Send(new BattlePassModule_SwitchSeason());

        [UnusedByGame]
        [SharedCommand]
        public static void RescheduleSeasonEnd() => Send(new BattlePassModule_RescheduleSeasonEnd());

        [SharedCommand]
        public static void SetStartBPWindowShowed() => Send(new BattlePassModule_SetStartBPWindowShowed());

        [SharedCommand]
        public static bool TakeReward(string rewardId, bool showItemReceivedWindow, bool autoClaimed) =>
            Send(new BattlePassModule_TakeReward(rewardId, showItemReceivedWindow, autoClaimed));

        [SharedCommand]
        public static void ClaimUnclaimedRewards() => Send(new BattlePassModule_ClaimUnclaimedRewards());

        [SharedCommand]
        public static bool RefreshDailyChallenges(bool force) => Send(new BattlePassModule_RefreshDailyChallenges(force));

        [UnusedByGame]
        [SharedCommand]
        public static bool RefreshEpicChallenges() => Send(new BattlePassModule_RefreshEpicChallenges());

        [SharedCommand]
        public static bool ClaimChallengeReward(string id) => Send(new BattlePassModule_ClaimChallengeReward(id));

        [SharedCommand]
        public static void SkipChallenge(string challengeId) => Send(new BattlePassModule_SkipChallenge(challengeId));
    }
}

[MessagePackObject]
public sealed record BattlePassModule_TryToStartSeasonSwitch : ICommand<BattlePassModule, bool>
{
    public bool Run(BattlePassModule module) => module.TryToStartSeasonSwitch();
}

[MessagePackObject]
public sealed record BattlePassModule_SwitchSeason : ICommand<BattlePassModule, bool>
{
    public bool Run(BattlePassModule module) => module.SwitchSeason();
}

[MessagePackObject]
public sealed record BattlePassModule_RescheduleSeasonEnd : ICommand<BattlePassModule>
{
    public void Run(BattlePassModule module) => module.RescheduleSeasonEnd();
}

[MessagePackObject]
public sealed record BattlePassModule_SetStartBPWindowShowed : ICommand<BattlePassModule>
{
    public void Run(BattlePassModule module) => module.SetStartBPWindowShowed();
}

[MessagePackObject]
public sealed record BattlePassModule_TakeReward(
    [property: Key(1)] string rewardId,
    [property: Key(2)] bool showItemReceivedWindow,
    [property: Key(3)] bool autoClaimed) : ICommand<BattlePassModule, bool>
{
    public bool Run(BattlePassModule module) => module.TakeReward(rewardId, showItemReceivedWindow, autoClaimed);
}

[MessagePackObject]
public sealed record BattlePassModule_ClaimUnclaimedRewards : ICommand<BattlePassModule>
{
    public void Run(BattlePassModule module) => module.ClaimUnclaimedRewards();
}

[MessagePackObject]
public sealed record BattlePassModule_RefreshDailyChallenges([property: Key(1)] bool force) : ICommand<BattlePassModule, bool>
{
    public bool Run(BattlePassModule module) => module.RefreshDailyChallenges(force);
}

[MessagePackObject]
public sealed record BattlePassModule_RefreshEpicChallenges : ICommand<BattlePassModule, bool>
{
    public bool Run(BattlePassModule module) => module.RefreshEpicChallenges();
}

[MessagePackObject]
public sealed record BattlePassModule_ClaimChallengeReward([property: Key(1)] string id) : ICommand<BattlePassModule, bool>
{
    public bool Run(BattlePassModule module) => module.ClaimChallengeReward(id);
}

[MessagePackObject]
public sealed record BattlePassModule_SkipChallenge([property: Key(1)] string challengeId) : ICommand<BattlePassModule>
{
    public void Run(BattlePassModule module) => module.SkipChallenge(challengeId);
}
