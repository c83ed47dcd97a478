using System.Reflection;
using System.Text.RegularExpressions;
using Quill.Messaging;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using Vantor.Behaviour;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Profile.Challenges.Handlers;

namespace Zeph.Tests.Code;

/// <summary>
/// A type that only tests use looks as alive as the rest, and would be copied and fixed for nothing. So it must be marked, and no other
/// type may be.
/// </summary>
public sealed class UnusedTypeTests
{
    const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The game creates every class that is one of these.</summary>
    static readonly Type[] _FoundByClass =
        [typeof(MessageHandlerWrapper), typeof(ISharedLogicModule), typeof(IDefinitionsSource), typeof(DefinitionRules)];

    /// <summary>The game finds every class that has one of these attributes, directly or on a method.</summary>
    static readonly Type[] _FoundByMark =
        [typeof(AbilityKindAttribute), typeof(ChallengeHandlerAttribute), typeof(TemplateAttribute), typeof(TemplateFamilyAttribute)];

    static readonly HashSet<string> _WordsOfContent =
    [
        // Trees write it as "not".
        nameof(Inverter),
        .. new[] { "*.txt", "*.json" }
            .SelectMany(files => Directory.EnumerateFiles(ContentFiles.Shipped.Root, files, SearchOption.AllDirectories))
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), @"\w+")).Select(word => word.Value),
    ];

    [Fact]
    public void Types_that_the_game_does_not_use_are_marked_and_no_others()
    {
        var types = GameTypes.Assemblies.Where(assembly => !assembly.GetName().Name!.EndsWith(".Tests", StringComparison.Ordinal))
            .SelectMany(assembly => assembly.GetTypes()).ToLookup(Outermost);
        var users = UsersOf(types);
        Findings.AssertNone([.. types.Select(parts => FaultOf(parts, users.GetValueOrDefault(parts.Key))).OfType<string>()
            .Order(StringComparer.Ordinal)]);
    }

    /// <summary>These folders do not count in the versions of rules and battle.</summary>
    [Fact]
    public void A_folder_for_unused_types_has_no_others()
    {
        var folders = Directory.EnumerateDirectories(Path.Combine(ContentFiles.Shipped.Root, "../src"), "Unused", SearchOption.AllDirectories);
        Findings.AssertNone([.. folders.SelectMany(folder => Directory.EnumerateFiles(folder, "*.cs", SearchOption.AllDirectories))
            .Where(file => CountLines(file, @"\[UnusedByGame\b") < CountLines(file, "(?!using |namespace )[a-z]"))
            .Select(file => $"{file} has a type that is not marked [UnusedByGame] and belongs into another folder.")]);

        static int CountLines(string file, string beginning) => Regex.Count(File.ReadAllText(file), $"(?m)^{beginning}");
    }

    static string? FaultOf(IGrouping<Type, Type> parts, Type? user)
    {
        var type = parts.Key;
        return (type.IsDefined(typeof(UnusedByGameAttribute)), user) switch
        {
            (true, null) => null,
            (true, _) => $"{type.FullName} is marked [UnusedByGame], but "
                + (user == type ? "content/ names it or the game finds it by its kind" : $"{user.FullName} uses it")
                + ": take off the mark.",
            (false, null) when !parts.Any(HasConstants) && !IsMadeByCompiler(type) && type != typeof(UnusedByGameAttribute) =>
                $"{type.FullName} is used by nothing in the game, at most by tests. Use it or delete it. "
                + "If it shall stay as it is, mark it [UnusedByGame] and move it to the Unused folder of its project.",
            _ => null,
        };
    }

    /// <summary>Maps every type that the game reaches to one that uses it; the types where the game begins map to themselves.</summary>
    static Dictionary<Type, Type> UsersOf(ILookup<Type, Type> types)
    {
        var users = types.Where(parts => parts.Any(IsFound)).ToDictionary(parts => parts.Key, parts => parts.Key);
        Queue<Type> open = new(users.Keys);
        while (open.TryDequeue(out var user))
        {
            foreach (var used in types[user].SelectMany(TypeUse.Of).Select(Outermost))
            {
                if (types.Contains(used) && users.TryAdd(used, user))
                    open.Enqueue(used);
            }
        }

        return users;
    }

    /// <summary>Whether the game finds the type although no code names it.</summary>
    static bool IsFound(Type type) =>
        type == type.Assembly.EntryPoint?.DeclaringType
        || (!type.IsAbstract && _FoundByClass.Any(type.IsAssignableTo))
        || type.GetMethods(Static).Append<MemberInfo>(type).Any(IsFoundByMark)
        || (NameInContent(type) is { } name && _WordsOfContent.Contains(name));

    internal static bool IsFoundByMark(MemberInfo member) => _FoundByMark.Any(mark => member.IsDefined(mark, inherit: false));

    /// <summary>Null for a type that content cannot name.</summary>
    static string? NameInContent(Type type)
    {
        if (type.IsAssignableTo(typeof(EntitySystem)) || type.IsAssignableTo(typeof(Node)))
            return type.Name;
        return type.GetCustomAttribute<ContentKindAttribute>(inherit: false) is { } kind ? kind.Name ?? type.Name : null;
    }

    /// <summary>Constants leave no trace where they are used, so nobody can tell whether they are.</summary>
    static bool HasConstants(Type type) => type.GetFields(Static).Any(field => field is { IsLiteral: true, IsPrivate: false });

    static bool IsMadeByCompiler(Type type) => type.Name.StartsWith('<') || type.Namespace is "MessagePack";

    static Type Outermost(Type type) => type switch
    {
        { DeclaringType: { } outer } => Outermost(outer),
        { IsGenericType: true } => type.GetGenericTypeDefinition(),
        _ => type,
    };
}
