/*
 * Searches the code of the game's assemblies for the places that switch to a screen, and reports
 * each state of a panel service that no such place names. Types are grouped by their outermost
 * class, ShownBy collects the states that a group names, and StatesGivenTo decides whether a
 * generic member really switches to its type argument. No game is booted.
 */
using System.Reflection;
using Zeph.UI;

namespace Zeph.Tests.Port;

/// <summary>A screen that nothing leads to passes all other checks, and no player ever sees it.</summary>
public sealed class WayToScreenTests
{
    [Fact]
    public void Something_in_the_game_leads_to_every_screen()
    {
        // The tests' own assembly is left out, since tests open screens directly and would make
        // every one they touch look reachable.
        var classes = GameTypes.Assemblies.Except([GetType().Assembly]).SelectMany(assembly => assembly.GetTypes()).ToLookup(TypeUse.Outermost);
        var shown = classes.SelectMany(ShownBy).ToHashSet();
        Findings.AssertNone([.. GameTypes.Implementing<UIPanelService>()
            .SelectMany(service => ((UIPanelService)Activator.CreateInstance(service)!).States).Select(state => state.GetType())
            .Where(state => !shown.Contains(state))
            .Select(state => $"Nothing leads to {state.Name}: let a button call SwitchToState<{state.Name}>")]);
    }

    /// <summary>The states that a class names when it switches, by a method or by a class that switches to its type argument.</summary>
    static IEnumerable<Type> ShownBy(IEnumerable<Type> parts)
    {
        var named = parts.SelectMany(MethodCode.In).Select(instruction => instruction.Operand).OfType<MemberInfo>().ToList();
        // A call without a type argument takes its state from elsewhere, so every type that the
        // group names counts as shown. A class that holds typeof(ShopUIState) in a list and
        // switches by entry is covered this way.
        bool choosesFromList = named.OfType<MethodInfo>().Any(method => IsSwitch(method) && !method.IsGenericMethod);
        return
        [
            .. named.Concat(parts.Select(part => part.BaseType).OfType<Type>()).SelectMany(StatesGivenTo),
            .. choosesFromList ? named.OfType<Type>() : [],
        ];
    }

    static IEnumerable<Type> StatesGivenTo(MemberInfo member)
    {
        // A state can be given to a generic method, to the constructor of a generic class or to a
        // generic base class. In each case the body of that member or class is what gets searched
        // for the switch.
        var (arguments, code) = member switch
        {
            MethodInfo { IsGenericMethod: true } method => (method.GetGenericArguments(), MethodCode.Of(method)),
            ConstructorInfo { DeclaringType: { IsGenericType: true } made } => (made.GetGenericArguments(), MethodCode.In(made)),
            Type { IsGenericType: true } parent => (parent.GetGenericArguments(), MethodCode.In(parent)),
            _ => ([], []),
        };
        // Naming a state is not enough: the generic code must itself call SwitchToState. Arguments
        // that are not states may come along, which does no harm, as only states are looked up in
        // the result.
        return Array.Exists(arguments, argument => argument.IsAssignableTo(typeof(UIState)))
            && code.Any(instruction => instruction.Operand is MethodInfo called && IsSwitch(called)) ? arguments : [];
    }

    static bool IsSwitch(MethodInfo method) => method is { Name: nameof(UIPanelService.SwitchToState) };
}
