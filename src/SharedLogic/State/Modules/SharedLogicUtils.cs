using System.Collections.Frozen;

namespace TamberLib.State.Modules;

/// <summary>The module classes of the library that declares <typeparamref name="TDef"/>.</summary>
public static class SharedLogicUtils<TDef>
{
    /// <summary>By class name, including abstract ones.</summary>
    public static FrozenDictionary<string, Type> AllModules { get; } = typeof(TDef).Assembly.GetTypes()
        .Where(type => type is { IsInterface: false, IsGenericType: false } && type.IsAssignableTo(typeof(ISharedLogicModule)))
        .ToDictionary(type => type.Name)
        .ToFrozenDictionary();

    /// <summary>The modules that are created, sorted by name. If a module derives from another, only the derived one is.</summary>
    public static IReadOnlyList<Type> SerializableModules { get; } =
    [
        .. AllModules.Values
            .Where(type => !type.IsAbstract && !AllModules.Values.Any(other => other.BaseType == type))
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];
}
