using System.Collections.Concurrent;
using System.Reflection;
using Quill.Caching;

namespace VantorDI;

/// <summary>The dependency fields of every class seen so far, shared by all containers and threads.</summary>
static class TypesCache
{
    static readonly ConcurrentDictionary<Type, CachedType> _Cache = new();

    public static CachedType GetFromCache(Type type) => _Cache.GetOrAdd(type, Describe);

    static CachedType Describe(Type type)
    {
        // The class's own fields first, then the inherited protected ones; a base class's private fields are filled with that class.
        var dependencies =
            from field in type.GetFields(BindingFlags.Instance | BindingFlags.NonPublic)
            let mark = field.GetCustomAttribute<DependencyAttribute>()
            where mark is not null
            let key = new ContainerKey(field.FieldType, mark.Name)
            select new CachedDependency(key, key.Slot(), Accessors.Setter(field), new(() => DescribeMiss(field)));

        var above = type.BaseType is { } baseType && baseType != typeof(object) ? GetFromCache(baseType) : null;
        return new CachedType([.. dependencies], type.IsAssignableTo(typeof(IDependent)), above);
    }

    static string? DescribeMiss(FieldInfo field) => new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable
        ? null
        : $"{field.DeclaringType!.Name}.{field.Name} stays empty: no {field.FieldType.Name} is registered yet. "
            + "Does it stand further down the list?";
}

/// <summary>The dependencies of one class, with a link to its base class.</summary>
sealed record CachedType(CachedDependency[] Dependencies, bool IsDependent, CachedType? Base);

/// <param name="MissMessage">Null for a field that may stay empty.</param>
readonly record struct CachedDependency(ContainerKey Key, int Slot, Action<object, object?> Set, Lazy<string?> MissMessage);
