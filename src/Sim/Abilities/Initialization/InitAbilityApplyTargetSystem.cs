/*
 * Fills the target buffer of each new ability from the stat that names its targets. It leaves
 * NeedInitialize enabled, so it must run before the kind's own initialization, which disables that
 * and would hide the ability from this query.
 */
using Quill.Protocol;
using Quill.Stats;
using Zeph.Items.Stats;

namespace Zeph.Abilities.Initialization;

/// <summary>Decides once and for all on whom an ability acts: its own pawn, its player's ship, or both.</summary>
public sealed class InitAbilityApplyTargetSystem() : AbilityInitializingSystem(Fresh<AbilityApplyTargetData>())
{
    protected override void Initialize(Entity ability, uint id, StatsController stats)
    {
        var wanted = stats.GetStatValue<AbilityTargetType>(AbilityStatId.AbilityTargetType);
        var pawn = wanted.HasFlag(AbilityTargetType.OwnerPawn) ? World.OwnerOf(ability) : Entity.Null;
        var ship = wanted.HasFlag(AbilityTargetType.MainPawn) ? World.MainPawnOf(id.GetShortPlayerId()) : Entity.Null;

        var targets = World.Buffer<AbilityApplyTargetData>(ability);
        if (!pawn.IsNull)
            targets.Add(new AbilityApplyTargetData { ApplyTarget = pawn });
        // A main ship with its own ability is both pawn and ship; the comparison keeps it from
        // being listed twice.
        if (!ship.IsNull && ship != pawn)
            targets.Add(new AbilityApplyTargetData { ApplyTarget = ship });
    }
}
