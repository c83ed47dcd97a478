/*
 * Acts on the room's answer to a landing, which reaches the squadron as ApplyLandingLaunch or
 * AbortLandingLaunch. Grant first settles which point was won, then gives each helicopter a track
 * there, hands it to its behaviour tree through Send, and adds IndependentMove so that formation
 * flying lets go of it. CallOff takes the landing marks away again, after which a follower can
 * rejoin the formation.
 */
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Bots;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Air.Landing;

/// <summary>Sends each helicopter of a granted landing to its own place at the point, and calls a refused landing off.</summary>
public sealed class HelicopterLandingApplyLaunchSystem : EntitySystem
{
    static readonly Query _OnTask = Query.All<FlySquadronTag, LocalTag, LandingTaskData, GameEntityId, SquadronParticipantElement>();
    static readonly Query _Granted = _OnTask.And<ApplyLandingLaunch>();
    static readonly Query _Refused = _OnTask.And<AbortLandingLaunch>();

    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;
    [Dependency] readonly LandingSpawnService? _LandingSpawnService;
    [Dependency] readonly AIService? _AIService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var squadron in World.Each(_Granted))
            Grant(squadron);
        foreach (var squadron in World.Each(_Refused))
        {
            foreach (var helicopter in World.Buffer<SquadronParticipantElement>(squadron))
                CallOff(helicopter.Entity);
        }
    }

    void Grant(Entity squadron)
    {
        // The room may have granted an earlier claim late, and then it refuses the latest.
        ref var task = ref World.Get<LandingTaskData>(squadron);
        var claim = _LandingSpawnService?.GetLandingSpawnState(task.LandingSquadron);
        // Only a launched claim overwrites the task's target. Otherwise the zone, point and entity
        // already in the task stay in use.
        if (claim is { Launched: true, LandingZoneId: var zone, LandingPointId: var point })
        {
            task.LandingZoneId = zone;
            task.LandingPointId = point;
            task.LandingPointEntity = World.PointOf(zone, point);
        }

        // Without a landing point, its last troops have landed and are gone. All that is left is to fly home.
        World.TryGetBuffer<LandingPointTrack>(task.LandingPointEntity, out var tracks);
        var roster = _SquadronInfoService?.GetSquadronParticipants(World.Get<GameEntityId>(squadron).Id).ToList() ?? [];
        // The index advances past a helicopter without an id too, so skipping one does not shift
        // the fallback places of the others.
        foreach (var (index, helicopter) in World.Buffer<SquadronParticipantElement>(squadron).Index())
        {
            if (!World.TryGet(helicopter.Entity, out GameEntityId id))
                continue;

            // The roster decides the place, and the buffer index only stands in for an id that the
            // roster lacks. With roster 7, 8, 9 and a buffer of 7 and 9, helicopter 9 takes place
            // 2 and not 1.
            int place = roster.Contains(id.Id) ? roster.IndexOf(id.Id) : index;
            // Places beyond the last track share it: with three tracks, places 2, 3 and 4 all use
            // track 2.
            Send(id.Id, tracks is null ? default : World.Get<HelicopterLandingPointData>(tracks[Math.Min(place, tracks.Count - 1)].Track));
            Later.Add<IndependentMove>(helicopter.Entity);
        }
    }

    void Send(uint helicopter, HelicopterLandingPointData setDown)
    {
        // A missing service, agent or tree all end here, and the blackboard is then left alone.
        if (_AIService?.GetSimpleAgent(helicopter)?.Tree is not { } tree)
        {
            Log.Error($"Helicopter {helicopter} has no tree that could fly its landing.");
            return;
        }

        _AIService.EnableSimpleAI(helicopter);
        // The blackboard is filled before Restart, so that the tree starts over with this
        // landing's values and not with those of an earlier target.
        tree.Blackboard.Set(BlackboardConstants.LandingProcess, true);
        tree.Blackboard.Set(BlackboardConstants.TargetPosition, setDown.Position);
        tree.Blackboard.Set(BlackboardConstants.LandingPosition, setDown.Position);
        tree.Blackboard.Set(BlackboardConstants.TargetRotation, setDown.Rotation);
        tree.Restart();
    }

    void CallOff(Entity helicopter)
    {
        Later.Remove<OnLandingTask>(helicopter);
        Later.Remove<IndependentMove>(helicopter);
        // Only the helicopter that the local player controls raises the signal, so refusing a
        // whole squadron does not raise one for each member.
        if (World.Has<LocalPlayerControlTag>(helicopter))
            _SignalBus.FireSignal(new WatchedHelicopterLandingSignal(FliesAlone: false));
    }
}
