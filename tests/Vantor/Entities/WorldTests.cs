using Vantor.Entities;

namespace Vantor.Tests.Entities;

public sealed class WorldTests : IDisposable
{
    readonly World _World = new();

    public void Dispose() => _World.Dispose();

    [Fact]
    public void A_reference_survives_growth_and_other_changes()
    {
        var ship = _World.Create(new Armour(1));
        ref var armour = ref _World.Get<Armour>(ship);
        for (var i = 0; i < 2000; i++)
            _World.Create(new Armour(i));
        _World.Add<Burning>(ship);
        armour.Value = 7;
        Assert.Equal(7, _World.Get<Armour>(ship).Value);
    }

    [Fact]
    public void Null_dead_and_reserved_handles_are_safe_to_ask_and_an_error_to_read()
    {
        var dead = _World.Create(new Armour(1));
        _World.Destroy(dead);
        Assert.NotEqual(dead.Index, _World.Create().Index);
        _World.Step();
        var heir = _World.Create(new Armour(2));
        Assert.Equal(dead.Index, heir.Index);

        foreach (var entity in new[] { Entity.Null, dead, new Changes(_World).Create(), new Entity(99_999, 1) })
        {
            Assert.False(_World.Exists(entity) || _World.Has<Armour>(entity) || _World.TryGet<Armour>(entity, out _));
            _World.Remove<Armour>(entity);
            _World.Destroy(entity);
            Assert.Contains("Armour", Assert.Throws<InvalidOperationException>(() => _World.Get<Armour>(entity)).Message);
        }

        Assert.Equal(2, _World.Get<Armour>(heir).Value);
    }

    [Fact]
    public void A_switched_off_component_is_absent_for_queries_only()
    {
        var on = _World.Create(new Fuel(1));
        var off = _World.Create(new Fuel(2));
        var without = _World.Create(new Armour());
        _World.Disable<Fuel>(off);
        _World.Add(off, new Fuel(3));

        Assert.Equal([on], _World.Each<Fuel>().ToList());
        Assert.Equal([off, without], _World.Each(Query.Everything.None<Fuel>()).ToList());
        Assert.Equal([on, without], _World.Each(Query.Everything.Any<Fuel, Armour>()).ToList());
        Assert.Equal([on, off], _World.Each(Query.Everything.Present<Fuel>()).ToList());
        Assert.Equal((true, false, 3), (_World.Has<Fuel>(off), _World.IsEnabled<Fuel>(off), _World.Get<Fuel>(off).Value));

        _World.Remove<Fuel>(off);
        _World.Add<Fuel>(off);
        Assert.True(_World.IsEnabled<Fuel>(off));
    }

    [Fact]
    public void Walks_agree_with_a_plain_list_whatever_changes_inside_them()
    {
        var random = new SeededRandom(5);
        var query = Query.All<Armour, Fuel>().None<Burning>();
        List<Entity> all = [];
        for (var round = 0; round < 20; round++)
        {
            for (var i = 0; i < 100; i++)
                AddFuelled(all);
            var due = new Queue<Entity>(all.Where(Matches).OrderBy(entity => entity.Index));
            foreach (var entity in _World.Each(query))
            {
                while (!Matches(due.Peek()))
                    due.Dequeue();
                Assert.Equal(due.Dequeue(), entity);
                ChangeAtRandom(all, ref random);
            }

            Assert.DoesNotContain(due, Matches);
            _World.Step();
        }

        bool Matches(Entity entity) => _World.Has<Armour>(entity) && _World.IsEnabled<Fuel>(entity) && !_World.Has<Burning>(entity);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 1999)]
    [InlineData(700, 700)]
    [InlineData(1000, 1999)]
    public void A_walk_finds_the_few_that_match_wherever_they_lie_among_the_many(int first, int last)
    {
        List<Entity> all = [.. Enumerable.Range(0, 2000).Select(number => _World.Create(new Armour(number)))];
        List<Entity> few = [.. new[] { all[first], all[last] }.Distinct()];
        foreach (var entity in few)
            _World.Add<Burning>(entity);

        Assert.Equal(few, _World.Each<Armour, Burning>().ToList());
        Assert.Equal(all.Except(few), _World.Each(Query.All<Armour>().None<Burning>()).ToList());
    }

    [Fact]
    public void Remains_last_until_their_last_cleanup_component_goes()
    {
        var ship = _World.Create(new Armour(1));
        _World.Add(ship, new Wreckage(4));
        _World.Add<OilSlick>(ship);
        _World.Destroy(ship);
        _World.Add<Burning>(ship);

        Assert.Equal([ship], _World.Each(Query.All<Wreckage>().None<Armour, Burning>()).ToList());
        _World.Remove<OilSlick>(ship);
        Assert.Equal((true, 4), (_World.IsRemains(ship), _World.Get<Wreckage>(ship).Value));
        _World.Remove<Wreckage>(ship);
        Assert.Equal((false, 0), (_World.Exists(ship), _World.EntityCount));
    }

    [Fact]
    public void An_instance_has_its_own_group_with_inner_references_remapped()
    {
        var hull = _World.CreatePrototype();
        var mast = _World.CreatePrototype();
        var shell = _World.CreatePrototype();
        _World.AddBuffer<LinkedElement>(hull).AddRange(new LinkedElement(hull), new LinkedElement(mast));
        _World.AddBuffer<CrewMember>(mast).AddRange(new CrewMember(hull), new CrewMember(shell));
        _World.Add(hull, new Rigging(new Bearing("up", mast), shell, [new Bearing("self", hull)]));
        _World.Add(hull, new Orders { Text = "hold" });
        _World.Add<Moored>(hull);
        _World.Disable<Moored>(hull);
        Assert.False(_World.Any<Rigging>() || _World.Any(Query.Everything));

        var ship = _World.Instantiate(hull);
        var newMast = _World.Buffer<LinkedElement>(ship)[1].Entity;
        var rigging = _World.Get<Rigging>(ship);
        Assert.Equal([ship, newMast], _World.Each(Query.Everything).ToList());
        Assert.Equal((new Bearing("up", newMast), shell, ship), (rigging.Nested, rigging.Foreign, rigging.Many[0].To));
        Assert.Equal([ship, shell], _World.Buffer<CrewMember>(newMast).Select(member => member.Entity));
        Assert.Equal(hull, _World.Get<Rigging>(hull).Many[0].To);
        Assert.Equal((true, false, "hold"), (_World.Has<Moored>(ship), _World.IsEnabled<Moored>(ship), _World.Get<Orders>(ship).Text));

        _World.Destroy(ship);
        Assert.Equal((false, 3), (_World.Exists(newMast), _World.EntityCount));
    }

    [Fact]
    public void Recorded_changes_come_in_order_can_refer_to_each_other_and_skip_the_dead()
    {
        var changes = new Changes(_World);
        var victim = _World.Create(new Fuel(1));
        var kept = _World.Create();
        var ship = changes.Create(new Armour(1));
        changes.Append(ship, new CrewMember(ship));
        changes.Add(ship, new Armour(2));
        changes.Destroy(victim);
        changes.Destroy(victim);
        changes.Add<Burning>(victim);
        changes.Disable<Fuel>(victim);
        changes.Set(kept, new Fuel(5));
        var stillborn = changes.Instantiate(victim);
        changes.Add<Burning>(stillborn);
        Assert.False(_World.Any<Armour>());

        changes.PlayBack();
        changes.PlayBack();
        Assert.Equal([kept, ship], _World.Each(Query.Everything).ToList());
        Assert.Equal((2, ship), (_World.Get<Armour>(ship).Value, Assert.Single(_World.Buffer<CrewMember>(ship)).Entity));
        Assert.False(_World.Any<Fuel>());
    }

    [Fact]
    public void However_many_changes_of_a_kind_are_recorded_each_keeps_its_value()
    {
        var changes = new Changes(_World);
        Entity[] ships = [.. Enumerable.Range(0, 300).Select(number => changes.Create(new Armour(number)))];
        changes.PlayBack();
        Assert.Equal(Enumerable.Range(0, 300), ships.Select(ship => _World.Get<Armour>(ship).Value));
    }

    [Fact]
    public void Find_follows_keys_that_are_rewritten_and_ignores_prototypes()
    {
        _World.Add(_World.CreatePrototype(), new Callsign(7));
        var (first, second) = (_World.Create(new Callsign(7)), _World.Create(new Callsign(8)));
        Assert.Equal(first, _World.Find<Callsign>(7));

        _World.Get<Callsign>(first).Key = 9;
        Assert.True(_World.Find<Callsign>(7).IsNull);
        _World.Get<Callsign>(second).Key = 7;
        Assert.Equal(second, _World.Find<Callsign>(7));
    }

    [Fact]
    public void A_singleton_must_be_alone()
    {
        Assert.False(_World.TryGetSingleton<Armour>(out _));
        _World.SetSingleton(new Armour(1));
        _World.SetSingleton(new Armour(2));
        Assert.Equal(2, _World.Singleton<Armour>().Value);
        _World.Create(new Armour(3));
        Assert.Contains("but 2 do", Assert.Throws<InvalidOperationException>(() => _World.Singleton<Armour>()).Message);
    }

    [Fact]
    public void An_entity_can_carry_more_types_than_one_word_has_bits()
    {
        var ship = _World.Create(new Armour(3));
        var type = typeof(Armour);
        for (var i = 0; i < 70; i++)
        {
            type = typeof(Wrapped<>).MakeGenericType(type);
            _World.Add(ship, type);
        }

        var copy = _World.Instantiate(ship);
        _World.Destroy(ship);
        Assert.Equal((71, 3), (_World.TypesOf(copy).Count, _World.Get<Armour>(copy).Value));
        Assert.Equal([copy], _World.Each(Query.All(type)).ToList());
    }

    [Fact]
    public void Buffers_keep_their_order()
    {
        var crew = _World.AddBuffer<CrewMember>(_World.Create());
        for (var i = 0; i < 5; i++)
            crew.Add(new CrewMember(new Entity(i, 1)));
        crew.RemoveAt(1);
        Assert.Equal([0, 2, 3, 4], crew.Select(member => member.Entity.Index));
        Assert.ThrowsAny<Exception>(() => crew.RemoveAt(5));
        Assert.ThrowsAny<Exception>(() => crew.RemoveAt(-1));
    }

    [Fact]
    public void What_comes_and_goes_allocates_nothing_whichever_number_it_gets()
    {
        _World.Destroy(Come());
        _World.Step();

        // These take the low numbers.
        for (int i = 0; i < 300; i++)
            _World.Create();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Come();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        Entity Come()
        {
            var guest = _World.Create(new Armour(1));
            _World.AddBuffer<CrewMember>(guest).Add(new CrewMember(guest));
            return guest;
        }
    }

    [Fact]
    public void Matrices_follow_the_parents_and_an_orphan_stays_where_it_was()
    {
        _World.Systems.Add(new TransformSystem());
        var muzzle = _World.Create();
        var turret = _World.Create();
        var ship = _World.Create();
        _World.Place(ship, new TransformData(new Vector3(10, 0, 0), Rotations.Euler(0, 90, 0), 2));
        _World.Attach(turret, ship, new TransformData(Vector3.UnitZ));
        _World.Attach(muzzle, turret, new TransformData(Vector3.UnitY));
        Near(new Vector3(12, 2, 0), _World.Get<WorldMatrix>(muzzle).Position);

        _World.Get<TransformData>(ship).Position.Z = 5;
        _World.Step();
        Near(new Vector3(12, 2, 5), _World.Get<WorldMatrix>(muzzle).Position);
        Near(Vector3.UnitX, _World.Get<WorldMatrix>(muzzle).Rotation.Forward());
        Assert.Equal(turret, Assert.Single(_World.Buffer<ChildElement>(ship)).Entity);

        _World.Destroy(ship);
        _World.Step();
        Near(new Vector3(12, 2, 5), _World.Get<WorldMatrix>(muzzle).Position);

        static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual}");
    }

    void AddFuelled(List<Entity> all)
    {
        all.Add(_World.Create(new Armour(all.Count)));
        _World.Add<Fuel>(all[^1]);
    }

    /// <summary>Now and then an entity is destroyed, catches fire or loses its fuel, or a new one appears.</summary>
    void ChangeAtRandom(List<Entity> all, ref SeededRandom random)
    {
        var victim = random.Pick(all);
        switch (_World.Exists(victim) ? random.Range(0, 30) : -1)
        {
            case 0: _World.Destroy(victim); break;
            case 1: _World.Add<Burning>(victim); break;
            case 2: _World.Disable<Fuel>(victim); break;
            case 3: AddFuelled(all); break;
        }
    }

    struct Wrapped<T> : IComponent;
}
