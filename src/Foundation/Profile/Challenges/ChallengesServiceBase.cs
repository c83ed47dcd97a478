using TamberLib.Progress.Challenges;
using Zeph.Profile.Challenges.Handlers;

namespace Zeph.Profile.Challenges;

/// <summary>Receives the actions that a handler reports.</summary>
public interface IChallengeProgressEventSender
{
    void SendProgressEvent(ChallengeEvent deed);
}

/// <summary>Keeps one handler for each type of running challenge, and none for other types.</summary>
public abstract class ChallengesServiceBase : IChallengeProgressEventSender
{
    [Dependency] readonly Container _Container = null!;

    readonly Dictionary<ChallengeType, ChallengeHandler> _ChallengeHandlers = [];

    public static IReadOnlyDictionary<ChallengeType, Type> HandlersTypes { get; } =
        GameTypes.MarkedWith<ChallengeHandlerAttribute>().ToDictionary(each => each.Mark.ChallengeType, each => each.Type);

    public abstract List<ChallengeState> ChallengesCopy { get; }

    /// <summary>Null for a challenge that is no longer in the definitions.</summary>
    public abstract ChallengeDef? GetChallengeDef(string id);

    public abstract void SendProgressEvent(ChallengeEvent deed);

    protected void TryAddChallengeHandler(string id)
    {
        if (GetChallengeDef(id) is not { } def)
            return;
        if (_ChallengeHandlers.TryGetValue(def.ChallengeType, out var running))
        {
            running.PrepareChallenge(def.ParameterType, def.ParameterValue);
            return;
        }

        var type = HandlersTypes.GetValueOrDefault(def.ChallengeType)
            ?? throw new NotSupportedException($"handler for challenge type {def.ChallengeType} not implemented");
        var handler = (ChallengeHandler)Activator.CreateInstance(type)!;
        handler.Bind(this, def);
        _Container.Inject(handler);
        _ChallengeHandlers.Add(def.ChallengeType, handler);
        handler.PrepareChallenge(def.ParameterType, def.ParameterValue);
        handler.Setup();
    }

    protected void TryRemoveChallengeHandler(string id)
    {
        if (GetChallengeDef(id)?.ChallengeType is not { } type)
            return;
        bool isNeeded = ChallengesCopy.Exists(state => !state.Completed && GetChallengeDef(state.Id!)?.ChallengeType == type);
        if (!isNeeded && _ChallengeHandlers.Remove(type, out var handler))
            handler.Dispose();
    }
}
