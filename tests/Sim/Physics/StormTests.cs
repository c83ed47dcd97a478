using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Tests.Physics;

public sealed class StormTests
{
    const float HalfMap = 120;

    [Fact]
    public void Ten_ships_on_random_courses_ride_out_twenty_minutes_of_storm()
    {
        using var trial = new SeaTrial("storm");
        trial.Enclose(HalfMap, HalfMap);
        string[] names =
            ["tarrick", "velnar", "orsundar", "undrelle", "skimmard", "caldreth", "alcyrane", "farrowmar", "morvantis", "strixalle"];
        Entity[] ships = [.. names.Select((name, index) => trial.Launch(name, new Vector3(20 * index - 90, 0, 0), 180 * index))];
        var random = new SeededRandom(7);
        int contacts = 0;
        Action watch = Watch;

        SailFor(minutes: 4);
        int entities = trial.World.EntityCount;
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        SailFor(minutes: 16);

        // The solver's pools may still grow a little with the first crowded collision; a leak of 4 bytes a frame would not fit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 100_000);
        Assert.Equal(entities, trial.World.EntityCount);
        Assert.True(contacts > 0, "The ships never met, so ramming was not tried.");

        void SailFor(int minutes)
        {
            for (int order = 0; order < minutes * 30; order++)
            {
                var ship = ships[random.Range(0, ships.Length)];
                trial.Steer(ship, throttle: random.Chance(0.8f) ? 1 : random.Range(-1, 2), helm: random.Range(-1, 2));
                if (trial.World.Has<ShipDiveData>(ship))
                    trial.World.Get<ShipDiveData>(ship).Dive = random.Chance(0.5f);
                trial.Run(2, watch);
            }
        }

        void Watch()
        {
            contacts += trial.World.Bodies.Contacts.Length;
            foreach (var ship in ships)
            {
                var place = trial.Pose(ship).Position;
                float deepest = trial.World.Has<ShipDiveData>(ship) ? -7 : -1.5f;
                bool isAtSea = place.Y > deepest && place.Y < 2.5f && MathF.Abs(place.X) < HalfMap && MathF.Abs(place.Z) < HalfMap;
                if (!(isAtSea && trial.Tilt(ship) < 60 && trial.World.Get<BodyVelocity>(ship).Linear.Length() < 8))
                    Assert.Fail($"{trial.World.ElapsedTime:0} s: {names[ships.IndexOf(ship)]} at {place}, over by {trial.Tilt(ship)}°.");
            }
        }
    }
}
