using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Vantor.Entities;

public sealed partial class World
{
    /// <summary>Whether the entity carries the component or buffer, switched on or not.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Has<T>(Entity entity) where T : IEntityData => StoreHolding<T>(entity) is not null;

    /// <summary>The component itself, switched on or not; the reference stays valid until this component is removed.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public ref T Get<T>(Entity entity) where T : IComponent =>
        ref ValueIn<T>(StoreHolding<T>(entity) ?? throw Missing(entity, typeof(T)), entity);

    /// <inheritdoc cref="Vantor.Entities.Column{T}"/>
    public Column<T> Column<T>() where T : IComponent => new(StoreOf<T>());

    /// <summary>A copy of the component, if the entity exists and carries it.</summary>
    public bool TryGet<T>(Entity entity, [MaybeNullWhen(false)] out T component) where T : IComponent
    {
        var store = StoreHolding<T>(entity);
        component = store is null ? default : ValueIn<T>(store, entity);
        return store is not null;
    }

    /// <summary>
    /// Adds a component, switched on; if it is already present, it gets the new value and stays switched on or off as it was.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add<T>(Entity entity, in T component) where T : IComponent
    {
        var store = Unsafe.As<Store<T>>(StoreOf<T>());
        if (Attach(store, entity) && !ComponentType<T>.IsTag)
            store.Place(entity.Index) = component;
    }

    /// <summary>Adds a tag, or a component with the values of <c>new T()</c>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Add<T>(Entity entity) where T : struct, IComponent => Add(entity, ComponentType<T>.Fresh);

    /// <summary>Adds a tag, a new component or an empty buffer of a type that is known only at run time.</summary>
    public void Add(Entity entity, Type type)
    {
        var store = StoreOf(ComponentType.Of(type));
        if (Attach(store, entity))
            store.Reset(entity.Index);
    }

    /// <summary>Removes a component or buffer; an absent one and a dead entity are no error.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Remove<T>(Entity entity) where T : IEntityData => Remove(StoreOf<T>(), entity);

    /// <summary>Adds or removes a tag.</summary>
    public void Mark<T>(Entity entity, bool on) where T : struct, IComponent
    {
        if (on)
            Add<T>(entity);
        else
            Remove<T>(entity);
    }

    public void Remove(Entity entity, Type type) => Remove(StoreOf(ComponentType.Of(type)), entity);

    /// <summary>Switches a component that the entity carries on or off.</summary>
    public void Enable<T>(Entity entity, bool on = true) where T : IEnableable => Enable(StoreOf<T>(), entity, on);

    public void Disable<T>(Entity entity) where T : IEnableable => Enable(StoreOf<T>(), entity, false);

    /// <summary>Whether the entity carries the component and it is switched on.</summary>
    public bool IsEnabled<T>(Entity entity) where T : IEnableable => StoreHolding<T>(entity)?.Disabled.IsSet(entity.Index) == false;

    public Buffer<T> Buffer<T>(Entity entity) where T : struct, IBufferElement =>
        BufferIn<T>(StoreHolding<T>(entity) ?? throw Missing(entity, typeof(T)), entity);

    public bool TryGetBuffer<T>(Entity entity, [NotNullWhen(true)] out Buffer<T>? buffer) where T : struct, IBufferElement
    {
        buffer = StoreHolding<T>(entity) is { } store ? BufferIn<T>(store, entity) : null;
        return buffer is not null;
    }

    /// <summary>The entity's buffer, added empty if it has none.</summary>
    public Buffer<T> AddBuffer<T>(Entity entity) where T : struct, IBufferElement
    {
        if (TryGetBuffer<T>(entity, out var buffer))
            return buffer;

        var store = Unsafe.As<Store<Buffer<T>>>(StoreOf<T>());
        if (!Attach(store, entity))
            return new Buffer<T>();

        store.Reset(entity.Index);
        return store.At(entity.Index);
    }

    /// <summary>The types of all components and buffers of an entity, for tools and tests.</summary>
    [UnusedByGame]
    public List<Type> TypesOf(Entity entity)
    {
        List<Type> types = [];
        if (!Exists(entity))
            return types;

        foreach (var store in StoresOf(entity.Index))
            types.Add(store.Type.Type);
        return types;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static ref T ValueIn<T>(Store store, Entity entity) where T : IComponent
    {
        var values = Unsafe.As<Store<T>>(store);
        if (ComponentType<T>.IsTag)
            return ref values.Place(0);
        return ref values.At(entity.Index);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Buffer<T> BufferIn<T>(Store store, Entity entity) where T : struct, IBufferElement =>
        Unsafe.As<Store<Buffer<T>>>(store).At(entity.Index);
}
