using System.Runtime.CompilerServices;

namespace Vantor.Entities;

/// <summary>Entities, what they carry and the systems that work on them; used from one thread only.</summary>
public sealed partial class World : IDisposable
{
    [ThreadStatic] static World? _Current;

    /// <summary>The version of each living entity; negative while a number is free or reserved, so that no handle matches.</summary>
    int[] _Versions = [];
    ulong[] _Free = [];
    ulong[] _Prototypes = [];
    ulong[] _Remains = [];
    ulong[] _Visible = [];
    int _FirstFreeWord;
    int _UsedNumbers = 1;
    readonly List<int> _FreedThisFrame = [];
    readonly Stack<Entity> _Doomed = new();
    readonly Dictionary<Entity, string> _Names = [];
    readonly EntityMap _Map = new();

    public World(string name = "World")
    {
        Name = name;
        Systems = new Schedule(this);
        Prototypes = new Prototypes(this);
        Grow(2 * Store.PageSize);
        _Versions[0] = -1;
    }

    /// <summary>The world of this thread's running context; entities of a scene join it when the scene loads.</summary>
    public static World? Current
    {
        get => _Current;
        set => _Current = value;
    }

    public string Name { get; }
    public Schedule Systems { get; }
    public Prototypes Prototypes { get; }
    public bool IsDisposed { get; private set; }

    /// <summary>Seconds of the fixed step while one runs, otherwise of the frame.</summary>
    public float DeltaTime { get; internal set; }

    /// <summary>Seconds for which this world has run.</summary>
    public double ElapsedTime { get; internal set; }

    /// <summary>All entities that exist, prototypes included.</summary>
    public int EntityCount { get; private set; }

    public Entity Create() => Awaken(Reserve(), prototype: false);

    /// <summary>Creates an entity that carries one component, as requests and singletons do.</summary>
    public Entity Create<T>(in T component) where T : IComponent
    {
        var entity = Create();
        Add(entity, component);
        return entity;
    }

    /// <summary>Creates an entity that no query sees, as a template for <see cref="Instantiate(Entity)"/>.</summary>
    public Entity CreatePrototype() => Awaken(Reserve(), prototype: true);

    /// <summary>Copies an entity with its linked group; references between the members point to the copies.</summary>
    public Entity Instantiate(Entity prototype)
    {
        ThrowIfGone(prototype);
        return InstantiateAs(prototype, Reserve());
    }

    /// <summary>
    /// Copies a prototype with its linked group into another prototype, which can be changed without affecting the first.
    /// </summary>
    public Entity CopyPrototype(Entity prototype)
    {
        ThrowIfGone(prototype);
        return InstantiateAs(prototype, Reserve(), asPrototype: true);
    }

    /// <summary>False for the null entity and the dead; true for remains that still carry a clean-up component.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Exists(Entity entity)
    {
        var versions = _Versions;
        return (uint)entity.Index < (uint)versions.Length && versions[entity.Index] == entity.Version;
    }

    /// <summary>True for a destroyed entity that only its clean-up components keep addressable.</summary>
    public bool IsRemains(Entity entity) => Exists(entity) && _Remains.IsSet(entity.Index);

    /// <summary>Destroys the entity and its linked group; dead entities are ignored.</summary>
    public void Destroy(Entity entity)
    {
        _Doomed.Push(entity);
        while (_Doomed.TryPop(out var next))
        {
            if (!Exists(next))
                continue;

            // The group's list is gone with the entity.
            if (TryGetBuffer<LinkedElement>(next, out var group))
            {
                foreach (var member in group)
                    _Doomed.Push(member.Entity);
            }

            DestroyAlone(next);
        }
    }

    /// <summary>A name for messages and tools; instances do not inherit it.</summary>
    public void SetName(Entity entity, string name)
    {
        ThrowIfGone(entity);
        _Names[entity] = name;
    }

    public string NameOf(Entity entity) => _Names.TryGetValue(entity, out var name) ? name : entity.ToString();

    /// <summary>Ends the systems while the entities still exist, then removes all entities.</summary>
    public void Dispose()
    {
        if (IsDisposed)
            return;

        IsDisposed = true;
        Systems.Destroy();
        for (var index = 1; index < _UsedNumbers; index++)
        {
            if (_Versions[index] > 0)
                DestroyAlone(EntityAt(index), cleanupToo: true);
        }

        _Bodies?.Dispose();
        if (_Current == this)
            _Current = null;
    }

    internal Entity EntityAt(int index) => new(index, _Versions[index]);

    /// <summary>Hands out the handle of an entity that does not exist yet, always with the lowest free number.</summary>
    internal Entity Reserve()
    {
        var index = _FirstFreeWord < _Free.Length ? _Free.FirstSet(_FirstFreeWord) : -1;
        if (index >= 0)
        {
            _Free.Unset(index);
            _FirstFreeWord = index >> 6;
        }
        else
        {
            _FirstFreeWord = int.MaxValue;
            index = _UsedNumbers++;
            if (index == _Versions.Length)
                Grow(index * 2);
        }

        // The version counts up, but stays negative until the entity exists.
        _Versions[index]--;
        return new Entity(index, -_Versions[index]);
    }

    /// <summary>Takes back a reserved handle whose entity will never be created.</summary>
    internal void Release(Entity reserved) => _FreedThisFrame.Add(reserved.Index);

    internal Entity Awaken(Entity reserved, bool prototype)
    {
        _Versions[reserved.Index] = reserved.Version;
        (prototype ? _Prototypes : _Visible).Set(reserved.Index);
        EntityCount++;
        return reserved;
    }

    internal Entity InstantiateAs(Entity prototype, Entity reserved, bool asPrototype = false)
    {
        var copies = _Map.Copies;
        copies.Clear();
        copies[prototype] = Awaken(reserved, asPrototype);
        if (TryGetBuffer<LinkedElement>(prototype, out var group))
        {
            foreach (var member in group)
            {
                if (Exists(member.Entity) && !copies.ContainsKey(member.Entity))
                    copies[member.Entity] = Awaken(Reserve(), asPrototype);
            }
        }

        foreach (var (original, copy) in copies)
            CopyComponents(original.Index, copy.Index);
        return reserved;
    }

    /// <summary>Numbers are reused only from here on, so a walk never finds another entity under a number that it has noted.</summary>
    internal void RecycleNumbers()
    {
        foreach (var index in _FreedThisFrame)
        {
            _Free.Set(index);
            _FirstFreeWord = Math.Min(_FirstFreeWord, index >> 6);
        }

        _FreedThisFrame.Clear();
    }

    void DestroyAlone(Entity entity, bool cleanupToo = false)
    {
        var lingers = false;
        foreach (var store in StoresOf(entity.Index))
        {
            if (store.Type.IsCleanup && !cleanupToo)
                lingers = true;
            else
                Detach(store, entity.Index);
        }

        if (lingers)
            _Remains.Set(entity.Index);
        else
            Free(entity);
    }

    void Free(Entity entity)
    {
        _Versions[entity.Index] = -entity.Version;
        _Prototypes.Unset(entity.Index);
        _Remains.Unset(entity.Index);
        _Visible.Unset(entity.Index);
        _Names.Remove(entity);
        _FreedThisFrame.Add(entity.Index);
        EntityCount--;
        Revision++;
    }

    void Grow(int capacity)
    {
        Array.Resize(ref _Versions, capacity);
        Array.Resize(ref _Free, capacity / 64);
        Array.Resize(ref _Prototypes, capacity / 64);
        Array.Resize(ref _Remains, capacity / 64);
        Array.Resize(ref _Visible, capacity / 64);
        Array.Resize(ref _Kinds, capacity * _KindWords);
        foreach (var store in _StoresInUse)
            store.Grow(capacity);
    }
}
