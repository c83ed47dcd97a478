using System.Reflection;

namespace Vantor;

/// <summary>All types of the running program's own assemblies: how one new file adds a template, a system or a kind of content.</summary>
public static class GameTypes
{
    const string AssemblyPrefix = "Zeph.";

    /// <summary>How the file ends that holds the machine code of all assemblies, and is none itself.</summary>
    const string CompiledAhead = ".r2r.dll";

    /// <summary>Ours, loaded whether or not anything has touched them yet, by name.</summary>
    public static IReadOnlyList<Assembly> Assemblies { get; } =
    [
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(file => Path.GetFileName(file).StartsWith(AssemblyPrefix, StringComparison.Ordinal))
            .Where(file => file.EndsWith(".dll", StringComparison.Ordinal) && !file.EndsWith(CompiledAhead, StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)
            .Select(file => Assembly.Load(Path.GetFileNameWithoutExtension(file))),
    ];

    /// <summary>Without those that the compiler made up.</summary>
    public static IReadOnlyList<Type> All { get; } =
        [.. Assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => !type.Name.StartsWith('<'))];

    /// <summary>The classes that can be created and are a <typeparamref name="T"/>.</summary>
    public static IEnumerable<Type> Implementing<T>() =>
        All.Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(T)));

    public static IEnumerable<(Type Type, T Mark)> MarkedWith<T>() where T : Attribute =>
        All.Where(type => type.IsDefined(typeof(T), inherit: false)).Select(type => (type, type.GetCustomAttribute<T>(inherit: false)!));
}
