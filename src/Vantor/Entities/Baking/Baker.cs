namespace Vantor.Entities;

/// <summary>The tools of a converter. Objects that carry authoring or are referenced become entities, and so do their ancestors.</summary>
public sealed class Baker
{
    readonly SceneObject _Root;
    readonly OrderedDictionary<SceneObject, Entity> _Entities = [];

    internal Baker(World world, SceneObject root, bool prototype) => (World, _Root, IsPrototype) = (world, root, prototype);

    public World World { get; }

    /// <summary>The entity of the object whose authoring is being converted.</summary>
    public Entity Entity { get; private set; }

    /// <summary>False while the objects of a loaded scene are converted.</summary>
    public bool IsPrototype { get; }

    /// <summary>
    /// The name of the template or scene. It is the same on every machine, so it can seed random values on which all machines must agree.
    /// </summary>
    public string Name => _Root.Template?.Name ?? _Root.Name;

    public void Add<T>(in T component) where T : IComponent => World.Add(Entity, component);

    public void Add<T>() where T : struct, IComponent => World.Add<T>(Entity);

    /// <summary>Switches off a component that was added before.</summary>
    public void Disable<T>() where T : IEnableable => World.Disable<T>(Entity);

    public Buffer<T> AddBuffer<T>() where T : struct, IBufferElement => World.AddBuffer<T>(Entity);

    public void AddBuffer<T>(IEnumerable<T> elements) where T : struct, IBufferElement => AddBuffer<T>().AddRange([.. elements]);

    /// <summary>
    /// The entity of an object of the same tree, or the prototype of another template's root; null gives the null entity.
    /// </summary>
    public Entity EntityOf(SceneObject? thing)
    {
        if (thing is null)
            return Entity.Null;
        if (_Entities.TryGetValue(thing, out var known))
            return known;
        if (thing.Get<SceneEntity>() is { } earlier && earlier.World == World)
            return earlier.Entity;
        if (thing.IsWithin(_Root))
            return _Entities[thing] = Create(thing);
        return thing.Template is { } other
            ? World.Prototypes.Get(other)
            : throw new PlainException($"'{thing.Path}' lies neither in this tree nor at the root of a template.");
    }

    public Entity EntityOf(Component? component) => EntityOf(component?.Object);

    /// <summary>The prototype of another template; no path gives the null entity.</summary>
    public Entity Prototype(string? path) => string.IsNullOrEmpty(path) ? Entity.Null : World.Prototypes.Get(path);

    [UnusedByGame]
    public Entity Prototype(Template? template) => template is null ? Entity.Null : World.Prototypes.Get(template);

    /// <summary>Detaches the entity from its parent; its place in the world stays.</summary>
    public void Unparent()
    {
        World.Get<TransformData>(Entity) = World.Get<WorldMatrix>(Entity).Pose;
        World.Remove<ParentData>(Entity);
    }

    /// <summary>
    /// Called for the first authoring component that is created in a scene's tree: converts all of the tree that is not in a world yet.
    /// </summary>
    internal static void BakeScene(World world, Authoring first)
    {
        var root = first.Object;
        while (root.Parent is { } parent)
            root = parent;

        var baker = new Baker(world, root, prototype: false);
        foreach (var authoring in root.FindAll<Authoring>(Scope.Descendants).Where(authoring => !authoring.IsInWorld))
        {
            authoring.IsInWorld = true;
            try
            {
                baker.Convert(authoring);
            }
            catch (PlainException exception)
            {
                Log.Error(exception.Message);
            }
        }

        foreach (var (thing, entity) in baker._Entities)
            thing.Add(new SceneEntity(world, entity));
    }

    /// <summary>Converts a template's tree and links all its entities to the root; after a failure none of them remains.</summary>
    internal void BakePrototype()
    {
        var root = EntityOf(_Root);
        try
        {
            foreach (var authoring in _Root.FindAll<Authoring>(Scope.Descendants))
                Convert(authoring);
        }
        catch
        {
            foreach (var entity in _Entities.Values)
                World.Destroy(entity);
            throw;
        }

        World.AddBuffer<LinkedElement>(root).AddRange([.. _Entities.Values.Select(entity => new LinkedElement(entity))]);
    }

    void Convert(Authoring authoring)
    {
        if (!authoring.Enabled)
            return;

        try
        {
            Entity = EntityOf(authoring.Object);
            authoring.Bake(this);
        }
        catch (Exception exception)
        {
            // As in Template: finding a fault in code takes its stack.
            if (exception is not PlainException)
                Log.Once($"Converting {authoring}", exception);
            throw new PlainException($"Cannot convert {authoring} in '{_Root.Template?.Path ?? Name}': {exception.Message}", exception);
        }
    }

    Entity Create(SceneObject thing)
    {
        var parent = thing == _Root ? Entity.Null : EntityOf(thing.Parent);
        var entity = IsPrototype ? World.CreatePrototype() : World.Create();
        var transform = thing.Transform;
        var scale = transform.LocalScale;
        var uniform = scale.X == scale.Y && scale.Y == scale.Z;
        World.SetName(entity, thing == _Root ? Name : thing.Name);
        World.Add(entity, new TransformData(transform.LocalPosition, transform.LocalRotation, uniform ? scale.X : 1));
        World.Add(entity, new WorldMatrix(transform.Matrix));
        if (!uniform)
            World.Add(entity, new StretchData(scale));
        if (!parent.IsNull)
            World.Add(entity, new ParentData(parent));
        return entity;
    }
}
