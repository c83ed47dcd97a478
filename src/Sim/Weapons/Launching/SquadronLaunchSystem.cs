using Quill.Online.Rooms;
using Quill.Referee.Pawns;
using AmmunitionService = Zeph.Net.Shooting.AmmunitionService;
using SquadronService = Zeph.Net.Pawns.SquadronService;

namespace Zeph.Weapons.Launching;

/// <summary>The shot of a launcher that releases one of its squadrons.</summary>
public abstract class SquadronLaunchSystem : EntitySystem
{
    [Dependency] protected readonly IMessageSender MessageSender = null!;
    [Dependency] protected readonly ISquadronInfoService SquadronInfoService = null!;
    [Dependency] readonly SquadronService _SquadronService = null!;
    [Dependency] readonly AmmunitionService _AmmunitionService = null!;

    /// <summary>The launcher's first squadron that has sorties left and is not out; null without one.</summary>
    protected uint? NextSquadronOf(Entity launcher)
    {
        var squadrons = SquadronInfoService.GetSquadronsForLauncher(World.Get<GameEntityId>(launcher).Id);
        for (int i = 0; i < squadrons.Count; i++)
        {
            if (_AmmunitionService.GetAmmunitionCount(squadrons[i]) >= 1 && !IsOut(squadrons[i]))
                return squadrons[i];
        }

        return null;
    }

    protected virtual bool IsOut(uint squadron) => _SquadronService.CalculateSquadronData(squadron).Alive > 0;
}
