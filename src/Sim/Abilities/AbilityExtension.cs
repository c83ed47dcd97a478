using Quill.Protocol;
using Quill.Referee.Pawns;

namespace Zeph.Abilities;

/// <summary>Asks pawns to use their abilities.</summary>
public static class AbilityExtension
{
    /// <summary>The share of its health that a hull may lack and still count as whole.</summary>
    const float Scratch = 0.001f;

    /// <summary>Asks the controlled pawn, or its whole squadron if it flies in one.</summary>
    public static void ActivateAbility(
        this World world, ISquadronInfoService squadrons, uint abilityGameId, Entity controlledEntity, int abilityIndex)
    {
        if (!squadrons.IsSquadronMember(abilityGameId.GetPawnId()))
        {
            Ask(controlledEntity);
        }
        else if (world.TryGetBuffer<SquadronParticipantElement>(world.OwnerOf(controlledEntity), out var members))
        {
            foreach (var member in members)
                Ask(member.Entity);
        }

        void Ask(Entity pawn)
        {
            if (world.Has<AbilityControlData>(pawn))
                world.Get<AbilityControlData>(pawn) = new AbilityControlData { Activate = true, AbilityIndex = abilityIndex };
        }
    }

    /// <summary>Whether this is a repair with nothing to do: all targets are undamaged, and nothing burns or leaks.</summary>
    public static bool HasNothingToRepair(this World world, Entity ability)
    {
        if (!world.Has<HealAbilityTag>(ability))
            return false;
        foreach (var target in world.Buffer<AbilityApplyTargetData>(ability))
        {
            if (world.BurnsOrFloods(target.ApplyTarget))
                return false;
            if (world.TryGet(target.ApplyTarget, out HealthData hull) && hull.RawHealth < (1 - Scratch) * hull.MaxHealth)
                return false;
        }

        return true;
    }
}
