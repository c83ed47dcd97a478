using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantor.Entities;

/// <summary>What the worlds know about one type of component or buffer element; the same in all of them.</summary>
internal sealed class ComponentType
{
    static readonly ConcurrentDictionary<Type, ComponentType> _Known = new();
    static int _Count;

    ComponentType(Type type)
    {
        IsBuffer = type.IsAssignableTo(typeof(IBufferElement));
        if (IsBuffer == type.IsAssignableTo(typeof(IComponent)))
            throw new ArgumentException($"{type.Name} must be either an {nameof(IComponent)} or an {nameof(IBufferElement)}.");

        Type = type;
        Id = Interlocked.Increment(ref _Count) - 1;
        IsEnableable = type.IsAssignableTo(typeof(IEnableable));
        IsCleanup = type.IsAssignableTo(typeof(ICleanup));
        IsTag = !IsBuffer && type.IsValueType
            && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).Length == 0;
    }

    public Type Type { get; }
    public int Id { get; }
    public bool IsBuffer { get; }
    public bool IsTag { get; }
    public bool IsEnableable { get; }
    public bool IsCleanup { get; }

    public static ComponentType Of(Type type) => _Known.GetOrAdd(type, static type => new ComponentType(type));

    public Store NewStore()
    {
        var store = (IsBuffer ? typeof(BufferStore<>) : typeof(Store<>)).MakeGenericType(Type);
        return (Store)Activator.CreateInstance(store, this)!;
    }
}

/// <summary>The facts of one type as read-only statics, which the compiler turns into constants.</summary>
internal static class ComponentType<T>
{
    public static readonly ComponentType Info = ComponentType.Of(typeof(T));
    public static readonly int Id = Info.Id;
    public static readonly bool IsTag = Info.IsTag;

    /// <summary>A structure as its parameterless constructor leaves it.</summary>
    public static readonly T Fresh = typeof(T).IsValueType ? (T)Activator.CreateInstance(typeof(T))! : default!;

    /// <summary>Refers to the class, so that an ahead-of-time build contains its code for every component.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static Store NewStore() => Info.IsBuffer ? Info.NewStore() : new Store<T>(Info);
}
