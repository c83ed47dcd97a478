using System.Collections.Concurrent;
using System.Reflection;

namespace Vantor;

/// <summary>Lower numbers come first in every hook; the default is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ExecutionOrderAttribute(int order) : Attribute
{
    public int Order => order;
}

/// <summary>The methods by which a <see cref="Component"/> is notified, named without their "On".</summary>
[Flags]
enum Hook
{
    Gather = 1 << 0,
    Created = 1 << 1,
    Enabled = 1 << 2,
    FirstFrame = 1 << 3,
    FixedStep = 1 << 4,
    Frame = 1 << 5,
    LateFrame = 1 << 6,
    Disabled = 1 << 7,
    Destroyed = 1 << 8,
    Pause = 1 << 9,
    Focus = 1 << 10,
    Quit = 1 << 11,
}

/// <summary>What reflection finds out, once, about a class of components.</summary>
sealed class ComponentClass
{
    static readonly ConcurrentDictionary<Type, ComponentClass> _Known = new();

    readonly Hook _Overridden;

    ComponentClass(Type type)
    {
        Order = type.GetCustomAttribute<ExecutionOrderAttribute>()?.Order ?? 0;
        foreach (var hook in (Hook[])[Hook.FirstFrame, Hook.FixedStep, Hook.Frame, Hook.LateFrame])
        {
            if (type.GetMethod($"On{hook}", BindingFlags.Instance | BindingFlags.NonPublic, [])?.DeclaringType != typeof(Component))
                _Overridden |= hook;
        }
    }

    public int Order { get; }

    public static ComponentClass Of(Type type) => _Known.GetOrAdd(type, static type => new ComponentClass(type));

    /// <summary>Only known for the hooks that a frame calls.</summary>
    public bool Overrides(Hook hook) => (_Overridden & hook) != 0;

    /// <summary>Sorts by execution order; components with equal order keep theirs.</summary>
    public static void Sort(List<Component> components)
    {
        for (int i = 1; i < components.Count; i++)
        {
            var moving = components[i];
            int place = i;
            for (; place > 0 && components[place - 1].Class.Order > moving.Class.Order; place--)
                components[place] = components[place - 1];
            if (place < i)
                components[place] = moving;
        }
    }
}
