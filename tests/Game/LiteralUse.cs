using System.Reflection;
using System.Reflection.Emit;

namespace Zeph.Tests;

/// <summary>Finds the literal texts that compiled code passes to certain methods.</summary>
static class LiteralUse
{
    /// <summary>The texts that certain methods are given, each with the class that passes it.</summary>
    public static IEnumerable<(Type User, string Text)> GivenTo(Func<MethodBase, bool> takes) =>
        (from type in GameTypes.Assemblies.Except([typeof(LiteralUse).Assembly]).SelectMany(assembly => assembly.GetTypes())
         from method in MethodCode.MethodsOf(type)
         from text in In(method, takes)
         select (TypeUse.Outermost(type), text)).Distinct();

    static IEnumerable<string> In(MethodBase method, Func<MethodBase, bool> takes)
    {
        List<string> ofStatement = [];
        foreach (var instruction in MethodCode.Of(method))
        {
            var called = instruction.Operand as MethodBase;
            if (instruction.Operand is string text)
            {
                ofStatement.Add(text);
            }
            else if (called is not null && takes(called))
            {
                foreach (string given in ofStatement)
                    yield return given;
                ofStatement.Clear();
            }
            else if (TakesText(called) || EndsStatement(instruction))
            {
                ofStatement.Clear();
            }
        }
    }

    /// <summary>Such a method turns the text into something else.</summary>
    static bool TakesText(MethodBase? method) =>
        method?.GetParameters().Any(parameter => parameter.ParameterType == typeof(string) || parameter.ParameterType == typeof(string[])) == true;

    static bool EndsStatement(Instruction instruction) =>
        instruction.Operand is MethodInfo { ReturnType: var type } ? type == typeof(void)
        : instruction.Code.FlowControl == FlowControl.Next && instruction.Code.StackBehaviourPush == StackBehaviour.Push0
            && instruction.Code != OpCodes.Stelem_Ref && instruction.Code != OpCodes.Initobj;
}
