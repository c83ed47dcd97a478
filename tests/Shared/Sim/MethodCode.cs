/*
 * Decodes the IL of methods into opcodes with the members and strings they name, so that tests can
 * inspect what code refers to. In gathers the methods a type declares and passes each to Of, which
 * walks the bytes lazily and looks opcodes up in a table built by reflection.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Zeph.Tests;

/// <param name="Operand">A member or a text that the instruction names.</param>
public readonly record struct Instruction(OpCode Code, object? Operand);

/// <summary>Reads the instructions of a compiled method.</summary>
public static class MethodCode
{
    /// <summary>
    /// Inherited members are left out, while constructors and property accessors are included.
    /// </summary>
    const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Keyed by the signed value: ceq, encoded as FE 01, is found under -511.
    /// </summary>
    static readonly Dictionary<short, OpCode> _Codes = typeof(OpCodes).GetFields()
        .Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    /// <summary>Leaves out the methods of nested types, which the compiler creates for lambdas.</summary>
    public static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMembers(Own).OfType<MethodBase>();

    public static IEnumerable<Instruction> In(Type type) => MethodsOf(type).SelectMany(Of);

    /// <summary>Empty for a method without a body.</summary>
    public static IEnumerable<Instruction> Of(MethodBase method)
    {
        const byte FirstOfTwo = 0xFE;
        byte[] bytes = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        // Asking a constructor for generic arguments throws, hence the check.
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (int at = 0; at < bytes.Length;)
        {
            short value = bytes[at++];
            // The prefix announces a second byte, and the cast makes the pair negative, as in the
            // table.
            if (value == FirstOfTwo)
                value = (short)(FirstOfTwo << 8 | bytes[at++]);
            var code = _Codes[value];
            // The position is now at the operand. Tokens resolve only with the generic arguments
            // of their context; numbers, branches and variables are reported as null.
            yield return new Instruction(code, code.OperandType switch
            {
                OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType =>
                    method.Module.ResolveMember(BitConverter.ToInt32(bytes, at), typeArguments, methodArguments),
                OperandType.InlineString => method.Module.ResolveString(BitConverter.ToInt32(bytes, at)),
                _ => null,
            });
            // A wrong size would make every later byte be misread. A switch holds a count and one
            // offset for each target, so three targets take 16 bytes.
            at += code.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(bytes, at),
                _ => 4,
            };
        }
    }
}
