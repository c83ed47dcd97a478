/*
 * Tests rigid bodies, contacts and spatial queries on a World whose BodySystem runs in the fixed
 * phase. Standing creates an entity with a transform and a collider, and Moving adds mass data and
 * velocity to make it a body; the tests then step the world and read transforms, contacts, rays,
 * overlaps or grids. The test framework makes a new instance for each case, so _World starts empty
 * every time and is disposed afterwards. Queries see changed components after a step or a call of
 * Refresh.
 */
using Jitter2.Collision;
using Jitter2.LinearMath;
using Vantor.Bodies;
using Vantor.Entities;

namespace Vantor.Tests.Bodies;

public sealed class BodyTests : IDisposable
{
    /// <summary>
    /// One bit each, so that filters can combine and mask them.
    /// </summary>
    const uint Hull = 2, Ground = 8, Smoke = 512;

    /// <summary>
    /// The 2 is the full edge: a cube at rest on the floor has its centre at height 1.
    /// </summary>
    static readonly ColliderShape _Cube = ColliderShape.Box(new Vector3(2));
    /// <summary>
    /// By the right-hand rule both triangles face up.
    /// </summary>
    static readonly ColliderShape _Floor =
        ColliderShape.Mesh([new(-50, 0, -50), new(-50, 0, 50), new(50, 0, 50), new(50, 0, -50)], [0, 1, 2, 0, 2, 3]);

    readonly World _World = new();

    public BodyTests() => _World.Systems.Add(new BodySystem(), Phase.Fixed);

    public void Dispose() => _World.Dispose();

    [Fact]
    public void Gravity_and_damping_work_per_second_and_per_body()
    {
        var half = Moving(default, new BodyData { GravityFactor = 0.5f });
        var damped = Moving(new Vector3(20, 0, 0), new BodyData { GravityFactor = 0, LinearDamping = 1 }, new Vector3(1, 0, 0));
        var kinematic = Moving(new Vector3(40, 0, 0), new BodyData { IsKinematic = true }, Vector3.UnitZ);
        _World.Body(kinematic).ApplyImpulse(Vector3.One);
        Run(1);
        // Half of 9.81 over one second.
        Near(new Vector3(0, -4.905f, 0), _World.Body(half).Velocity.Linear);
        // Damping takes 1/30 of the speed in each of 30 steps, which leaves about 0.362. The
        // continuous e^-1 would be 0.368, outside the tolerance.
        Near(new Vector3(MathF.Pow(29f / 30, 30), 0, 0), _World.Body(damped).Velocity.Linear);
        // The impulse and gravity leave a kinematic body alone; only its set velocity moves it.
        Near(new Vector3(40, 0, 1), _World.Body(kinematic).Transform.Position);
    }

    [Fact]
    public void A_body_turns_about_its_centre_of_mass_and_holds_its_spin_in_its_own_axes()
    {
        var ship = Moving(default, new BodyData { Mass = 2, Inertia = new(1, 1, 4), CenterOfMass = new(0, -1, 0), GravityFactor = 0 });
        var body = _World.Body(ship);
        // The quarter turn lays the body's Z axis, with inertia 4, along the world's X axis.
        body.Transform.Rotation = Rotations.Euler(0, 90, 0);
        // The origin lies 1 above the centre of mass, so this push gives 4π of angular momentum
        // about world X. Divided by the inertia of 4 that is π, stored as Z because spin is kept
        // in body axes. The second push acts at the centre of mass and cancels the linear part
        // only.
        body.ApplyImpulse(new Vector3(0, 0, 4 * MathF.PI), Vector3.Zero);
        body.ApplyImpulse(new Vector3(0, 0, -4 * MathF.PI));
        Near(new Vector3(0, 0, MathF.PI), body.Velocity.Angular);
        Near(new Vector3(0, 0, MathF.PI), body.VelocityAt(Vector3.Zero));

        // One second at π is half a turn about (0, -1, 0), which carries the transform's origin
        // from 0 to -2 and the cube's underside to -3.
        Run(1);
        Near(new Vector3(0, -1, 0), body.WorldCenterOfMass);
        Near(new Vector3(0, -2, 0), body.Transform.Position, 0.01f);
        Assert.True(_World.Bodies.CastRay(new(0, -10, 0), default, CollisionFilter.Everything, out var hit));
        Assert.Equal(-3, hit.Point.Y, 0.02f);

        // Moving the centre of mass of a live body must not move its collider, so the same ray
        // meets the same place.
        body.Data.CenterOfMass = default;
        body.Velocity = default;
        Run(0.1f);
        Assert.True(_World.Bodies.CastRay(new(0, -10, 0), default, CollisionFilter.Everything, out hit));
        Assert.Equal(-3, hit.Point.Y, 0.02f);
    }

    [Fact]
    public void World_matrices_glide_between_the_fixed_steps()
    {
        _World.Systems.Add(new TransformSystem());
        var ship = Moving(default, new BodyData { GravityFactor = 0 }, new Vector3(0, 0, 10));
        _World.Body(ship).Velocity.Angular = Vector3.UnitY;
        // A frame lasts 0.01 s and a fixed step 1/30 s, so many frames fall between steps. Each
        // must still show 0.1 more distance and 0.01 radians more turn, without lagging behind the
        // elapsed time.
        for (var frame = 1; frame < 20; frame++)
        {
            _World.Step(0.01f);
            Near(new Vector3(0, 0, frame * 0.1f), _World.Get<WorldMatrix>(ship).Position);
            Assert.Equal(frame * 0.01f * Maths.ToDegrees, _World.Get<WorldMatrix>(ship).Forward.Heading(), 0.01f);
        }
    }

    [Fact]
    public void A_resting_contact_is_reported_once_in_every_step()
    {
        var floor = Standing(default, _Floor, Ground);
        var crate = Moving(new Vector3(0, 1.2f, 0), new BodyData());
        Run(1);
        // Exactly one contact per step is expected even when the crate has long come to rest. The
        // floor is A, and the normal points up from it to the crate.
        for (var step = 0; step < 200; step++)
        {
            _World.Step();
            var contact = Assert.Single(_World.Bodies.Contacts.ToArray());
            Assert.Equal((floor, crate, Ground, Hull), (contact.A, contact.B, contact.CategoryA, contact.CategoryB));
            Assert.True(contact.Normal.Y > 0.9f);
        }

        Near(Vector3.UnitY, _World.Body(crate).Transform.Position, 0.05f);
    }

    [Fact]
    public void A_standing_collider_can_be_moved_into_a_resting_body_and_can_become_a_body_itself()
    {
        Moving(default, new BodyData { GravityFactor = 0 });
        var buoy = Standing(new Vector3(9, 0, 0), _Cube, Ground);
        Run(3);
        // Each cube reaches 1 from its centre, so at 1.9 they overlap by 0.1. The long run before
        // lets the other body settle, and the moved collider has to be noticed all the same.
        _World.Get<TransformData>(buoy).Position.X = 1.9f;
        _World.Step();
        Assert.Equal(1, _World.Bodies.Contacts.Length);

        // With both components present the collider becomes a body and falls under default
        // gravity.
        _World.Add<BodyData>(buoy);
        _World.Add<BodyVelocity>(buoy);
        Run(1);
        Assert.True(_World.Body(buoy).Transform.Position.Y < -1);
    }

    [Theory]
    [InlineData(CollisionResponse.Push, uint.MaxValue, true, true, true)]
    [InlineData(CollisionResponse.Report, uint.MaxValue, true, false, true)]
    [InlineData(CollisionResponse.QueriesOnly, uint.MaxValue, true, false, false)]
    [InlineData(CollisionResponse.Push, Smoke, true, false, false)]
    [InlineData(CollisionResponse.Push, uint.MaxValue, false, false, false)]
    public void Response_mask_and_switch_decide_what_a_meeting_does(
        CollisionResponse response, uint mask, bool on, bool stopped, bool reported)
    {
        Standing(default, _Cube, Ground);
        var crate = Moving(new Vector3(-4, 0, 0), new BodyData { GravityFactor = 0 }, new Vector3(4, 0, 0));
        // Takes the place of the collider that Moving added, to bring in the row's mask and
        // response.
        _World.Add(crate, new BodyCollider(_Cube, new CollisionFilter(Hull, mask), response));
        _World.Enable<BodyCollider>(crate, on);
        var touched = false;
        for (var step = 0; step < 60; step++)
        {
            _World.Step();
            touched |= !_World.Bodies.Contacts.IsEmpty;
        }

        // Unhindered, the crate goes from -4 to 4 in two seconds; the cube at the origin would
        // hold it near -2. The sign of X therefore tells whether it was stopped.
        Assert.Equal((stopped, reported), (_World.Body(crate).Transform.Position.X < 0, touched));
        // Queries find the crate whenever its collider is enabled, whatever its response and its
        // own mask.
        Assert.Equal(on, _World.Bodies.OverlapSphere(_World.Body(crate).Transform.Position, 0.1f, CollisionFilter.Against(Hull)));
    }

    [Fact]
    public void A_body_that_leans_on_the_sharp_corner_of_a_mesh_slides_along_it()
    {
        // It overhangs, so that only the tip of its roof touches the crate.
        var headland = ColliderShape.Mesh(
            [default, new(2, -5, 0), new(10, 0, 6), new(12, -5, 6), new(10, 0, -6), new(12, -5, -6)],
            [0, 2, 4, 0, 1, 3, 0, 3, 2, 0, 5, 1, 0, 4, 5]);
        Standing(default, headland, Ground);
        var crate = Moving(new Vector3(-1, 0, 0), new BodyData { GravityFactor = 0, Inertia = default });
        for (var step = 0; step < 60; step++)
        {
            // Presses the crate's face onto the tip and sideways at once. A contact that caught on
            // the corner would keep Z near 0.
            _World.Body(crate).ApplyImpulse(new Vector3(0.1f, 0, 0.05f));
            _World.Step();
        }

        var place = _World.Body(crate).Transform.Position;
        Assert.True(place.Z > 0.9f, $"{place}");
    }

    [Fact]
    public void A_sliding_body_does_not_catch_on_the_corners_of_flat_ground()
    {
        const int Spokes = 12;
        // Twelve points at distance 60 around the origin; the modulo below closes the ring with
        // triangle 0, 12, 1.
        Vector3 Rim(int spoke) => 60 * Rotations.Euler(0, spoke * 360f / Spokes, 0).Forward();
        var fan = Enumerable.Range(0, Spokes);
        var ground = ColliderShape.Mesh([default, .. fan.Select(Rim)], [.. fan.SelectMany(i => (int[])[0, 1 + i, 1 + (i + 1) % Spokes])]);
        _World.Add(Standing(default, ground, Ground), new BodyCollider(ground, new CollisionFilter(Ground)) { Friction = 0 });
        var crates = Enumerable.Range(0, 60).Select(i =>
        {
            var forward = Rotations.Euler(0, i * 6.1f, 0).Forward();
            // Starts 10 before the centre and covers 24 in three seconds, so each crate crosses
            // the area where all triangles meet. The headings go round the circle and the small
            // offsets vary the way over the seams.
            var crate = Moving(forward * -10 + new Vector3(0, 1.5f, i % 5 * 0.2f), new BodyData(), forward * 8);
            // Only Ground is in the mask, so the crates pass through each other, and without
            // friction any loss of speed comes from the seams.
            _World.Add(crate, new BodyCollider(_Cube, new CollisionFilter(Hull, Ground)) { Friction = 0 });
            return crate;
        }).ToArray();

        Run(3);
        Assert.All(crates, crate => Assert.Equal(8, _World.Body(crate).Velocity.Linear.Length(), 0.1f));
    }

    [Fact]
    public void Rays_obey_mask_filter_scale_and_removal()
    {
        var smoke = Standing(new Vector3(0, 5, 10), ColliderShape.Sphere(1), Smoke);
        var ship = Standing(new Vector3(0, 5, 20), _Cube, Hull);
        var from = new Vector3(0, 5, 0);
        var to = new Vector3(0, 5, 19);
        var bodies = _World.Bodies;
        bodies.Refresh();
        // Changed after a first Refresh to show that an existing collider is rescaled: radius 3
        // around Z = 10 puts the hit at 7.
        _World.Get<TransformData>(smoke).Scale = 3;
        bodies.Refresh();

        Assert.True(bodies.CastRay(from, to, CollisionFilter.Everything, out var hit));
        Assert.Equal((smoke, Smoke), (hit.Entity, hit.Category));
        Near(new Vector3(0, 5, 7), hit.Point);
        Assert.True(bodies.CastRay(from, to, CollisionFilter.Against(Hull), out hit));
        // The ray ends exactly on the cube's face, and a hit at its very end still counts.
        Assert.Equal(1, hit.Fraction, 1e-3f);
        Assert.True(bodies.CastRay(from, to, CollisionFilter.Everything, out hit, except: smoke));
        Near(-Vector3.UnitZ, hit.Normal);
        // A ray that starts inside a solid hits at fraction 0, with a normal opposite to its
        // direction.
        Assert.True(bodies.CastRay(new(0, 5, 20), new(9, 5, 20), CollisionFilter.Everything, out hit));
        Assert.Equal((0, -Vector3.UnitX), (hit.Fraction, hit.Normal));

        _World.Destroy(smoke);
        // No Refresh comes between, so a destroyed entity must vanish from rays at once.
        Assert.False(bodies.CastRay(from, to, CollisionFilter.Against(Smoke), out _));
        Assert.False(bodies.CastRay(from, new Vector3(float.NaN), CollisionFilter.Everything, out _));
    }

    [Fact]
    public void Rays_meet_every_solid_where_the_solver_feels_it()
    {
        // The fixed seed makes a failing case repeatable.
        var random = new Random(3);
        Vector3 Somewhere(float reach) => new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * reach;
        for (var i = 0; i < 300; i++)
        {
            var corners = Enumerable.Range(0, 4 + i % 20).Select(_ => Somewhere(4)).ToArray();
            ColliderShape[] shapes = [ColliderShape.Hull(corners), ColliderShape.Box(Somewhere(4), Somewhere(1)), ColliderShape.Sphere(1.5f, Somewhere(1))];
            // The index takes hull, box and sphere in turn, under an uneven scale and a shift.
            var solid = new ConvexProxy((ConvexShape)shapes[i % 3]) { Scale = new Vector3(1, 2, 0.5f), Shift = Somewhere(2) };
            JVector from = Somewhere(12), way = Somewhere(30);

            // Jitter's general ray cast serves as the yardstick for the proxy's own one.
            bool felt = NarrowPhase.RayCast(solid, from, way, out float feltAt, out _);
            bool met = solid.LocalRayCast(from, way, out var normal, out float at);
            Assert.Equal(felt, met);
            Assert.Equal(felt ? feltAt : 0, met ? at : 0, 1e-3f);
            // The normal has to face the ray, except when the ray starts inside.
            Assert.True(!met || at == 0 || JVector.Dot(normal, way) < 0);
        }
    }

    [Fact]
    public void Overlaps_name_each_body_once_with_its_nearest_point()
    {
        var floor = Standing(default, _Floor, Ground);
        var ship = Standing(new Vector3(3, 3, 0), _Cube, Hull);
        _World.Bodies.Refresh();
        List<Overlap> found = [];

        _World.Bodies.OverlapSphere(new Vector3(0, 3, 0), 3.5f, CollisionFilter.Everything, found);
        // Nearest first: the ship's face is 2 away, the floor 3. The origin lies on the seam of
        // the floor's two triangles, yet the floor is listed once.
        Assert.Equal([ship, floor], found.Select(overlap => overlap.Entity));
        Near(new Vector3(2, 3, 0), found[0].Point);
        Near(Vector3.Zero, found[1].Point);
        // The cube's closest edge is 1.4 away on two axes, so about 1.98 in all. A radius of 1.9
        // misses it, though a test of bounding boxes would not.
        Assert.False(_World.Bodies.OverlapSphere(new Vector3(0.6f, 5.4f, 0), 1.9f, CollisionFilter.Everything));

        // From inside, the nearest point is the centre itself at distance 0. The list is refilled
        // by each call, not appended to.
        _World.Bodies.OverlapSphere(new Vector3(3.2f, 3, 0), 1, CollisionFilter.Everything, found);
        Assert.Equal(new Overlap(ship, new Vector3(3.2f, 3, 0), 0), Assert.Single(found));
        _World.Bodies.OverlapCapsule(new Vector3(3, 4.5f, -30), new Vector3(3, 4.5f, 30), 1, CollisionFilter.Everything, found);
        // Measured from the capsule's axis at 4.5 to the cube's top at 4, not from its surface.
        Assert.Equal(0.5f, Assert.Single(found).Distance, 1e-3f);
    }

    [Fact]
    public void A_grid_knows_every_wanted_body_of_a_sea_wider_than_itself_and_no_other()
    {
        // The seed fixes the places; a hull lying over hulls[0] would spoil the false expected
        // there.
        var dice = new SeededRandom(3);
        Vector3 Somewhere() => new(dice.Range(-1500f, 1500f), 0, dice.Range(-1500f, 1500f));
        var hulls = Enumerable.Range(0, 200).Select(_ => Standing(Somewhere(), _Cube, Hull)).ToList();
        var island = Standing(new Vector3(40, 0, 2000), _Floor, Ground);
        _World.Step();

        // The filter wants hulls and the predicate drops the first, so its place must come out
        // empty.
        var grid = _World.Bodies.Grid(CollisionFilter.Against(Hull), body => body != hulls[0]);
        foreach (var hull in hulls)
        {
            var place = _World.Get<TransformData>(hull).Position;
            Assert.Equal(hull != hulls[0], grid.MayBeIn(place, place));
            Assert.False(grid.MayBeIn(place, place, Ground));
            // The cube ends at height 1, so the space from 2 to 3 above it must not count as
            // occupied.
            Assert.False(grid.MayBeIn(place + Vectors.Up * 2, place + Vectors.Up * 3));
        }

        var land = _World.Bodies.Grid(CollisionFilter.Against(Ground));
        Assert.True(land.MayBeIn(new Vector3(80, -1, 1960), new Vector3(85, 1, 1965)));
        // The grid taken earlier is asked again, so it has to follow the world's changes after a
        // step.
        _World.Destroy(island);
        _World.Step();
        Assert.False(land.MayBeIn(new Vector3(80, -1, 1960), new Vector3(85, 1, 1965)));
    }

    [Fact]
    public void A_body_that_stops_being_finite_returns_to_its_last_pose_and_says_so_once()
    {
        using var log = new StrictLog();
        var ship = Moving(new Vector3(1, 2, 3), new BodyData { GravityFactor = 0 });
        _World.Step();
        // Two separate faults, first in the velocity and then in the position, may log only one
        // error between them.
        _World.Body(ship).ApplyImpulse(new Vector3(float.NaN));
        _World.Step();
        _World.Body(ship).Transform.Position.X = float.PositiveInfinity;
        _World.Step();
        Near(new Vector3(1, 2, 3), _World.Body(ship).Transform.Position);
        Assert.Contains("no longer finite", Assert.Single(log.Errors));
    }

    [Fact]
    public void A_hundred_boxes_float_jostle_and_end_alike_every_time()
    {
        var (poses, contacts) = Drift();
        Assert.All(poses, pose => Assert.InRange(pose.Position.Y, -1.5f, 1.5f));
        Assert.True(contacts > 100, $"only {contacts} contacts");
        // Compared without tolerance: a second run from the same start must give identical poses.
        Assert.Equal(poses, Drift().Poses);

        static (List<TransformData> Poses, int Contacts) Drift()
        {
            using var world = FloatingBoxes.OnSwell(100);
            var contacts = 0;
            for (var step = 0; step < 600; step++)
            {
                world.Step();
                contacts += world.Bodies.Contacts.Length;
            }

            return (world.Each<BodyData>().ToList().ConvertAll(box => world.Get<TransformData>(box)), contacts);
        }
    }

    Entity Moving(Vector3 position, BodyData data, Vector3 velocity = default)
    {
        var entity = Standing(position, _Cube, Hull);
        _World.Add(entity, data);
        _World.Add(entity, new BodyVelocity(velocity));
        return entity;
    }

    /// <summary>
    /// Without BodyData the entity collides but is not moved by the solver.
    /// </summary>
    Entity Standing(Vector3 position, ColliderShape shape, uint category)
    {
        var entity = _World.Create(new TransformData(position));
        _World.Add(entity, new BodyCollider(shape, new CollisionFilter(category)));
        return entity;
    }

    void Run(float seconds)
    {
        // A step without an argument is 1/30 s. Rounding keeps a product such as 0.1 * 30 at three
        // whole steps.
        for (var step = 0; step < MathF.Round(seconds * 30); step++)
            _World.Step();
    }

    /// <summary>
    /// A NaN distance fails as well, since no comparison with NaN is true.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual, float tolerance = 2e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) < tolerance, $"expected {expected}, got {actual}");
}
