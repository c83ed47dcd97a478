using System.Collections.Frozen;

namespace TamberLib.State.Modules;

/// <summary>The module classes of the library that declares <typeparamref name="TDef"/>.</summary>
public static class SharedLogicUtils<TDef>
{
    /// <summary>By class name, abstract ones too.</summary>
    public static FrozenDictionary<string, Type> AllModules { get; } = typeof(TDef).Assembly.GetTypes()
        .Where(type => type is { IsInterface: false, IsGenericType: false } && type.IsAssignableTo(typeof(ISharedLogicModule)))
        .ToDictionary(type => type.Name)
        .ToFrozenDictionary();

    /// <summary>Those that are created, sorted by name: of a module and one derived from it, only the derived.</summary>
    public static IReadOnlyList<Type> SerializableModules { get; } =
    [
        .. AllModules.Values
            .Where(type => !type.IsAbstract && !AllModules.Values.Any(other => other.BaseType == type))
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];
}
