using System.Globalization;
using Quill.Signals;
using TamberLib.Progress.Challenges;

namespace Zeph.Profile.Challenges.Handlers;

/// <summary>Makes a handler the one for a type of challenge.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ChallengeHandlerAttribute(ChallengeType challengeType) : Attribute
{
    public ChallengeType ChallengeType => challengeType;
}

/// <summary>Detects one kind of action. It reports only what has happened; the definitions decide which challenges that advances.</summary>
public abstract class ChallengeHandler : IDisposable
{
    protected IChallengeProgressEventSender EventSender { get; private set; } = null!;

    /// <summary>
    /// The first challenge of its type. All of one type have the same threshold, which is checked when the definitions are loaded.
    /// </summary>
    protected ChallengeDef Def { get; private set; } = null!;

    public void Bind(IChallengeProgressEventSender eventSender, ChallengeDef def)
    {
        EventSender = eventSender;
        Def = def;
    }

    /// <summary>Called for every challenge of its type, including the first one.</summary>
    public virtual void PrepareChallenge(ChallengeParameter parameterType, string parameterValue) { }

    public abstract void Setup();

    public abstract void Dispose();

    protected void Report(int amount, params (ChallengeParameter Kind, object? Value)[] qualifiers) =>
        EventSender.SendProgressEvent(CreateEvent(amount, qualifiers));

    protected ChallengeEvent CreateEvent(int amount, params (ChallengeParameter Kind, object? Value)[] qualifiers) => new()
    {
        ChallengeType = Def.ChallengeType,
        Amount = amount,
        Parameters = qualifiers.ToDictionary(each => each.Kind, each => Convert.ToString(each.Value, CultureInfo.InvariantCulture) ?? ""),
    };
}

/// <summary>A handler for an action that is reported by a signal.</summary>
public abstract class EventOnSignalChallengeHandler<TSignal> : ChallengeHandler
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override void Setup() => _SignalBus.Subscribe<TSignal>(OnSignal, this);

    public override void Dispose() => _SignalBus.UnSubscribeFromAll(this);

    protected virtual bool CheckConditions(TSignal signal) => true;

    protected virtual void SendEvent(TSignal signal) => Report(1);

    void OnSignal(TSignal signal)
    {
        if (CheckConditions(signal))
            SendEvent(signal);
    }
}

/// <summary>Counts only in regular battles, unless a handler has its own condition.</summary>
public abstract class BaseBattleEventOnSignalChallengeHandler<TSignal> : EventOnSignalChallengeHandler<TSignal>
{
    [Dependency] readonly ChallengeContextService _ChallengeContextService = null!;

    protected override bool CheckConditions(TSignal signal) => _ChallengeContextService.EnableBattleChallenges;
}

/// <summary>A challenge for testers, which only a command advances.</summary>
[ChallengeHandler(ChallengeType.Test)]
sealed class PressButtonChallengeHandler : ChallengeHandler
{
    public override void Setup() { }

    public override void Dispose() { }
}
