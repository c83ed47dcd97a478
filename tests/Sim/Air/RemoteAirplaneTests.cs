using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Air;

/// <summary>What happens only with several clients, and so in no battle of one process.</summary>
public sealed class RemoteAirplaneTests : IDisposable
{
    static readonly Vector3 _Start = new(100, 3, 50);

    readonly BattleWorld _Battle = new(area: ["Zeph.Air.Flight", "Zeph.Air.TakeOff"]);

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void Both_kinds_of_start_release_another_clients_airplane_where_it_is()
    {
        var carrier = _Battle.Spawn("caldreth");
        var (fighter, drone) = (Remote("pawn_fighter_varrin"), Remote("pawn_drone_wespil"));
        World.Buffer<TakeOffQueueElement>(World.Buffer<RunwayElement>(carrier)[0].RunwayEntity).Add(new() { Entity = fighter });
        World.Buffer<VerticalTakeOffQueueElement>(carrier).Add(new() { Entity = drone });

        _Battle.Step(frames: 10);

        Assert.All([fighter, drone], airplane =>
        {
            Assert.False(World.IsEnabled<TakeOffData>(airplane));
            Assert.Equal(Vector3.Zero, World.Get<BodyVelocity>(airplane).Linear);
            Assert.Equal(_Start, World.Get<TransformData>(airplane).Position);
        });
    }

    [Fact]
    public void Its_first_velocity_is_not_measured_from_the_middle_of_the_world()
    {
        var airplane = Remote("pawn_fighter_varrin");
        _Battle.Step();
        Assert.Equal(Vector3.Zero, World.Get<ExtrapolatedData>(airplane).CalculatedVelocity);

        World.Place(airplane, new TransformData(_Start + Vectors.Forward));
        _Battle.Step();
        Assert.Equal(Vectors.Forward, World.Get<ExtrapolatedData>(airplane).CalculatedVelocity.Normalized());
    }

    Entity Remote(string unit)
    {
        var airplane = World.Instantiate(World.Prototypes.Get(PrefabPaths.Ships + unit), _Start, Quaternion.Identity);
        World.Add<RemoteTag>(airplane);
        return airplane;
    }
}
