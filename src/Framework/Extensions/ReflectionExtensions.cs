using System.Reflection;

namespace Quill.Extensions;

/// <summary>Finds types and their marked fields. For start-up and caches, not for every frame.</summary>
public static class ReflectionExtensions
{
    static readonly Lazy<Dictionary<string, Type>> _TypesNamesCache =
        new(() => GameTypes.All.DistinctBy(type => type.FullName).ToDictionary(type => type.FullName!));

    /// <summary>One of the game's own types by its full name, or null.</summary>
    [UnusedByGame]
    public static Type? GetTypeByName(string fullName) => _TypesNamesCache.Value.GetValueOrDefault(fullName);

    /// <summary>
    /// The first concrete class of the module, by name, that derives from <paramref name="baseType"/> and has no such subclass.
    /// </summary>
    [UnusedByGame]
    public static Type? GetTheMostDerivedType(this Module module, Type baseType)
    {
        var candidates = module.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(baseType)).ToList();
        return candidates
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .FirstOrDefault(type => !candidates.Exists(other => other.BaseType == type));
    }

    /// <summary>The public fields with the attribute, in order of declaration, base classes last.</summary>
    public static (FieldInfo Field, TMark Mark)[] MarkedFields<TMark>(this Type type) where TMark : Attribute =>
    [
        .. from field in type.GetFields(BindingFlags.Instance | BindingFlags.Public)
           let mark = field.GetCustomAttribute<TMark>()
           where mark is not null
           orderby Depth(field.DeclaringType) descending, field.MetadataToken
           select (field, mark),
    ];

    /// <summary>The name as it is written in code, such as "Stat&lt;Single&gt;".</summary>
    public static string ReadableName(this Type type) => type.IsGenericType
        ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GenericTypeArguments.Select(ReadableName))}>"
        : type.Name;

    static int Depth(Type? type) => type is null ? 0 : 1 + Depth(type.BaseType);
}
