/*
 * Measures the entity world under several loads: many small systems, a million moving entities,
 * tags, floating boxes and rays against a large mesh. Run calls one method for each load, and each
 * creates and disposes its own world, so none of them slows the next. The component types at the
 * end exist for these loads alone, and BattleLoad combines them by reflection into as many
 * different systems as it needs.
 */
using Vantor.Bodies;
using Vantor.Entities;
using Vantor.Tests.Bodies;

namespace Zeph.Bench;

/// <summary>What systems do all day: walking queries, switching tags, moving bodies.</summary>
[Bench("entities")]
sealed class EntitiesBench : Benchmark
{
    const float Step = 0.016f;

    public override void Run(Report report)
    {
        BattleLoad(report);
        Million(report);
        Tags(report);
        Boxes(report);
        Island(report);
    }

    /// <summary>
    /// Each system queries three components of one kind of entity and excludes those with a fourth, which a tenth of them have.
    /// </summary>
    static void BattleLoad(Report report)
    {
        // Each type wraps the one before, as in Reading<Reading<Mark>>, until there are 135: 130
        // for the five kinds of entity and 5 to exclude.
        List<Type> types = [typeof(Reading<Mark>)];
        while (types.Count < 60 + 40 + 3 * 10 + 5)
            types.Add(typeof(Reading<>).MakeGenericType(types[^1]));

        using var world = new World();
        var random = new SeededRandom(1);
        var excluded = types[^5..];
        int next = 0;
        // Each entry is one kind: its entities, its components and its systems. They add up to the
        // 916 entities and 250 systems named in the report.
        foreach (var (entities, components, systems) in new[] { (16, 60, 120), (300, 40, 70), (200, 10, 20), (200, 10, 20), (200, 10, 20) })
        {
            var own = types.GetRange(next, components);
            next += components;
            for (var i = 0; i < entities; i++)
            {
                var entity = world.Create();
                // The filter runs anew for each entity, so each draws its own chance for each of
                // the five excluded types.
                foreach (var type in own.Concat(excluded.Where(_ => random.Chance(0.1f))))
                    world.Add(entity, type);
            }

            for (var i = 0; i < systems; i++)
            {
                // The offsets 0, 3 and 7 stay distinct for each of these component counts, so a
                // system never asks for the same type twice. With 10 components, system 8 reads 8
                // and 1 and writes 5.
                Type[] asked = [own[i % components], own[(i + 3) % components], own[(i + 7) % components], random.Pick(excluded)];
                world.Systems.Add((EntitySystem)Activator.CreateInstance(typeof(Summing<,,,>).MakeGenericType(asked))!);
            }
        }

        // The compiler takes longer than usual for 250 methods.
        Measure.Time(() => world.Step(), 5000);
        report.Time("a battle's frame: 916 entities, 250 systems", Measure.Time(() => world.Step(), 1000).Median, atMost: 0.25);
        report.NoAllocation("the frame", () => world.Step());
    }

    static void Million(Report report)
    {
        const int count = 1_000_000;
        var places = new Place[count];
        var speeds = new Speed[count];
        using var world = new World();
        var moving = Query.All<Place, Speed>();
        for (var i = 0; i < count; i++)
        {
            speeds[i] = new Speed { Value = new Vector3(i) };
            world.Add(world.Create(new Place()), speeds[i]);
        }

        // The same movement over plain arrays is the yardstick. Dividing by it gives a ratio that
        // depends less on the speed of the machine than a time would.
        var plain = Measure.Time(() => Move(places, speeds), 100).Best;
        report.Time("a million in plain arrays", plain);
        report.Figure("through handles", Measure.Time(() => ByHandles(world, moving), 100).Best / plain, "times", atMost: 7);
        report.NoAllocation("the walk", () => ByHandles(world, moving));

        static void ByHandles(World world, Query moving)
        {
            // Get returns a reference, so the addition changes the stored component and not a
            // copy.
            foreach (var entity in world.Each(moving))
                world.Get<Place>(entity).Value += world.Get<Speed>(entity).Value * Step;
        }

        static void Move(Span<Place> places, Span<Speed> speeds)
        {
            for (var i = 0; i < places.Length; i++)
                places[i].Value += speeds[i].Value * Step;
        }
    }

    static void Tags(Report report)
    {
        using var world = new World();
        Entity[] entities = [.. Enumerable.Range(0, 10_000).Select(_ => world.Create())];
        report.Time("a tag on and off again, ten thousand times", Measure.Time(OnAndOff).Median, atMost: 0.1);
        report.NoAllocation("tags", OnAndOff);

        // The first loop finishes before the second starts, so all entities carry the tag at once.
        // Afterwards none does, and each measured run starts from the same state.
        void OnAndOff()
        {
            foreach (var entity in entities)
                world.Add<Mark>(entity);
            foreach (var entity in entities)
                world.Remove<Mark>(entity);
        }
    }

    static void Boxes(Report report)
    {
        const int seconds = 20;
        // Each run builds a fresh world, so the boxes start from the same state. The 600 steps
        // make 20 seconds, over which the cost of building is spread when the median is divided.
        var timing = Measure.Time(() =>
        {
            using var world = FloatingBoxes.OnSwell(100);
            for (var step = 0; step < seconds * 30; step++)
                world.Step();
        }, 15);
        report.Time("100 floating boxes for a second", timing.Median / seconds, atMost: 5);
    }

    static void Island(Report report)
    {
        // 101 points along a side enclose 100 * 100 squares of two triangles each, which makes the
        // 20,000 of the report.
        const int side = 101;
        Vector3[] ground = [.. Enumerable.Range(0, side * side).Select(i => new Vector2(i % side, i / side))
            .Select(place => place.AtHeight(9 * Noise.Perlin(place.X / 9, place.Y / 9)))];
        // The last row and the last column start no square. Point 0 gives the triangles 0, 101, 1
        // and 1, 101, 102, which share the edge from 1 to 101.
        int[] triangles = [.. Enumerable.Range(0, side * (side - 1)).Where(i => i % side < side - 1)
            .SelectMany(i => new[] { i, i + side, i + 1, i + 1, i + side, i + side + 1 })];

        using var world = new World();
        world.Systems.Add(new BodySystem(), Phase.Fixed);
        world.Add(world.Create(TransformData.Identity), new BodyCollider(ColliderShape.Mesh(ground, triangles), new CollisionFilter(1)));
        // Only the first step takes in the new collider, so it is timed once and must come before
        // the other measurements.
        report.Time("an island of 20,000 triangles joins", Measure.Once(() => world.Step()));
        report.Time("a step beside it", Measure.Time(() => world.Step()).Median);
        report.Time("1,000 rays across it", Measure.Time(Rays, 50).Median);
        report.NoAllocation("rays", Rays);

        void Rays()
        {
            // The rays cross the whole island while their z runs from one side towards the other:
            // ray 0 goes from 0 to 100, ray 500 stays at 50. They sink from height 12 to 2, so
            // they can meet the hills at different places.
            for (var i = 0; i < 1000; i++)
                world.Bodies.CastRay(new Vector3(-20, 12, i / 10f), new Vector3(120, 2, 100 - i / 10f), CollisionFilter.Everything, out _);
        }
    }

    interface IReading : IComponent
    {
        float Value { get; set; }
    }

    /// <summary>Nesting it gives any number of different components.</summary>
    struct Reading<T> : IReading
    {
        public float Value { get; set; }
    }

    /// <summary>
    /// Has no fields, so adding it only marks an entity. It is also the innermost type of the
    /// nested readings.
    /// </summary>
    struct Mark : IComponent;

    struct Place : IComponent
    {
        public Vector3 Value;
    }

    struct Speed : IComponent
    {
        public Vector3 Value;
    }

    sealed class Summing<TA, TB, TSum, TExcluded> : EntitySystem
        where TA : struct, IReading where TB : struct, IReading where TSum : struct, IReading where TExcluded : IComponent
    {
        /// <summary>
        /// Each combination of type arguments has its own static field, so the query is built once
        /// per system type and not in each update.
        /// </summary>
        static readonly Query _Query = Query.All<TA, TB, TSum>().None<TExcluded>();

        protected override void OnUpdate()
        {
            // The struct constraints let Value be set on the stored component itself. Through a
            // variable of type IReading it would be boxed, and the sum would be lost with the
            // copy.
            foreach (var entity in World.Each(_Query))
                World.Get<TSum>(entity).Value = World.Get<TA>(entity).Value + World.Get<TB>(entity).Value;
        }
    }
}
