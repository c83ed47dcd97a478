namespace Zeph.Lifecycle.Launching;

static class Ditching
{
    /// <summary>Lets a vehicle fall whose ship has died before its start was over, and has it reported as crashed.</summary>
    public static void GoDownWithShip(this World world, Changes later, Entity vehicle)
    {
        if (!world.IsLiving(vehicle))
            return;

        var body = world.Body(vehicle);
        body.Data.GravityFactor = 1;
        if (world.TryGet(vehicle, out TakeOffData takeOff))
            body.Velocity.Linear = takeOff.Speed * body.Transform.Forward;
        later.Create(new RammingEvent { EntityA = vehicle });
    }
}
