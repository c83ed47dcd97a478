using System.Reflection;
using System.Reflection.Emit;
using Vantor.Entities;

namespace Zeph.Tests;

/// <summary>A system that asks for a component which no entity ever gets does nothing, and the game tells nobody.</summary>
public sealed class ComponentUseTests
{
    /// <summary>Those functions of a world and of a baker that give an entity a component. With all others it has it already, or not.</summary>
    static readonly string[] _Gifts = ["Add", "AddBuffer", "Create", "Mark", "SetSingleton"];

    readonly HashSet<Type> _Given = [];
    readonly Dictionary<Type, Type> _Askers = [];

    [Fact]
    public void What_a_system_asks_for_is_given_to_an_entity_somewhere()
    {
        foreach (var type in GameTypes.Assemblies.Except([GetType().Assembly]).SelectMany(assembly => assembly.GetTypes()))
        {
            NoteArguments(type.BaseType, type);
            foreach (var instruction in MethodCode.In(type))
            {
                if (instruction.Operand is MethodBase method)
                    Note(method, type);
                else if (instruction.Operand is Type named && instruction.Code == OpCodes.Ldtoken)
                    _Given.Add(named);
            }
        }

        Findings.AssertNone([.. _Askers.Where(asked => !_Given.Contains(asked.Key))
            .Select(asked => $"{asked.Value.Name} asks for {asked.Key.Name}, which no entity gets: let an Authoring or a system add it")]);
    }

    void Note(MethodBase method, Type user)
    {
        NoteArguments(method.DeclaringType, user);
        if (!method.IsGenericMethod)
            return;
        if (method.DeclaringType!.Namespace != typeof(World).Namespace || _Gifts.Contains(method.Name))
            _Given.UnionWith(method.GetGenericArguments());
        else if (IsSystem(user) && method.Name != nameof(Query.None))
            NoteAsked(method.GetGenericArguments(), user);
    }

    /// <summary>An authoring for some component gives it, a system for one asks for it.</summary>
    void NoteArguments(Type? generic, Type user)
    {
        if (generic is not { IsGenericType: true } || generic.Namespace == typeof(World).Namespace)
            return;
        if (IsSystem(generic))
            NoteAsked(generic.GetGenericArguments(), user);
        else
            _Given.UnionWith(generic.GetGenericArguments());
    }

    void NoteAsked(Type[] components, Type system)
    {
        foreach (var component in components.Where(each => !each.IsGenericParameter && each.IsAssignableTo(typeof(IEntityData))))
            _Askers.TryAdd(component, system);
    }

    /// <summary>With the classes that the compiler makes for its lambdas.</summary>
    static bool IsSystem(Type type) => type.IsAssignableTo(typeof(EntitySystem)) || (type.DeclaringType is { } outer && IsSystem(outer));
}
