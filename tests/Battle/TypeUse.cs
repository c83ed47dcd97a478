using System.Reflection;
using System.Reflection.Emit;

namespace Zeph.Tests;

/// <summary>Reads from a compiled type which others it uses. Constants leave no trace there.</summary>
static class TypeUse
{
    const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    static readonly Dictionary<short, OperandType> _Operands = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value, code => code.OperandType);

    /// <summary>In its head, its members and their code, in no order and some of them often.</summary>
    public static IEnumerable<Type> Of(Type type) =>
        new[] { type.BaseType }.Concat(type.GetInterfaces()).Concat(type.GetMembers(Own).SelectMany(InMember)).SelectMany(PartsOf);

    static IEnumerable<Type?> InMember(MemberInfo member) =>
        member is MethodBase method && method.GetMethodBody() is { } body
            ? [.. InHead(method), .. body.LocalVariables.Select(local => local.LocalType), .. CalledBy(method, body).SelectMany(InHead)]
            : InHead(member);

    static IEnumerable<Type?> InHead(MemberInfo member) => member switch
    {
        Type type => [type],
        FieldInfo field => [field.DeclaringType, field.FieldType],
        MethodInfo method => [method.DeclaringType, method.ReturnType, .. method.GetGenericArguments(), .. ParametersOf(method)],
        MethodBase constructor => [constructor.DeclaringType, .. ParametersOf(constructor)],
        _ => [],
    };

    static IEnumerable<Type> ParametersOf(MethodBase method) => method.GetParameters().Select(parameter => parameter.ParameterType);

    /// <summary>A list of ships counts as a list and as ships.</summary>
    static IEnumerable<Type> PartsOf(Type? type) => type switch
    {
        null or { IsGenericParameter: true } => [],
        { HasElementType: true } => PartsOf(type.GetElementType()),
        _ => type.GetGenericArguments().SelectMany(PartsOf).Prepend(type),
    };

    /// <summary>The types, fields and methods that the instructions name.</summary>
    static IEnumerable<MemberInfo> CalledBy(MethodBase method, MethodBody body)
    {
        const byte FirstOfTwo = 0xFE;
        byte[] code = body.GetILAsByteArray()!;
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (int at = 0; at < code.Length;)
        {
            short instruction = code[at++];
            if (instruction == FirstOfTwo)
                instruction = (short)(FirstOfTwo << 8 | code[at++]);
            var operand = _Operands[instruction];
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType)
                yield return method.Module.ResolveMember(BitConverter.ToInt32(code, at), typeArguments, methodArguments)!;
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
