using Quill.Protocol;
using Quill.Referee.Pawns;

namespace Zeph.Abilities;

/// <summary>Asks pawns to use their abilities.</summary>
public static class AbilityExtension
{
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
}
