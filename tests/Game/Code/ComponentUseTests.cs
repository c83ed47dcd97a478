using System.Reflection;
using System.Reflection.Emit;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Air;
using Zeph.Detection;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Tests.Code;

/// <summary>
/// A system that asks for a component which no entity ever gets does nothing, and the game does not report it. The same holds for a
/// component that entities get and nothing asks for.
/// </summary>
public sealed class ComponentUseTests
{
    /// <summary>
    /// The functions of a world and of a baker that give an entity a component. With all others the entity either has it already or does
    /// not.
    /// </summary>
    static readonly string[] _Gifts = ["Add", "AddBuffer", "Create", "Mark", "SetSingleton"];

    /// <summary>The functions that change what an entity has, and reveal nothing about it.</summary>
    static readonly string[] _Changes = [.. _Gifts, "Append", "Disable", "Enable", "Remove", "Set"];

    static readonly (string Reason, Type[] Components)[] _NeverRead =
    [
        ("what it tells is done as it is given", [typeof(HideSocketGroupTag), typeof(HideWeaponViewTag)]),
        ("who needs to know asks the squadron's leader", [typeof(ControlSquadronTag), typeof(ControlSquadronParticipantTag)]),
        ("it names a kind that nothing looks for",
        [
            typeof(CenterOfMass), typeof(MarkStatusEffectData), typeof(ProjectileViewData), typeof(SatelliteGroupTag), typeof(ShootPivotData),
        ]),
        ("no sight is compared with the one before", [typeof(PreviousVisibleTarget)]),
    ];

    readonly HashSet<Type> _Given = [], _Read = [];
    readonly Dictionary<Type, Type> _Askers = [], _Givers = [];

    public ComponentUseTests()
    {
        var types = GameTypes.Assemblies.Except([GetType().Assembly]).SelectMany(assembly => assembly.GetTypes());
        foreach (var type in types.Where(type => !type.IsDefined(typeof(UnusedByGameAttribute))))
        {
            NoteArguments(type.BaseType, type);
            foreach (var instruction in MethodCode.In(type))
            {
                if (instruction.Operand is MethodBase method)
                    Note(method, type);
                else if (instruction.Operand is Type named && instruction.Code == OpCodes.Ldtoken)
                {
                    _Given.Add(named);
                    _Read.Add(named);
                }
            }
        }
    }

    [Fact]
    public void Every_component_that_a_system_asks_for_is_given_to_an_entity_somewhere() =>
        Findings.AssertNone([.. _Askers.Where(asked => !_Given.Contains(asked.Key))
            .Select(asked => $"{asked.Value.Name} asks for {asked.Key.Name}, which no entity gets: let an Authoring or a system add it")]);

    [Fact]
    public void Every_component_that_an_entity_gets_is_asked_for_somewhere()
    {
        var known = _NeverRead.SelectMany(group => group.Components).ToHashSet();
        Findings.AssertNone([.. _Givers.Where(given => !_Read.Contains(given.Key) && !known.Contains(given.Key))
            .Select(given => $"{given.Value.Name} gives entities {given.Key.Name}, which nothing asks for: let a system or a view act on it, "
                + "or delete it.")
            .Concat(known.Where(component => _Read.Contains(component) || !_Givers.ContainsKey(component))
                .Select(component => $"{component.Name} is asked for now, or given no more: take it off the list above."))]);
    }

    void Note(MethodBase method, Type user)
    {
        NoteArguments(method.DeclaringType, user);
        if (!method.IsGenericMethod)
            return;
        var components = method.GetGenericArguments();
        bool isOfWorld = method.DeclaringType!.Namespace == typeof(World).Namespace;
        if (!isOfWorld)
            _Given.UnionWith(components);
        else if (_Gifts.Contains(method.Name))
            NoteGiven(components, user);
        else if (IsSystem(user) && method.Name != nameof(Query.None))
            NoteEach(components, user, _Askers);
        if (!isOfWorld || !_Changes.Contains(method.Name))
            _Read.UnionWith(components);
    }

    /// <summary>An authoring for a component adds it, a system for a component asks for it.</summary>
    void NoteArguments(Type? generic, Type user)
    {
        if (generic is not { IsGenericType: true } || generic.Namespace == typeof(World).Namespace)
            return;
        var components = generic.GetGenericArguments();
        if (IsSystem(generic))
            NoteEach(components, user, _Askers);
        else
            NoteGiven(components, user);
        if (!generic.IsAssignableTo(typeof(Authoring)))
            _Read.UnionWith(components);
    }

    void NoteGiven(Type[] components, Type giver)
    {
        _Given.UnionWith(components);
        NoteEach(components, giver, _Givers);
    }

    static void NoteEach(Type[] components, Type user, Dictionary<Type, Type> users)
    {
        foreach (var component in components.Where(each => !each.IsGenericParameter && each.IsAssignableTo(typeof(IEntityData))))
            users.TryAdd(component, user);
    }

    /// <summary>Includes the classes that the compiler makes for its lambdas.</summary>
    static bool IsSystem(Type type) => type.IsAssignableTo(typeof(EntitySystem)) || (type.DeclaringType is { } outer && IsSystem(outer));
}
