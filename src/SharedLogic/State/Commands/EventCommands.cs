/*
 * Offers the commands for daily rewards, holiday events and holiday leaderboards. A static wrapper
 * packs its arguments into a record and hands it to Send; when the command is processed, the
 * record's Run calls the real module with them. The wrapper classes share their names with the
 * modules, but the records stand outside SharedLogicCommand, so there the same name means the
 * module.
 */
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.HolidayEvents;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class DailyRewardModule
    {
        [SharedCommand]
        public static void TryClaimDailyReward() => Send(new DailyRewardModule_TryClaimDailyReward());
    }

    public static class HolidayEventModule
    {
        [SharedCommand]
        public static void UpgradeForCurrentEvent() => Send(new HolidayEventModule_UpgradeForCurrentEvent());

        /// <summary>
        /// No whenRefused is given, so a refused command yields 0, which a caller cannot tell from
        /// a real count of 0.
        /// </summary>
        [SharedCommand]
        public static int GetFreePoints() => Send(new HolidayEventModule_GetFreePoints());

        [SharedCommand]
        public static void AddProgress(Guid playerId) => Send(new HolidayEventModule_AddProgress(playerId));

        [SharedCommand]
        public static void SendLeaderBoardProgress(Guid playerId) => Send(new HolidayEventModule_SendLeaderBoardProgress(playerId));

        /// <summary>
        /// False can come from the module or from a refused command. A null array is passed on to
        /// the module as it is.
        /// </summary>
        [SharedCommand]
        public static bool ClaimHolidayReward(int[]? rewardCosts) => Send(new HolidayEventModule_ClaimHolidayReward(rewardCosts));
    }

    public static class HolidayLeaderboardsModule
    {
        [UnusedByGame]
        [SharedCommand]
        public static void TryClaimReward(string eventId) => Send(new HolidayLeaderboardsModule_TryClaimReward(eventId));
    }
}

/// <summary>
/// Without arguments the record still serializes to an empty array, not to nothing, so decoding
/// gets an instance.
/// </summary>
[MessagePackObject]
public sealed record DailyRewardModule_TryClaimDailyReward : ICommand<DailyRewardModule>
{
    public void Run(DailyRewardModule module) => module.TryClaimDailyReward();
}

[MessagePackObject]
public sealed record HolidayEventModule_UpgradeForCurrentEvent : ICommand<HolidayEventModule>
{
    public void Run(HolidayEventModule module) => module.UpgradeForCurrentEvent();
}

[MessagePackObject]
public sealed record HolidayEventModule_GetFreePoints : ICommand<HolidayEventModule, int>
{
    public int Run(HolidayEventModule module) => module.GetFreePoints();
}

/// <summary>
/// Integer keys are array positions in MessagePack: key 1 leaves position 0 nil, and changing it
/// would misread stored commands.
/// </summary>
[MessagePackObject]
public sealed record HolidayEventModule_AddProgress([property: Key(1)] Guid playerId) : ICommand<HolidayEventModule>
{
    public void Run(HolidayEventModule module) => module.AddProgress(playerId);
}

[MessagePackObject]
public sealed record HolidayEventModule_SendLeaderBoardProgress([property: Key(1)] Guid playerId) : ICommand<HolidayEventModule>
{
    public void Run(HolidayEventModule module) => module.SendLeaderBoardProgress(playerId);
}

[MessagePackObject]
public sealed record HolidayEventModule_ClaimHolidayReward([property: Key(1)] int[]? rewardCosts) : ICommand<HolidayEventModule, bool>
{
    public bool Run(HolidayEventModule module) => module.ClaimHolidayReward(rewardCosts);
}

/// <summary>
/// CommandTable finds the record by reflection, so a logged command can be decoded without the
/// wrapper.
/// </summary>
[MessagePackObject]
public sealed record HolidayLeaderboardsModule_TryClaimReward([property: Key(1)] string eventId) : ICommand<HolidayLeaderboardsModule>
{
    public void Run(HolidayLeaderboardsModule module) => module.TryClaimReward(eventId);
}
