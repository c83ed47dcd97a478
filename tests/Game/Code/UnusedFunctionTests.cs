using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zeph.Tests.Code;

/// <summary>
/// Does for the functions of used types what <see cref="UnusedTypeTests"/> does for types. The platform layer and static classes are
/// toolboxes that need not be used in full.
/// </summary>
public sealed class UnusedFunctionTests
{
    static readonly string[] _Toolboxes = ["Zeph.Base", "Zeph.Framework", "Zeph.Vantor"];

    [Fact]
    public void Functions_that_the_game_does_not_call_are_marked_and_no_others()
    {
        List<MethodBase> methods =
        [
            .. from assembly in GameTypes.Assemblies
               where !assembly.GetName().Name!.EndsWith(".Tests", StringComparison.Ordinal)
               from type in assembly.GetTypes()
               where !IsMarked(TypeUse.Outermost(type))
               from method in MethodCode.MethodsOf(type)
               select method,
        ];
        var callers = methods.SelectMany(CalledBy).ToLookup(call => call.Called, call => call.Caller);
        var unused = FindUnused(methods, callers);

        Findings.AssertNone([.. unused.Where(method => !IsMarked(method))
            .Select(method => $"{NameOf(method)} is called by nothing in the game, at most by tests. Use it or delete it. "
                + "If it shall stay as it is, mark it [UnusedByGame].")
            .Concat(methods.Where(method => IsMarked(method) && !unused.Contains(method))
                .Select(method => $"{NameOf(method)} is marked [UnusedByGame], but "
                    + (callers[method].FirstOrDefault(caller => !unused.Contains(caller)) is { } caller
                        ? $"{NameOf(caller)} calls it: take off the mark."
                        : "only public functions of services and their like need that: take off the mark.")))
            .Order(StringComparer.Ordinal)]);
    }

    /// <summary>A function that only unused ones call is unused too.</summary>
    static HashSet<MethodBase> FindUnused(List<MethodBase> methods, ILookup<MethodBase, MethodBase> callers)
    {
        HashSet<MethodBase> unused = [];
        int known;
        do
        {
            known = unused.Count;
            unused.UnionWith(methods.Where(method => CanBeUnused(method) && callers[method].All(unused.Contains)));
        }
        while (unused.Count > known);
        return unused;
    }

    static IEnumerable<(MethodBase Called, MethodBase Caller)> CalledBy(MethodBase caller) =>
        MethodCode.Of(caller).Select(instruction => instruction.Operand).OfType<MethodBase>()
            .Select(AsWritten).Where(called => called != caller).Select(called => (called, caller));

    /// <summary>The function as it is declared, without type arguments.</summary>
    static MethodBase AsWritten(MethodBase method) => method.IsGenericMethod || method.DeclaringType!.IsGenericType
        ? method.Module.ResolveMethod(method.MetadataToken)!
        : method;

    /// <summary>A function that overrides or implements another one is called by that one's name.</summary>
    static bool CanBeUnused(MethodBase method) =>
        method is MethodInfo { IsVirtual: false, IsPrivate: false, IsSpecialName: false, DeclaringType: { } type }
        && type is not { IsAbstract: true, IsSealed: true }
        && !_Toolboxes.Contains(type.Assembly.GetName().Name)
        && !method.Name.Contains('<') && !type.FullName!.Contains('<')
        && !method.IsDefined(typeof(CompilerGeneratedAttribute));

    static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(UnusedByGameAttribute), inherit: false);

    static string NameOf(MethodBase method) => $"{method.DeclaringType!.FullName}.{method.Name}";
}
