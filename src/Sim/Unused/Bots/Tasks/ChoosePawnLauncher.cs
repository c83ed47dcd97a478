/*
 * Narrows the choice of ChooseWeaponGroup to vehicle groups whose squadron is of the wanted
 * PawnType, and puts the accepted group's squadron id into SquadronId.
 */
using Quill.Protocol;
using Quill.Referee.Pawns;
using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Chooses a launcher that still has a squadron of one kind.</summary>
[UnusedByGame]
public sealed class ChoosePawnLauncher : ChooseWeaponGroup
{
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;

    public required Variable<uint> SquadronId { get; init; }
    public required PawnType PawnType { get; init; }

    protected override bool FilterGroup(Entity group)
    {
        if (!World.Has<VehicleSocketGroup>(group) || !World.TryGet(group, out WeaponGroupData state) || state.IsEmpty)
            return false;
        if (!World.TryGet(World.FirstWeaponOf(group), out GameEntityId squadron))
            return false;
        // The first participant stands for the whole squadron; an empty list rejects the group.
        if (_SquadronInfoService.GetSquadronParticipants(squadron.Id) is not [var first, ..] || _PawnService.GetPawnType(first) != PawnType)
            return false;
        // Written only after the checks have passed, so a rejected group leaves the earlier id in
        // place.
        SquadronId.Value = squadron.Id;
        return true;
    }
}
