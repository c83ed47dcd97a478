using Vantor.Entities;
using Zeph.Air.Landing;

namespace Zeph.Tests.Air;

public sealed class LandingAssistTests
{
    /// <summary>Astern and to starboard of the ship, within the reach of her dock.</summary>
    static readonly Vector3 _Beach = new(25, 0, -60);

    [Theory, InlineData(-1, true), InlineData(1, false)]
    public void A_ship_with_a_dock_is_drawn_to_the_beach_while_she_backs_towards_it_and_not_while_she_leaves(float throttle, bool isHelped)
    {
        using var trial = new SeaTrial(moreSystems: [typeof(StraightLandingVesselAssistSystem)]);
        var (world, ship) = (trial.World, trial.Launch("farrowmar"));
        var group = world.Create(new OwnerData { Entity = ship });
        foreach (var tag in (Type[])[typeof(VehicleSocketGroup), typeof(StraightLandingTag), typeof(SelectedSocketGroupTag), typeof(ActiveLandingZoneData), typeof(LocalTag)])
            world.Add(group, tag);
        var waterline = world.Create();
        world.Place(waterline, new TransformData(_Beach, Rotations.Look(-_Beach)));
        world.Add(world.Create(new StraightLandingZoneData { SpawnPoint = waterline }), new OwnerData());

        trial.Steer(ship, throttle);
        trial.App.RunFor(8);

        float drift = world.PositionOf(ship).X;
        Assert.True(isHelped ? drift > 0.3f : MathF.Abs(drift) < 0.01f, $"She has drifted {drift} m to starboard.");
    }
}
