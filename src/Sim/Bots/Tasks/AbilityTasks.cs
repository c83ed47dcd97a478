using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using Vantor.Behaviour;
using Zeph.Online.Matchmaking;

namespace Zeph.Bots.Tasks;

/// <summary>An action that presses the button of one of the unit's abilities.</summary>
public abstract class AbilityAction : InstantAction
{
    [Dependency] protected readonly GameDifficultyService? Difficulty;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;

    protected void Activate(Entity ability) =>
        World.ActivateAbility(_SquadronInfoService, World.Get<GameEntityId>(ability).Id, Unit, World.Get<AbilityIndexData>(ability).Index);

    protected AbilityType TypeOf(Entity ability)
    {
        foreach (var info in _AbilityConfigs.Abilities)
        {
            if (info.GameId == World.Get<GameEntityId>(ability).Id)
                return (AbilityType)info.AbilityType;
        }

        return AbilityType.Default;
    }
}

/// <summary>
/// Uses a ready ability of one kind at a moment that the tree has chosen, for the kinds that are never recommended. It fails in
/// matches that are too easy for that.
/// </summary>
public sealed class UseAbility : AbilityAction
{
    public required AbilityType Kind { get; init; }

    protected override bool Do()
    {
        if (Difficulty is not { AICanUseAbility: true } || !World.TryGetBuffer<AbilityElementData>(Unit, out var abilities))
            return false;
        foreach (var element in abilities)
        {
            var ability = element.Entity;
            bool isReady = World.TryGet(ability, out AbilityStatusData state) && state.Status is AbilityStatus.Ready;
            if (!isReady || World.Has<PassiveAbilityTag>(ability) || TypeOf(ability) != Kind)
                continue;
            Activate(ability);
            return true;
        }

        return false;
    }
}

/// <summary>
/// Now and then looks for an ability that would help, and may use the first that it finds. It fails between two such checks, and
/// when the bot has made as many as its difficulty allows.
/// </summary>
public sealed class TryApplyAbility : AbilityAction, IInitActionTask
{
    /// <summary>At this difficulty of the match the pause between checks is twice that of the hardest.</summary>
    const float HalfPaceDifficulty = 0.45f;

    [Dependency] readonly AbilityUseProbabilitiesConfig? _AbilityUseProbabilitiesConfig;
    [Dependency] readonly AIOverMindService _AIOverMindService = null!;

    double _NextCheckTime;
    int _AbilityUseCount;
    bool _HasHealed;

    /// <summary>The least and the most seconds between two checks in the hardest match.</summary>
    public Variable<Vector2> CheckTimeoutRange { get; init; } = new(Vector2.One);

    public void Init()
    {
        _NextCheckTime = 0;
        _AbilityUseCount = 0;
        _HasHealed = false;
    }

    protected override bool Do()
    {
        if (_AbilityUseCount >= _AIOverMindService.GetMaxBotAbilityUsageCount() || Now < _NextCheckTime)
            return false;
        if (FirstRecommended() is { IsNull: false } ability)
            RollFor(ability);

        float difficulty = Difficulty?.MatchDifficulty ?? 0;
        float slowness = 2 - (difficulty - HalfPaceDifficulty) / (1 - HalfPaceDifficulty);
        _NextCheckTime = Now + Tree.Random.Range(CheckTimeoutRange.Value.X, CheckTimeoutRange.Value.Y) * slowness;
        _AbilityUseCount++;
        return true;
    }

    Entity FirstRecommended()
    {
        if (!World.TryGetBuffer<AbilityElementData>(Unit, out var abilities))
            return Entity.Null;
        foreach (var element in abilities)
        {
            var ability = element.Entity;
            bool isAllowed = !World.Has<PassiveAbilityTag>(ability) && !(_HasHealed && World.Has<HealAbilityTag>(ability));
            if (isAllowed && World.IsEnabled<UseRecommendationTag>(ability))
                return ability;
        }

        return Entity.Null;
    }

    void RollFor(Entity ability)
    {
        if (Tree.Random.Chance(_AbilityUseProbabilitiesConfig?.GetProbability(TypeOf(ability)) ?? 0))
            return;
        Activate(ability);
        _HasHealed |= World.Has<HealAbilityTag>(ability);
    }
}
