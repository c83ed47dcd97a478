using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Checks one of the switches of the <see cref="AIService"/> with which lessons hold the bots back.</summary>
public abstract class SwitchCondition(Func<AIService, bool> isSet) : ConditionTask
{
    [Dependency] readonly AIService _AIService = null!;

    protected override bool OnCheck() => isSet(_AIService);
}

public sealed class BlockAttack() : SwitchCondition(bots => bots.BlockAttack);

public sealed class BlockMovement() : SwitchCondition(bots => bots.BlockMovement);

public sealed class BlockDive() : SwitchCondition(bots => bots.BlockDive);

public sealed class BlockPawnSpawn() : SwitchCondition(bots => bots.BlockPawnSpawn);

public sealed class BlockAbility() : SwitchCondition(bots => bots.BlockAbility);
