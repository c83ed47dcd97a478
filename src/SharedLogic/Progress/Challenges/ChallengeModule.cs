using TamberLib.State.Commands;

namespace TamberLib.Progress.Challenges;

/// <summary>Keeps the progress of all challenges, whether the battle pass or the rookie path has started them.</summary>
public sealed class ChallengeModule(ISharedLogic logic) : SharedLogicModule<ChallengeModuleState>(logic), ILoadableModule
{
    // The events are delivered in the order of their declarations: a refresh announces the new challenges before the old ones.
    public readonly ScheduledAction<string> ChallengeCompleted = new(logic);
    public readonly ScheduledAction<string> ChallengeStarted = new(logic);
    public readonly ScheduledAction<string> ChallengeCanceled = new(logic);

    /// <summary>Passes the live state, which may have changed again by the time the event is delivered.</summary>
    public readonly ScheduledAction<ChallengeState> ChallengeUpdated = new(logic);

    /// <summary>Ordered by id.</summary>
    public List<ChallengeState> ChallengesCopy => [.. CloneMessagePackObject(State).ChallengesStates.Values];

    /// <summary>
    /// Created on first use, because the battle pass cancels challenges while it loads, which is before this module loads.
    /// </summary>
    ChallengeProcessor Processor => field ??= new ChallengeProcessor(Container, () => State);

    public void Load()
    {
        Processor.ChallengeStarted += ChallengeStarted.Schedule;
        Processor.ChallengeUpdated += ChallengeUpdated.Schedule;
        Processor.ChallengeCanceled += ChallengeCanceled.Schedule;
        Processor.ChallengeCompleted += ChallengeCompleted.Schedule;
    }

    [SharedCommand]
    public void AddProgress(ChallengeEvent challengeEventBase) => Processor.AddProgress(challengeEventBase);

    [SharedCommand]
    public void ForceCompleteChallenge(string challengeId, bool silent) => Processor.ForceCompleteChallenge(challengeId, silent);

    public bool StartChallenge(string id) => Processor.StartChallenge(id);

    public bool CancelChallenge(string id) => Processor.CancelChallenge(id);

    public bool GetChallengeCompleted(string id) => State.ChallengesStates.GetValueOrDefault(id) is { Completed: true };

    public int GetChallengeProgress(string id) => State.ChallengesStates.GetValueOrDefault(id)?.Progress ?? 0;

    public Dictionary<string, ChallengeDef> GetChallengesDefs(Container container) => ChallengeProcessor.GetChallengesDefs(container);
}
