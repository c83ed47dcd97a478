/*
 * Pushes each body at four points in every fixed step with lift, drag and a weak current towards
 * the origin. OnSwell builds a complete world around this system, adding it ahead of BodySystem in
 * the same phase; its wave depends on the time summed in _Seconds, and its seed is fixed, so equal
 * counts begin alike.
 */
using Vantor.Bodies;
using Vantor.Entities;

namespace Vantor.Tests.Bodies;

/// <summary>Crates that float by their four corners and drift together; the tests, the bench and the gallery all use them.</summary>
/// <param name="waterHeight">By place and seconds.</param>
sealed class FloatingBoxes(Func<Vector3, float, float> waterHeight) : EntitySystem
{
    public static readonly Vector3 Size = new(2, 1, 3);

    const float Drag = 1.5f;
    const float Current = 0.02f;

    static readonly ColliderShape _Shape = ColliderShape.Box(Size);
    static readonly Vector3[] _Corners = [new(-0.8f, 0, -1.2f), new(0.8f, 0, -1.2f), new(-0.8f, 0, 1.2f), new(0.8f, 0, 1.2f)];

    float _Seconds;

    /// <summary>A world without a window, with a number of crates on a simple swell.</summary>
    public static World OnSwell(int count)
    {
        var world = new World("Crates");
        world.Systems.Add(new FloatingBoxes((at, seconds) => 0.4f * MathF.Sin(0.3f * at.X + 0.2f * at.Z - 1.5f * seconds)), Phase.Fixed);
        world.Systems.Add(new BodySystem(), Phase.Fixed);
        world.Systems.Add(new TransformSystem());
        var random = new SeededRandom(7);
        var side = Maths.CeilToInt(MathF.Sqrt(count));
        for (var i = 0; i < count; i++)
        {
            // A spacing of 5 exceeds the crate's diagonal of about 3.6, so none overlap at the
            // start.
            var place = new Vector3(i % side - side / 2f, random.Range(0f, 0.3f), i / side - side / 2f) * 5;
            var box = world.Create(new TransformData(place, Rotations.Euler(0, random.Range(0f, 360), 0)));
            world.Add(box, new BodyData { Mass = 100, Inertia = _Shape.UnitInertia * 100, AngularDamping = 0.5f });
            world.Add(box, new BodyVelocity(random.InsideUnitSphere() * 2));
            world.Add(box, new BodyCollider(_Shape, new CollisionFilter(1)));
        }

        return world;
    }

    protected override void OnUpdate()
    {
        _Seconds += DeltaTime;
        foreach (var box in World.Each<BodyData>())
        {
            var body = World.Body(box);
            // A quarter of mass times time, so the four corners together act on the whole crate.
            var share = body.Data.Mass / _Corners.Length * DeltaTime;
            foreach (var corner in _Corners)
            {
                var point = body.Transform.TransformPoint(corner);
                // A point at the waterline gives 0.5; half a crate's height above it gives 0, and
                // half below 1.
                var submerged = Maths.Clamp01((waterHeight(point, _Seconds) - point.Y) / Size.Y + 0.5f);
                var flow = -point.WithY(0) * Current - body.VelocityAt(point);
                // Twice the weight at half submersion balances gravity, so crates float with their
                // middle at the waterline.
                body.ApplyImpulse((-2 * World.Bodies.Gravity + flow * Drag) * submerged * share, point);
            }
        }
    }
}
