namespace Vantor.Entities;

/// <summary>One step of a world's frame. The frame table says where it runs, in which worlds and what it waits for.</summary>
public abstract class EntitySystem
{
    Entity _Self;

    /// <summary>Set before <see cref="OnCreate"/>.</summary>
    public World World { get; private set; } = null!;

    /// <summary>A disabled system is skipped.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>The system's own entity, made when it is first asked for.</summary>
    public Entity Self => _Self.IsNull ? _Self = World.Create() : _Self;

    /// <summary>Seconds of the fixed step in the fixed phase, otherwise of the frame.</summary>
    protected float DeltaTime => World.DeltaTime;

    /// <summary>Changes that are made at the playback that the system's line names, or else when its update ends.</summary>
    protected Changes Later { get; private set; } = null!;

    /// <summary>Called when the world is made, before any system has its services: the place to make singletons.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnUpdate() { }

    /// <summary>Called when the world is disposed, while its entities still exist.</summary>
    protected virtual void OnDestroy() { }

    internal void Create(World world, Changes later)
    {
        World = world;
        Later = later;
        OnCreate();
    }

    internal void Update() => OnUpdate();

    internal void Destroy() => OnDestroy();
}
