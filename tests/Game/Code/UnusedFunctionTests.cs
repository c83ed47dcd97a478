using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zeph.Tests.Code;

/// <summary>Does for functions what <see cref="UnusedTypeTests"/> does for types. Properties cannot be marked and count as used.</summary>
public sealed class UnusedFunctionTests
{
    [Fact]
    public void Functions_that_the_game_does_not_call_are_marked_and_no_others()
    {
        List<MethodBase> methods =
        [
            .. from assembly in GameTypes.Assemblies
               where !assembly.GetName().Name!.EndsWith(".Tests", StringComparison.Ordinal)
               from type in assembly.GetTypes()
               where !IsMarked(TypeUse.Outermost(type)) && !IsDeclarationOfExtensions(type)
               from method in MethodCode.MethodsOf(type)
               select method,
        ];
        var callers = methods.SelectMany(CalledBy).ToLookup(call => call.Called, call => call.Caller);
        var unused = FindUnused(methods, callers);

        Findings.AssertNone([.. unused.Where(method => NeedsMark(method) && !IsMarked(method))
            .Select(method => $"{NameOf(method)} is called by nothing in the game, at most by tests. Use it or delete it. "
                + "If it shall stay as it is, mark it [UnusedByGame].")
            .Concat(methods.Where(method => IsMarked(method) && !(unused.Contains(method) && NeedsMark(method)))
                .Select(method => $"{NameOf(method)} is marked [UnusedByGame], but "
                    + (callers[method].FirstOrDefault(caller => !unused.Contains(caller)) is { } caller
                        ? $"{NameOf(caller)} calls it: take off the mark."
                        : "private functions, overrides and implementations need no mark: take it off.")))
            .Order(StringComparer.Ordinal)]);
    }

    /// <summary>A function that only unused ones call is unused too, also if they do so through private functions and lambdas.</summary>
    static HashSet<MethodBase> FindUnused(List<MethodBase> methods, ILookup<MethodBase, MethodBase> callers)
    {
        HashSet<MethodBase> unused = [];
        int known;
        do
        {
            known = unused.Count;
            unused.UnionWith(methods.Where(method =>
                IsCalledByName(method) && callers[method].All(unused.Contains) && (NeedsMark(method) || callers[method].Any())));
        }
        while (unused.Count > known);
        return unused;
    }

    static IEnumerable<(MethodBase Called, MethodBase Caller)> CalledBy(MethodBase caller)
    {
        var named = MethodCode.Of(caller).Select(instruction => instruction.Operand).ToHashSet();
        var foundByReflection = named.OfType<Type>().SelectMany(MethodCode.MethodsOf).Where(method => named.Contains(method.Name));
        return named.OfType<MethodBase>().Concat(foundByReflection)
            .Select(AsWritten).Where(called => called != caller).Select(called => (called, caller));
    }

    /// <summary>The function as it is declared, without type arguments.</summary>
    static MethodBase AsWritten(MethodBase method) => method.IsGenericMethod || method.DeclaringType!.IsGenericType
        ? method.Module.ResolveMethod(method.MetadataToken)!
        : method;

    /// <summary>A function that overrides or implements another one is called by that one's name.</summary>
    static bool IsCalledByName(MethodBase method) => method is MethodInfo { IsVirtual: false, IsSpecialName: false };

    /// <summary>Private functions are close to their callers, whose marks tell enough.</summary>
    static bool NeedsMark(MethodBase method) =>
        IsCalledByName(method) && !method.IsPrivate
        && !method.Name.Contains('<') && !method.DeclaringType!.FullName!.Contains('<')
        && !method.IsDefined(typeof(CompilerGeneratedAttribute));

    /// <summary>The compiler repeats the functions of an extension block in a nested type, without their code.</summary>
    static bool IsDeclarationOfExtensions(Type type) => type is { IsNested: true, IsSpecialName: true };

    static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(UnusedByGameAttribute), inherit: false);

    static string NameOf(MethodBase method)
    {
        var parameters = method.GetParameters().Select(parameter => parameter.ParameterType.Name);
        return $"{method.DeclaringType!.FullName}.{method.Name}({string.Join(", ", parameters)})";
    }
}
