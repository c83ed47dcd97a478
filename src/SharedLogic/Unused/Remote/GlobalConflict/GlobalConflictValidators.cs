/*
 * Checks a conflict's definition and lists what is wrong with it. GlobalConflictValidatorDummy
 * runs the single checks in turn on one shared message collection. Most of the work is in the
 * Faults methods: ConflictValidator goes through the texts they return and adds each as an error.
 * The verdict is the number of errors in the collection, so a caller that wants a fresh answer
 * must pass an empty one.
 */
namespace TamberLib.Remote.GlobalConflict;

/// <summary>
/// Only errors decide whether a conflict is valid; warnings are just counted.
/// </summary>
[UnusedByGame]
public enum MessageLevel { Error, Warning }

[UnusedByGame]
public readonly record struct ValidatorMesage(MessageLevel Level, string Message);

/// <summary>
/// As a list it also has the Count property, which covers both levels: two errors and one warning
/// give a Count of 3 but 2 for Errors.
/// </summary>
[UnusedByGame]
public sealed class ValidatorMessageCollection : List<ValidatorMesage>
{
    public int Errors => CountByLevel(MessageLevel.Error);
    public int Warnings => CountByLevel(MessageLevel.Warning);

    public void Add(MessageLevel level, string message) => Add(new ValidatorMesage(level, message));

    /// <summary>
    /// Goes through the whole list at each call, so the counts also stay right after messages are
    /// removed or replaced.
    /// </summary>
    public int CountByLevel(MessageLevel level) => this.Count(message => message.Level == level);
}

[UnusedByGame]
public interface IGlobalConflictValidator
{
    /// <summary>Adds its findings to the messages. Errors that were there before also count.</summary>
    bool IsValid(GlobalConflictState state, ValidatorMessageCollection messages);
}

/// <summary>
/// All checks of a conflict's definition. If a check throws an exception, that becomes a message and the others still run.
/// </summary>
[UnusedByGame]
public sealed class GlobalConflictValidatorDummy : IGlobalConflictValidator
{
    readonly IGlobalConflictValidator[] _Validators =
    [
        new ValidateBasics(), new ValidateBaseNodeForTeam(), new ValidateTeams(), new ValidateDonationBonusLevels(), new ValidateStages(),
        new ValidatePointOfInterest(), new ValidateQuests(),
    ];

    public bool IsValid(GlobalConflictState state, ValidatorMessageCollection messages)
    {
        // The single results are ignored, because the findings are already in the shared
        // collection and are counted once at the end.
        foreach (var validator in _Validators)
        {
            // The checks use the map and stages without testing them for null, so an incomplete
            // definition can throw. Catching inside the loop lets the remaining checks run.
            try
            {
                validator.IsValid(state, messages);
            }
            catch (Exception exception)
            {
                // The exception's full text goes into the message, including its stack trace.
                messages.Add(MessageLevel.Error, $"{validator.GetType().Name} validator failed with error {exception}\n");
            }
        }

        return messages.Errors == 0;
    }
}

/// <summary>A check that only has to list the mistakes it finds.</summary>
[UnusedByGame]
public abstract class ConflictValidator : IGlobalConflictValidator
{
    public bool IsValid(GlobalConflictState state, ValidatorMessageCollection messages)
    {
        // Most Faults methods are iterators that run as this loop advances, so faults found before
        // an exception are already recorded.
        foreach (string fault in Faults(state))
            messages.Add(MessageLevel.Error, fault);
        return messages.Errors == 0;
    }

    /// <summary>
    /// May yield texts one by one or return a finished list; an empty sequence means that the check
    /// found nothing.
    /// </summary>
    protected abstract IEnumerable<string> Faults(GlobalConflictState state);
}

[UnusedByGame]
public sealed class ValidateBasics : ConflictValidator
{
    protected override IEnumerable<string> Faults(GlobalConflictState state)
    {
        if (string.IsNullOrEmpty(state.Id))
            yield return "Conflict ID not set";

        (string Name, int Value)[] counts =
        [
            (nameof(state.PrizePlaces), state.PrizePlaces),
            (nameof(state.PrizesCount), state.PrizesCount),
            (nameof(state.MaxPointsOfInterestAtNode), state.MaxPointsOfInterestAtNode),
            (nameof(state.MaxSameTypePointsOfInterestAtNode), state.MaxSameTypePointsOfInterestAtNode),
        ];
        // 0 and negative numbers fail, 1 passes.
        foreach (var count in counts.Where(count => count.Value < 1))
            yield return $"{count.Name} must be greater than 0";

        // A null map throws here, after the faults of the id and the counts have been reported.
        if (string.IsNullOrEmpty(state.Map!.TextureId))
            yield return "Map ID not set";
        // The edge belongs to the map: a coordinate of 1 or -1 passes, 1.01 does not.
        foreach (var node in state.Map.Nodes.Where(node => MathF.Abs(node.PositionX) > 1 || MathF.Abs(node.PositionY) > 1))
            yield return $"{node.Id} position ({node.PositionX},{node.PositionY}) is out of the map.";
        // Bases are exempt from the need for win points.
        foreach (var node in state.Map.Nodes.Where(node => node is { WinPoints: 0, NodeStatus: not NodeStatus.Base }))
            yield return $"{node.Id} WinPoints = 0";
    }
}

[UnusedByGame]
public sealed class ValidateBaseNodeForTeam : ConflictValidator
{
    protected override IEnumerable<string> Faults(GlobalConflictState state)
    {
        // Only finds bases without a team. Names that are not among the conflict's teams are left
        // to ValidateTeams.
        foreach (var node in state.Map!.Nodes.Where(node => node is { NodeStatus: NodeStatus.Base, BaseForTeam: null or "" }))
            yield return $"Set BaseForTeam for Node#{node.Id}.";

        // Throws if a team is listed twice.
        var bases = state.Teams.ToDictionary(team => team, team => state.Map.Nodes.Count(node => node.BaseForTeam == team));
        // One node that names the team is enough, and more are allowed.
        foreach (string team in state.Teams.Where(team => bases[team] == 0))
            yield return $"{team} dont have base node (Node Status).";
    }
}

[UnusedByGame]
public sealed class ValidateTeams : ConflictValidator
{
    /// <summary>
    /// Without teams, every name on a node would be unknown, so only the root cause is reported.
    /// Empty names are skipped, and the comparison is case-sensitive.
    /// </summary>
    protected override IEnumerable<string> Faults(GlobalConflictState state) => state.Teams.Length == 0
        ? ["Conflict must have at least one team"]
        : state.Map!.Nodes.Where(node => !string.IsNullOrEmpty(node.BaseForTeam) && !state.Teams.Contains(node.BaseForTeam))
            .Select(node => $"Node#{node.Id}.BaseForTeam has invalid value '{node.BaseForTeam}'.");
}

[UnusedByGame]
public sealed class ValidateDonationBonusLevels : ConflictValidator
{
    /// <summary>
    /// The stage decides which mistakes are possible: with it, levels and bonuses must exist and
    /// match; without it, neither may be defined.
    /// </summary>
    protected override IEnumerable<string> Faults(GlobalConflictState state) =>
        state.Stages!.Any(stage => stage.Id == StageType.Donation) ? WithStage(state) : WithoutStage(state);

    static IEnumerable<string> WithoutStage(GlobalConflictState state)
    {
        const string Advice = "Remove donations from conflict or switch on donation stage";
        if (state.DonationBonusLevels.Length > 0)
            yield return $"Conflict dont has 'donation' stage but defines donation levels. {Advice}";
        if (state.DonationBonuses.Length > 0)
            yield return $"Conflict dont has 'donation' stage but defines donation bonuses. {Advice}";
    }

    static IEnumerable<string> WithStage(GlobalConflictState state)
    {
        if (state.DonationBonusLevels.Length == 0)
            yield return "No donation bonus levels defined. Switch off donation stage or define levels.";
        if (state.DonationBonuses.Length == 0)
            yield return "No donation bonuses defined. Switch off donation stage or define dontion bonuses.";

        // Each kind is matched on its own, so a personal bonus for level 2 does not make up for a
        // missing team bonus at level 2.
        foreach (var (kind, isTeam) in new[] { ("Team", true), ("Personal", false) })
        {
            var levels = state.DonationBonusLevels.Where(row => row.Team == isTeam).Select(row => row.Level).ToList();
            var bonusLevels = state.DonationBonuses.Where(bonus => bonus.Team == isTeam).Select(bonus => bonus.Level).ToList();
            // With levels 1, 2, 3 and bonuses for 1, 2, 4, this reports level 3 and the next loop
            // reports 4.
            foreach (int level in levels.Where(level => !bonusLevels.Contains(level)))
                yield return $"{kind} donation level {level} dont has bonuses.";
            // Except drops duplicates, so several bonuses for the same undefined level give one
            // message.
            foreach (int level in bonusLevels.Except(levels))
                yield return $"{kind} donation bonus for level {level} defined by has no level definition.";
        }

        // A matching pair at level 0 passes the loop above, so zero needs its own test. One
        // message covers all such rows.
        if (state.DonationBonusLevels.Any(row => row.Level == 0))
            yield return "Donation level can't have zero level. Start assign levels from 1.";
        if (state.DonationBonuses.Any(bonus => bonus.Level == 0))
            yield return "Donation bonus can't have zero level. Start assign levels from 1.";
    }
}

[UnusedByGame]
public sealed class ValidateStages : ConflictValidator
{
    static readonly StageType[] _Needed = [StageType.Donation, StageType.Battle, StageType.Final];

    /// <summary>
    /// First throws if a needed stage is missing, and GlobalConflictValidatorDummy turns that into
    /// an error. ToList runs all the lookups before any text is returned, so in that case no period
    /// is reported either. If a type occurs twice, only its first stage is checked.
    /// </summary>
    protected override IEnumerable<string> Faults(GlobalConflictState state) => state.Stages!.Length == 0
        ? ["Conflict must contain 'battle' and 'final' stages."]
        : _Needed.Select(type => state.Stages.First(stage => stage.Id == type))
            .Where(stage => stage.Period <= TimeSpan.Zero)
            .Select(stage => $"{stage.Id} stage period is invalid.")
            .ToList();
}

[UnusedByGame]
public sealed class ValidatePointOfInterest : ConflictValidator
{
    protected override IEnumerable<string> Faults(GlobalConflictState state)
    {
        var points = state.PointsOfInterest;
        foreach (var poi in points.Where(poi => poi.Bonuses is null or []))
            yield return $"{poi.Id} has no bonuses defined";
        // Both durations share one text, so a point that fails both tests is reported twice, once
        // in each half of the sequence.
        foreach (var poi in points.Where(poi => poi.DeployCooldown <= TimeSpan.Zero)
            .Concat(points.Where(poi => poi.BonusTime <= TimeSpan.Zero)))
            yield return $"{poi.Id} deploy time can't be 0";
        // With GeneralsCount 3 and points for levels 0, 1 and 3, the range 1, 2, 3 leaves 2 to
        // report. Math.Max is needed because Range throws on a negative count.
        foreach (int level in Enumerable.Range(1, Math.Max(0, state.GeneralsCount)).Except(points.Select(poi => poi.GeneralLevel)))
            yield return $"PointOfInterest for general lvl {level} not defined. "
                + "Remove generals or add PointOfInterest for each general level";
    }
}

[UnusedByGame]
public sealed class ValidateQuests : ConflictValidator
{
    protected override IEnumerable<string> Faults(GlobalConflictState state)
    {
        // Having no quests is allowed. Leaving here also protects Min and Max below, which throw
        // on an empty list.
        if (state.Quests is [])
            yield break;

        // There is no id to show, so the text is the same for each such quest.
        foreach (var _ in state.Quests.Where(quest => string.IsNullOrEmpty(quest.Id)))
            yield return "Quest has no name.";
        // Weights of 0 and 5 at one level pass, since only the sum counts.
        foreach (var group in state.Quests.GroupBy(quest => quest.QuestLevel).Where(group => group.Sum(quest => quest.Weight) == 0))
            yield return $"Total weight of all quests t lvl {group.Key} is 0.";

        var levels = state.Quests.Select(quest => quest.QuestLevel).ToList();
        if (levels.Min() != 0)
            yield return "Quest level 0 must be minimum level";
        // The range stops before the highest level, which exists by definition. Levels 0, 1, 3
        // give the range 0, 1, 2, so 2 is reported. With levels 2 and 4 only 3 is reported here,
        // as the wrong start already has its own message.
        foreach (int level in Enumerable.Range(levels.Min(), levels.Max() - levels.Min()).Except(levels))
            yield return $"Quest level {level} is missed in the sequence.";

        // The three tests are independent, so one quest can add up to three messages.
        foreach (var quest in state.Quests)
        {
            if (string.IsNullOrEmpty(quest.ClientType))
                yield return $"Quest {quest.Id}. Set quest Type.";
            if (quest.ActiveTime <= TimeSpan.Zero)
                yield return $"Quest {quest.Id} active time can't be zero";
            if (quest.DeployCooldown <= TimeSpan.Zero)
                yield return $"Quest {quest.Id} de[loy cooldown can't be zero";
        }
    }
}
