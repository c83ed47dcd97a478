using System.Reflection;
using System.Reflection.Emit;
using System.Text.RegularExpressions;
using Quill.Localization;
using TamberLib;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Tests.Languages;

/// <summary>What the game says, against the English texts. A text that is missing would fail every test that opens its screen.</summary>
[Trait("Checks", "keys")]
public sealed partial class TextKeyTests
{
    /// <summary>Whose methods take keys.</summary>
    static readonly Type?[] _Speakers =
        [typeof(Wording), typeof(LocalizeText), typeof(LocalizedString), typeof(ILocalization), typeof(LocalizationService)];

    [Fact]
    public void Every_key_that_stands_in_code_has_a_text()
    {
        using var app = new App();
        var texts = LocalizationService.Of(app);
        var keys =
            from type in GameTypes.Assemblies.Except([GetType().Assembly]).SelectMany(assembly => assembly.GetTypes())
            from method in MethodCode.MethodsOf(type)
            from key in KeysIn(method)
            select (User: TypeUse.Outermost(type), Key: key);

        Findings.AssertNone([.. keys.Distinct().Where(each => !texts.Has(each.Key))
            .Select(each => $"{each.User.Name} says '{each.Key}', which no file of content/Texts/en_US has")]);
    }

    /// <summary>With the titles, and the keys that are made up of parts.</summary>
    [Fact]
    public void Every_screen_of_the_port_finds_its_texts()
    {
        using var game = new BootedGame();
        var screens = game.Get<UIPanelService>();
        foreach (var state in screens.States)
        {
            screens.SwitchToState(state.GetType(), needSaveHistory: false, removeHistoryCycles: false);
            game.App.Step(2);
        }

        Findings.AssertNone([.. game.Log.Errors]);
    }

    /// <summary>The literals of each statement that end in the hands of a speaker.</summary>
    static IEnumerable<string> KeysIn(MethodBase method)
    {
        List<string> ofStatement = [];
        foreach (var instruction in MethodCode.Of(method))
        {
            var called = instruction.Operand as MethodBase;
            if (instruction.Operand is string text && Key().IsMatch(text))
            {
                ofStatement.Add(text);
            }
            else if (_Speakers.Contains(called?.DeclaringType) && called!.Name != nameof(ILocalization.Has))
            {
                foreach (string key in ofStatement)
                    yield return key;
                ofStatement.Clear();
            }
            else if (TakesText(called) || EndsStatement(instruction))
            {
                ofStatement.Clear();
            }
        }
    }

    /// <summary>And makes something else of it.</summary>
    static bool TakesText(MethodBase? method) =>
        method?.GetParameters().Any(parameter => parameter.ParameterType == typeof(string) || parameter.ParameterType == typeof(string[])) == true;

    static bool EndsStatement(Instruction instruction) =>
        instruction.Operand is MethodInfo { ReturnType: var type } ? type == typeof(void)
        : instruction.Code.FlowControl == FlowControl.Next && instruction.Code.StackBehaviourPush == StackBehaviour.Push0
            && instruction.Code != OpCodes.Stelem_Ref && instruction.Code != OpCodes.Initobj;

    [GeneratedRegex(@"^[A-Z]\w*(/\w+)+$")]
    private static partial Regex Key();
}
