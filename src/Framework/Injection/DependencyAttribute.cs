namespace VantorDI;

/// <summary>Marks a non-public instance field that the container fills, from the registration with the given name, if any.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DependencyAttribute(string? name = null) : Attribute
{
    public string? Name { get; } = name;
}
