using Quill.Signals;
using Zeph.Bots;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Air.Landing;

/// <summary>
/// Sends transports on to the point that they had claimed before their player left the battle and came back, or that the room has granted
/// late; or home if their troops have landed by then.
/// </summary>
public sealed class ResumeHelicopterLandingSystem : EntitySystem
{
    static readonly Query _Squadrons = Query.All<FlySquadronTag, HelicopterTag, LocalTag, SquadronParticipantElement>();

    [Dependency] readonly LandingSpawnService? _LandingSpawnService;
    [Dependency] readonly SquadronService? _SquadronService;
    [Dependency] readonly AIService? _AIService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each(_Squadrons))
        {
            var helicopters = World.Buffer<SquadronParticipantElement>(squadron);
            if (!helicopters.IsEmpty && !World.Has<OnLandingTask>(helicopters[0].Entity)
                && TaskOf(helicopters[0].Entity) is { } task && helicopters.All(CanFlyAlone))
                Resume(squadron, task);
        }
    }

    /// <summary>The task to resume, or null while the troops can still be sent to a point.</summary>
    LandingTaskData? TaskOf(Entity helicopter)
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(helicopter, out var groups))
            return null;
        foreach (var group in groups)
        {
            if (World.Has<HelicopterLandingTag>(group.Entity) && World.TryGet(World.FirstWeaponOf(group.Entity), out GameEntityId hoist))
                return TaskOf(hoist.Id);
        }

        return null;
    }

    /// <summary>The room's grant names the point.</summary>
    LandingTaskData? TaskOf(uint troops)
    {
        if (_LandingSpawnService?.IsWaitingForSpawn(troops) != false || _LandingSpawnService.GetLandingSpawnState(troops) is not { } claim)
            return null;
        return claim.Launched || _SquadronService?.HasLanded(troops) == true ? new LandingTaskData { LandingSquadron = troops } : null;
    }

    /// <summary>A helicopter gets its behaviour tree with its view.</summary>
    bool CanFlyAlone(SquadronParticipantElement member) =>
        World.TryGet(member.Entity, out GameEntityId id) && _AIService?.GetSimpleAgent(id.Id)?.Tree is not null;

    void Resume(Entity squadron, LandingTaskData task)
    {
        World.Add(squadron, task);
        World.Add<ApplyLandingLaunch>(squadron);
        foreach (var helicopter in World.Buffer<SquadronParticipantElement>(squadron))
        {
            World.Add<OnLandingTask>(helicopter.Entity);
            if (World.Has<LocalPlayerControlTag>(helicopter.Entity))
                _SignalBus.FireSignal(new WatchedHelicopterLandingSignal(FliesAlone: true));
        }
    }
}
