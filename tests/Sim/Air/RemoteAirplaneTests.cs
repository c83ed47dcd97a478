using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Air;

/// <summary>Cases that arise only with several clients, and therefore in no battle of one process.</summary>
public sealed class RemoteAirplaneTests : IDisposable
{
    static readonly Vector3 _Start = new(100, 3, 50);

    readonly BattleWorld _Battle = new(area: ["Zeph.Air.Flight", "Zeph.Air.TakeOff", "Zeph.Net.Movement"]);

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void Both_kinds_of_start_release_another_clients_airplane_where_it_is()
    {
        var (fighter, drone) = (Remote("pawn_fighter_varrin"), Remote("pawn_drone_wespil"));
        Queue(_Battle.Spawn("caldreth"), fighter, drone, hasSpawnedByShip: false);

        _Battle.Step(frames: 10);

        Assert.All([fighter, drone], airplane =>
        {
            Assert.False(World.IsEnabled<TakeOffData>(airplane));
            Assert.Equal(Vector3.Zero, World.Get<BodyVelocity>(airplane).Linear);
            Assert.Equal(_Start, World.Get<TransformData>(airplane).Position);
        });
    }

    [Fact]
    public void Only_its_own_client_decides_the_fate_of_an_airplane_waiting_on_a_sinking_ship()
    {
        var carrier = _Battle.Spawn("caldreth", player: 1);
        var (fighter, drone) = (Remote("pawn_fighter_varrin"), Remote("pawn_drone_wespil"));
        Queue(carrier, fighter, drone, hasSpawnedByShip: true);
        _Battle.Step(frames: 3);
        Assert.All([fighter, drone], airplane => Assert.True(World.IsEnabled<TakeOffData>(airplane)));

        _Battle.Report(_Battle.IdOf(carrier), 0);
        _Battle.Step(frames: 5);

        Assert.All([fighter, drone], airplane => Assert.False(World.IsEnabled<TakeOffData>(airplane)));
        Assert.Empty(_Battle.Sent);
    }

    [Fact]
    public void An_airplane_that_has_left_its_deck_flies_on_without_a_report_of_that()
    {
        var airplane = Remote("pawn_fighter_varrin");
        World.Disable<TakeOffData>(airplane);
        World.Get<BodyVelocity>(airplane).Linear = 10 * Vectors.Forward;
        _Battle.Step(frames: 6);
        Assert.Equal(2, (World.PositionOf(airplane) - _Start).Z, tolerance: 0.4f);
    }

    [Fact]
    public void An_airplane_that_is_shot_down_flies_on_as_it_falls()
    {
        const float Speed = 8;
        var airplane = Remote("pawn_fighter_varrin", Speed);
        World.Disable<TakeOffData>(airplane);
        _Battle.Step(frames: 2);
        var shot = World.PositionOf(airplane);
        World.Add<KilledTag>(airplane);
        _Battle.Step(frames: 30);

        var way = World.PositionOf(airplane) - shot;
        Assert.InRange(way.Z, 0.9f * Speed, 1.1f * Speed);
        Assert.InRange(way.Y, -6, -4);
        Assert.Equal(0, way.X, tolerance: 0.1f);
    }

    /// <param name="speed">The velocity that its client has just sent, in metres a second to the north.</param>
    Entity Remote(string unit, float speed = 0)
    {
        var airplane = World.Instantiate(World.Prototypes.Get(PrefabPaths.Ships + unit), _Start, Quaternion.Identity);
        World.Add<RemoteTag>(airplane);
        World.Get<NetworkMovementInput>(airplane).Data = new NetworkMovement
        {
            Position = _Start,
            Rotation = Quaternion.Identity,
            Velocity = speed * Vectors.Forward,
            ReceiveTimestamp = Clock.Current.TickCount,
        };
        return airplane;
    }

    void Queue(Entity carrier, Entity onRunway, Entity onDeck, bool hasSpawnedByShip)
    {
        var runway = World.Buffer<RunwayElement>(carrier)[0].RunwayEntity;
        World.Buffer<TakeOffQueueElement>(runway).Add(new() { Entity = onRunway, HasSpawnedByShip = hasSpawnedByShip });
        World.Buffer<VerticalTakeOffQueueElement>(carrier).Add(new() { Entity = onDeck, HasSpawnedByShip = hasSpawnedByShip });
    }
}
