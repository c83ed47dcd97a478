namespace Vantor.Entities;

/// <summary>The program's systems and components by the short names that frame tables use.</summary>
public static class EntityTypes
{
    static readonly ILookup<string, Type> _Components = GameTypes.Implementing<IEntityData>().ToLookup(type => type.Name);

    public static IReadOnlyList<Type> Systems { get; } = [.. GameTypes.Implementing<EntitySystem>()];

    /// <summary>The game's own systems, without those that tests, benches and the gallery bring along.</summary>
    public static IEnumerable<Type> Shipped =>
        Systems.Where(type => type.Assembly.GetName().Name?.Split('.')[^1] is not ("Tests" or "Gallery" or "Bench"));

    /// <summary>
    /// Adds each component once to a temporary entity, and copies it. The code that stores a component is compiled at its first use, and
    /// about a thousand such methods would hold up the first frames of a context.
    /// </summary>
    public static void WarmUpComponents()
    {
        using var world = new World("Warm-up");
        var prototype = world.CreatePrototype();
        foreach (var type in _Components.SelectMany(sameName => sameName).Where(type => type.IsValueType))
            world.Add(prototype, type);
        world.Instantiate(prototype);
    }

    /// <exception cref="ArgumentException">No component has this name, or several do.</exception>
    public static Type Component(string name) => _Components[name].ToList() switch
    {
        [var type] => type,
        [] => throw new ArgumentException($"there is no component '{name}'"),
        var types => throw new ArgumentException($"'{name}' is the name of several components: {string.Join(", ", types)}"),
    };
}
