using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Zeph.Tests.Code;

/// <summary>Does for functions what <see cref="UnusedTypeTests"/> does for types. Properties cannot be marked and count as used.</summary>
public sealed class UnusedFunctionTests
{
    [Fact]
    public void Functions_that_the_game_does_not_call_are_marked_and_no_others()
    {
        HashSet<MethodBase> methods =
        [
            .. from assembly in GameTypes.Assemblies
               where !assembly.GetName().Name!.EndsWith(".Tests", StringComparison.Ordinal)
               from type in assembly.GetTypes()
               where !IsMarked(TypeUse.Outermost(type)) && !IsDeclarationOfExtensions(type)
               from method in MethodCode.MethodsOf(type)
               select method,
        ];
        var callers = CallersOf(methods);
        Findings.AssertNone([.. methods.Select(method => FaultOf(method, callers.GetValueOrDefault(method))).OfType<string>()
            .Order(StringComparer.Ordinal)]);
    }

    static string? FaultOf(MethodBase method, MethodBase? caller) => (IsMarked(method), NeedsMark(method), caller) switch
    {
        (true, false, _) => $"{NameOf(method)} is marked [UnusedByGame], but private functions, overrides and implementations need no mark: "
            + "take it off.",
        (true, true, not null) => $"{NameOf(method)} is marked [UnusedByGame], but {NameOf(caller)} calls it: take off the mark.",
        (false, true, null) => $"{NameOf(method)} is called by nothing in the game, at most by tests. Use it or delete it. "
            + "If it shall stay as it is, mark it [UnusedByGame].",
        _ => null,
    };

    /// <summary>Maps every function that the game reaches to one that calls it; those where the game begins map to themselves.</summary>
    static Dictionary<MethodBase, MethodBase> CallersOf(HashSet<MethodBase> methods)
    {
        var callers = methods.Where(IsFound).ToDictionary(method => method);
        Queue<MethodBase> open = new(callers.Keys);
        while (open.TryDequeue(out var caller))
        {
            foreach (var called in CalledBy(caller))
            {
                if (methods.Contains(called) && callers.TryAdd(called, caller))
                    open.Enqueue(called);
            }
        }

        return callers;
    }

    /// <summary>Whether the function is called although no code names it.</summary>
    static bool IsFound(MethodBase method) =>
        (!IsCalledByName(method) && !IsMadeByCompiler(method))
        || method == method.Module.Assembly.EntryPoint
        || UnusedTypeTests.IsFoundByMark(method);

    static IEnumerable<MethodBase> CalledBy(MethodBase caller)
    {
        var code = MethodCode.Of(caller).ToList();
        var named = code.Select(instruction => instruction.Operand).ToHashSet();

        // Such as typeof(EntityMap).GetMethod("Remap").
        var foundByReflection = code.Where(instruction => instruction.Code == OpCodes.Ldtoken)
            .Select(instruction => instruction.Operand).OfType<Type>()
            .SelectMany(MethodCode.MethodsOf).Where(method => named.Contains(method.Name));

        // The compiler moves the code of iterators and async functions to types of their own.
        var moved = caller.GetCustomAttribute<StateMachineAttribute>() is { } mark ? MethodCode.MethodsOf(mark.StateMachineType) : [];

        return named.OfType<MethodBase>().Concat(foundByReflection).Concat(moved).Select(AsWritten);
    }

    /// <summary>The function as it is declared, without type arguments.</summary>
    static MethodBase AsWritten(MethodBase method) => method.IsGenericMethod || method.DeclaringType!.IsGenericType
        ? method.Module.ResolveMethod(method.MetadataToken)!
        : method;

    /// <summary>A function that overrides or implements another one is called by that one's name.</summary>
    static bool IsCalledByName(MethodBase method) => method is MethodInfo { IsVirtual: false, IsSpecialName: false };

    /// <summary>Private functions are close to their callers, whose marks tell enough.</summary>
    static bool NeedsMark(MethodBase method) => IsCalledByName(method) && !method.IsPrivate && !IsMadeByCompiler(method);

    static bool IsMadeByCompiler(MethodBase method) =>
        method.Name.Contains('<') || method.DeclaringType!.FullName!.Contains('<') || method.IsDefined(typeof(CompilerGeneratedAttribute));

    /// <summary>The compiler repeats the functions of an extension block in a nested type, without their code.</summary>
    static bool IsDeclarationOfExtensions(Type type) => type is { IsNested: true, IsSpecialName: true };

    static bool IsMarked(MemberInfo member) => member.IsDefined(typeof(UnusedByGameAttribute), inherit: false);

    static string NameOf(MethodBase method)
    {
        var parameters = method.GetParameters().Select(parameter => parameter.ParameterType.Name);
        return $"{method.DeclaringType!.FullName}.{method.Name}({string.Join(", ", parameters)})";
    }
}
