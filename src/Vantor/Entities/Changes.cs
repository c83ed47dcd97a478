using System.Runtime.CompilerServices;

namespace Vantor.Entities;

/// <summary>
/// Changes to a world that are recorded now and made later, in the same order; those to entities that are dead by then are skipped.
/// </summary>
public sealed class Changes(World world)
{
    enum Verb : byte { Create, Instantiate, Destroy, Add, Set, Append, Remove, Enable, Disable }

    readonly record struct Change(
        Verb Verb, Entity Entity, Entity Prototype = default, Store? Store = null, Values? Values = null, int Value = 0);

    readonly List<Change> _Changes = [];

    /// <summary>The recorded values, by the ordinal of their store.</summary>
    Values?[] _Values = [];

    public bool IsEmpty => _Changes.Count == 0;

    /// <summary>
    /// The handle is final and can already be used in further changes and stored in components, but the entity exists only after the
    /// playback.
    /// </summary>
    public Entity Create() => Record(new Change(Verb.Create, world.Reserve()));

    public Entity Create<T>(in T component) where T : IComponent
    {
        var entity = Create();
        Add(entity, component);
        return entity;
    }

    /// <inheritdoc cref="Create()"/>
    public Entity Instantiate(Entity prototype) => Record(new Change(Verb.Instantiate, world.Reserve(), prototype));

    [UnusedByGame]
    public void Destroy(Entity entity) => Record(new Change(Verb.Destroy, entity));

    public void Add<T>(Entity entity, in T component) where T : IComponent => Record(Verb.Add, entity, component);

    public void Add<T>(Entity entity) where T : struct, IComponent => Add(entity, ComponentType<T>.Fresh);

    /// <summary>Overwrites a component, if the entity still carries it.</summary>
    public void Set<T>(Entity entity, in T component) where T : IComponent => Record(Verb.Set, entity, component);

    /// <summary>Appends to a buffer, which is added if the entity has none.</summary>
    public void Append<T>(Entity entity, in T element) where T : struct, IBufferElement
    {
        var store = world.StoreOf<T>();
        var values = ValuesOf(store) ??= new Elements<T>();
        Record(new Change(Verb.Append, entity, Store: store, Values: values, Value: ((Elements<T>)values).Keep(element)));
    }

    public void Remove<T>(Entity entity) where T : IEntityData => Record(new Change(Verb.Remove, entity, Store: world.StoreOf<T>()));

    /// <summary>Switches a component on or off, if the entity still carries it.</summary>
    public void Enable<T>(Entity entity, bool on = true) where T : IEnableable =>
        Record(new Change(on ? Verb.Enable : Verb.Disable, entity, Store: world.StoreOf<T>()));

    public void Disable<T>(Entity entity) where T : IEnableable => Enable<T>(entity, false);

    /// <summary>Makes all changes; the record is empty afterwards and can be used again.</summary>
    public void PlayBack()
    {
        if (IsEmpty)
            return;

        foreach (var change in _Changes)
            Make(change);

        // New instances have their places by now, and other systems may aim at them before the next update of the matrices.
        foreach (var change in _Changes)
        {
            if (change.Verb is Verb.Instantiate)
                world.RefreshMatrices(change.Entity);
        }

        Clear();
    }

    /// <summary>Forgets all changes without making them.</summary>
    public void Discard()
    {
        foreach (var change in _Changes)
        {
            if (change.Verb is Verb.Create or Verb.Instantiate)
                world.Release(change.Entity);
        }

        Clear();
    }

    void Make(in Change change)
    {
        var entity = change.Entity;
        switch (change.Verb)
        {
            case Verb.Create:
                world.Awaken(entity, prototype: false);
                break;
            case Verb.Instantiate when world.Exists(change.Prototype):
                world.InstantiateAs(change.Prototype, entity);
                break;
            case Verb.Instantiate:
                world.Release(entity);
                break;
            case Verb.Destroy:
                world.Destroy(entity);
                break;
            case Verb.Remove:
                world.Remove(change.Store!, entity);
                break;
            case Verb.Enable or Verb.Disable when Carries(entity, change.Store!):
                world.Enable(change.Store!, entity, change.Verb is Verb.Enable);
                break;
            case Verb.Set when Carries(entity, change.Store!):
            case Verb.Add or Verb.Append when world.Exists(entity):
                change.Values!.Write(world, change);
                break;
        }
    }

    bool Carries(Entity entity, Store store) => world.Exists(entity) && store.Holds(entity.Index);

    Entity Record(in Change change)
    {
        _Changes.Add(change);
        return change.Entity;
    }

    void Record<T>(Verb verb, Entity entity, in T component) where T : IComponent
    {
        var store = world.StoreOf<T>();
        var values = ValuesOf(store) ??= new Components<T>();
        Record(new Change(verb, entity, Store: store, Values: values, Value: ((Components<T>)values).Keep(component)));
    }

    ref Values? ValuesOf(Store store)
    {
        if (store.Ordinal >= _Values.Length)
            Array.Resize(ref _Values, store.Ordinal + 1);
        return ref _Values[store.Ordinal];
    }

    void Clear()
    {
        foreach (var change in _Changes)
            change.Values?.Clear();
        _Changes.Clear();
    }

    /// <summary>
    /// The recorded values of one type, unboxed in an array. An ahead-of-time build lacks the code for lists of our structures, and the
    /// frame of a battle's first shot would have to wait for hundreds of such methods.
    /// </summary>
    abstract class Values
    {
        public abstract void Write(World world, in Change change);
        public abstract void Clear();
    }

    abstract class Values<T> : Values
    {
        /// <summary>With room for the salvoes of a whole battle in one frame.</summary>
        T[] _Items = new T[64];
        int _Count;

        protected ref readonly T this[int place] => ref _Items[place];

        /// <summary>Returns the value's index.</summary>
        public int Keep(in T value)
        {
            if (_Count == _Items.Length)
                Array.Resize(ref _Items, 2 * _Count);
            _Items[_Count] = value;
            return _Count++;
        }

        public override void Clear()
        {
            if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
                Array.Clear(_Items, 0, _Count);
            _Count = 0;
        }
    }

    sealed class Components<T> : Values<T> where T : IComponent
    {
        public override void Write(World world, in Change change) => world.Add(change.Entity, this[change.Value]);
    }

    sealed class Elements<T> : Values<T> where T : struct, IBufferElement
    {
        public override void Write(World world, in Change change) => world.AddBuffer<T>(change.Entity).Add(this[change.Value]);
    }
}
