using System.Reflection;

namespace Vantor;

/// <summary>
/// All types of the program's own assemblies. This is how one new file can add a template, a system or a kind of content.
/// </summary>
public static class GameTypes
{
    const string AssemblyPrefix = "Zeph.";

    /// <summary>The ending of the file with the machine code of all assemblies, which is not itself an assembly.</summary>
    const string CompiledAhead = ".r2r.dll";

    /// <summary>The program's own assemblies, ordered by name. They are loaded here if nothing has used them yet.</summary>
    public static IReadOnlyList<Assembly> Assemblies { get; } =
    [
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(file => Path.GetFileName(file).StartsWith(AssemblyPrefix, StringComparison.Ordinal))
            .Where(file => file.EndsWith(".dll", StringComparison.Ordinal) && !file.EndsWith(CompiledAhead, StringComparison.Ordinal))
            .Order(StringComparer.Ordinal)
            .Select(file => Assembly.Load(Path.GetFileNameWithoutExtension(file))),
    ];

    /// <summary>Excludes types that the compiler generated.</summary>
    public static IReadOnlyList<Type> All { get; } =
        [.. Assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => !type.Name.StartsWith('<'))];

    /// <summary>The classes that can be created and derive from or implement <typeparamref name="T"/>.</summary>
    public static IEnumerable<Type> Implementing<T>() =>
        All.Where(type => type is { IsAbstract: false, ContainsGenericParameters: false } && type.IsAssignableTo(typeof(T)));

    public static IEnumerable<(Type Type, T Mark)> MarkedWith<T>() where T : Attribute =>
        All.Where(type => type.IsDefined(typeof(T), inherit: false)).Select(type => (type, type.GetCustomAttribute<T>(inherit: false)!));
}
