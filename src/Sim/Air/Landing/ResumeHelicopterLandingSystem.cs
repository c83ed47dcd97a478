using VantorDI;
using Zeph.Bots;
using Zeph.Net.Pawns;

namespace Zeph.Air.Landing;

/// <summary>
/// Sends transports on to the point that they had claimed before their player left the battle and came back, or home if their troops are
/// ashore by then.
/// </summary>
public sealed class ResumeHelicopterLandingSystem : EntitySystem
{
    static readonly Query _Squadrons =
        Query.All<FlySquadronTag, HelicopterTag, LocalTag, SquadronParticipantElement>().None<LandingTaskData>();

    [Dependency] readonly LandingSpawnService? _LandingSpawnService;
    [Dependency] readonly AIService? _AIService;

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each(_Squadrons))
        {
            var helicopters = World.Buffer<SquadronParticipantElement>(squadron);
            if (!helicopters.IsEmpty && ClaimOf(helicopters[0].Entity) is { } claim && helicopters.All(CanFlyAlone))
                Resume(squadron, claim);
        }
    }

    /// <summary>Null unless its troops are on their way or ashore.</summary>
    LandingSpawnState? ClaimOf(Entity helicopter)
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(helicopter, out var groups))
            return null;
        foreach (var group in groups)
        {
            if (!World.Has<HelicopterLandingTag>(group.Entity) || !World.TryGet(World.FirstWeaponOf(group.Entity), out GameEntityId hoist))
                continue;
            return _LandingSpawnService?.IsWaitingForSpawn(hoist.Id) == false
                && _LandingSpawnService.GetLandingSpawnState(hoist.Id) is { Launched: true } claim ? claim : null;
        }

        return null;
    }

    /// <summary>Its tree comes with its view.</summary>
    bool CanFlyAlone(SquadronParticipantElement member) =>
        World.TryGet(member.Entity, out GameEntityId id) && _AIService?.GetSimpleAgent(id.Id)?.Tree is not null;

    void Resume(Entity squadron, LandingSpawnState claim)
    {
        World.Add(squadron, new LandingTaskData
        {
            LandingZoneId = claim.LandingZoneId,
            LandingPointId = claim.LandingPointId,
            LandingSquadron = claim.SquadronId,
            LandingPointEntity = World.PointOf(claim.LandingZoneId, claim.LandingPointId),
        });
        World.Add<ApplyLandingLaunch>(squadron);
        foreach (var helicopter in World.Buffer<SquadronParticipantElement>(squadron))
            World.Add<OnLandingTask>(helicopter.Entity);
    }
}
