using TamberLib.Progress.BattlePass;
using TamberLib.Progress.RookiePath;

namespace TamberLib.Progress.Challenges;

/// <summary>
/// Starts, advances and cancels challenges, and reports each change at once. Rewards are paid by the owners of the challenges.
/// </summary>
/// <param name="state">Called every time, because reading or clearing a profile replaces a module's state.</param>
public sealed class ChallengeProcessor(Container container, Func<ChallengeModuleState> state)
{
    readonly HashSet<string> _ReportedAsUnknown = [];

    public event Action<string>? ChallengeStarted, ChallengeCanceled, ChallengeCompleted;
    public event Action<ChallengeState>? ChallengeUpdated;

    SortedMap<ChallengeState> Challenges => state().ChallengesStates;

    Dictionary<string, ChallengeDef> ChallengeDefs => field ??= GetChallengesDefs(container);

    /// <summary>The daily challenges and those of the rookie path, by id.</summary>
    public static Dictionary<string, ChallengeDef> GetChallengesDefs(Container container) => container
        .Require<List<BattlePassDailyChallenge>>()
        .Concat<ChallengeDef>(container.Require<List<RookiePathChallengeDef>>())
        .ToDictionary(def => def.Id);

    /// <summary>False for a challenge that already exists, even a completed one.</summary>
    public bool StartChallenge(string id)
    {
        if (Challenges.ContainsKey(id))
            return false;
        if (!ChallengeDefs.ContainsKey(id))
            throw new KeyNotFoundException("no def for challenge " + id + " found");

        Challenges.Add(id, new ChallengeState { Id = id });
        ChallengeStarted?.Invoke(id);
        return true;
    }

    public bool CancelChallenge(string id)
    {
        if (!Challenges.Remove(id))
            return false;
        ChallengeCanceled?.Invoke(id);
        return true;
    }

    /// <summary>Advances every running challenge for which the action counts, ordered by id.</summary>
    public void AddProgress(ChallengeEvent deed)
    {
        foreach (var (id, challenge) in Challenges)
        {
            if (!challenge.Completed && DefOf(id) is { } def && Counts(deed, def) && ProgressAfter(deed, def, challenge) is { } progress)
                SetProgress(challenge, def, progress, deed.Silent);
        }
    }

    public void ForceCompleteChallenge(string id, bool silent)
    {
        if (Challenges.GetValueOrDefault(id) is { Completed: false } challenge && DefOf(id) is { } def)
            SetProgress(challenge, def, def.CollectAmount, silent);
    }

    static bool Counts(ChallengeEvent deed, ChallengeDef def)
    {
        if (def.ChallengeType != deed.ChallengeType)
            return false;
        string? qualifier = deed.Parameters is null ? "" : deed.Parameters.GetValueOrDefault(def.ParameterType);
        return def.ParameterType == ChallengeParameter.None || qualifier == def.ParameterValue;
    }

    /// <summary>Null when the amount is no better than the best so far.</summary>
    static long? ProgressAfter(ChallengeEvent deed, ChallengeDef def, ChallengeState challenge) => def.CollectType switch
    {
        _ when deed.Reset => 0,
        CollectType.Sum => (long)challenge.Progress + deed.Amount,
        CollectType.Max => deed.Amount > challenge.Progress ? deed.Amount : null,
        CollectType.Current => deed.Amount,
        _ => throw new NotSupportedException($"The collect type {def.CollectType} of '{def.Id}' is not supported."),
    };

    void SetProgress(ChallengeState challenge, ChallengeDef def, long progress, bool silent)
    {
        challenge.Completed = progress >= def.CollectAmount;
        challenge.Progress = challenge.Completed ? def.CollectAmount : (int)Math.Max(0, progress);
        if (challenge.Completed)
            ChallengeCompleted?.Invoke(def.Id);
        if (!silent)
            ChallengeUpdated?.Invoke(challenge);
    }

    /// <summary>
    /// A challenge that the definitions no longer contain makes no progress; failing on it would stop all the others too.
    /// </summary>
    ChallengeDef? DefOf(string id)
    {
        if (!ChallengeDefs.TryGetValue(id, out var def) && _ReportedAsUnknown.Add(id))
            container.Require<ISharedLogic>().Log($"The profile holds the challenge '{id}', which the definitions do not know.");
        return def;
    }
}
