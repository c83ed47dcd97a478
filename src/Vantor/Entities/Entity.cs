namespace Vantor.Entities;

/// <summary>A handle to a thing in a <see cref="World"/>; the version distinguishes it from later things with the same number.</summary>
public readonly record struct Entity(int Index, int Version)
{
    /// <summary>No entity; the same as <c>default</c>.</summary>
    public static Entity Null => default;

    public bool IsNull => Version == 0;

    public override string ToString() => IsNull ? "Entity(null)" : $"Entity({Index}:{Version})";
}
