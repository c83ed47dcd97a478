using Quill.Referee.Pawns;

namespace Zeph.Lifecycle.Launching;

/// <summary>Puts new vehicles of one kind at the back of the queue in which they wait on board, where they collide with nothing.</summary>
public abstract class LaunchQueueSystem(Query kind) : EntitySystem
{
    [Dependency] readonly ISquadronInfoService? _SquadronInfoService;

    readonly Query _NewVehicles = kind.And<NeedInitialize, GameEntityId>();
    readonly List<(uint Id, Entity Entity)> _Arrivals = [];

    protected sealed override void OnUpdate()
    {
        _Arrivals.Clear();
        foreach (var vehicle in World.Each(_NewVehicles))
            _Arrivals.Add((World.Get<GameEntityId>(vehicle).Id, vehicle));

        // Ordered by id, they are sorted by player, by squadron and by their place in it.
        _Arrivals.Sort(static (one, other) => one.Id.CompareTo(other.Id));
        foreach (var (id, vehicle) in _Arrivals)
        {
            World.Disable<CollisionTag>(vehicle);
            World.Disable<CollisionEnableDelayData>(vehicle);
            try
            {
                if (_SquadronInfoService is null)
                    continue;

                var launcher = World.LauncherOf(_SquadronInfoService.GetSquadronLauncherGameId(id));
                bool hasSpawnedByShip = World.IsEnabled<LaunchedPawnTag>(launcher);
                if (World.IsLiving(World.CarrierOf(launcher)))
                    Enqueue(vehicle, launcher, hasSpawnedByShip);
                else
                    World.HandleShipLoss(Later, vehicle, hasSpawnedByShip);
            }
            catch (Exception exception)
            {
                Log.Error($"Vehicle {id} could not be queued for launch", exception);
            }
        }
    }

    protected abstract void Enqueue(Entity vehicle, Entity launcher, bool hasSpawnedByShip);
}

/// <summary>Queues airplanes on their launcher's own runway, or else on the ship's first.</summary>
public sealed class AddAirplaneToTakeOffQueueSystem() : LaunchQueueSystem(Query.All<AirplaneTag>().None<VerticalStartData>())
{
    protected override void Enqueue(Entity vehicle, Entity launcher, bool hasSpawnedByShip)
    {
        var runway = World.TryGet(launcher, out PreferredRunway preferred)
            ? preferred.RunwayEntity
            : World.Buffer<RunwayElement>(World.CarrierOf(launcher))[0].RunwayEntity;
        World.Buffer<TakeOffQueueElement>(runway).Add(new() { Entity = vehicle, HasSpawnedByShip = hasSpawnedByShip });
    }
}

/// <summary>Queues the airplanes that need no runway.</summary>
public sealed class AddAirplaneToVerticalTakeOffQueueSystem() : LaunchQueueSystem(Query.All<AirplaneTag, VerticalStartData>())
{
    protected override void Enqueue(Entity vehicle, Entity launcher, bool hasSpawnedByShip) =>
        World.Buffer<VerticalTakeOffQueueElement>(World.CarrierOf(launcher))
            .Add(new() { Entity = vehicle, HasSpawnedByShip = hasSpawnedByShip });
}

/// <summary>Queues helicopters; their squadrons carry the same tag, but never await initialisation.</summary>
public sealed class AddHelicopterToTakeOffQueueSystem() : LaunchQueueSystem(Query.All<HelicopterTag>())
{
    protected override void Enqueue(Entity vehicle, Entity launcher, bool hasSpawnedByShip) =>
        World.Buffer<HelicopterTakeOffQueueElement>(World.CarrierOf(launcher))
            .Add(new() { Entity = vehicle, HasSpawnedByShip = hasSpawnedByShip });
}

/// <summary>Queues the landing craft that drive down their ship's ramp.</summary>
public sealed class AddVehicleToLandingQueueSystem() : LaunchQueueSystem(Query.All<LandingVehicleTag, SpawnByMotherShip>())
{
    protected override void Enqueue(Entity vehicle, Entity launcher, bool hasSpawnedByShip) =>
        World.Buffer<LandingQueueElement>(World.CarrierOf(launcher)).Add(new() { Entity = vehicle, HasSpawnedByShip = hasSpawnedByShip });
}
