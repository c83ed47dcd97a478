using TamberLib.State.Commands;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>Remembers the events in which the player has scored, and for which of them a place on the leaderboard was confirmed.</summary>
public sealed class HolidayLeaderboardsModule(ISharedLogic logic) : SharedLogicModule<HolidayLeaderboardsModuleState>(logic)
{
    LeaderboardsController Leaderboards => field ??= new LeaderboardsController(Container);

    /// <summary>Records that the player takes part. Nothing leaves the device.</summary>
    public void SendProgress(string eventId, long value)
    {
        if (value >= 1 && Find(eventId) is null)
            State.EventStates.Add(new EventState { EventId = eventId });
    }

    /// <summary>
    /// Waits for the leaderboard service: this is the one command that depends on more than state and time. It pays nothing.
    /// </summary>
    [SharedCommand]
    public void TryClaimReward(string eventId)
    {
        if (Find(eventId) is not { LeaderboardRewardClaimed: false } state)
            return;

        var own = Leaderboards.SendRetrieveRequest(eventId, SharedLogic.PlayerId, limit: 0)?.UserEntry;
        state.LeaderboardRewardClaimed = own is { Place: > 0 } && own.UserId == SharedLogic.PlayerId;
    }

    EventState? Find(string eventId) => State.EventStates.Find(state => state.EventId == eventId);
}
