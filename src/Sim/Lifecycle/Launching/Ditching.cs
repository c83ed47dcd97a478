using Vantor.Bodies;

namespace Zeph.Lifecycle.Launching;

static class Ditching
{
    /// <summary>
    /// A vehicle that waits to start goes down with its ship. One that had left the ship before, and is only new to this client, goes on.
    /// So does one that another client runs, until that client reports how it has ended.
    /// </summary>
    public static void HandleShipLoss(this World world, Changes later, Entity vehicle, bool hasSpawnedByShip)
    {
        if (!world.IsLiving(vehicle))
            return;
        if (hasSpawnedByShip && world.Has<LocalTag>(vehicle))
            GoDown(world, later, vehicle);
        else
            GoOn(world, later, vehicle);
    }

    static void GoOn(World world, Changes later, Entity vehicle)
    {
        if (world.Has<TakeOffData>(vehicle))
        {
            later.Disable<TakeOffData>(vehicle);
            later.Enable<BodyCollider>(vehicle);
        }

        if (world.Has<BlockSpawnData>(vehicle))
        {
            world.Body(vehicle).Data.GravityFactor = 1;
            later.Disable<BlockSpawnData>(vehicle);
        }

        if (world.Has<LandingProcessData>(vehicle))
        {
            later.Disable<LandingProcessData>(vehicle);
            later.Enable<LandingPointTrackData>(vehicle);
        }

        later.Enable<CollisionEnableDelayData>(vehicle);
    }

    /// <summary>Lets it fall, and has it reported as crashed.</summary>
    static void GoDown(World world, Changes later, Entity vehicle)
    {
        var body = world.Body(vehicle);
        body.Data.GravityFactor = 1;
        if (world.TryGet(vehicle, out TakeOffData takeOff))
            body.Velocity.Linear = takeOff.Speed * body.Transform.Forward;
        later.Create(new RammingEvent { EntityA = vehicle });
    }
}
