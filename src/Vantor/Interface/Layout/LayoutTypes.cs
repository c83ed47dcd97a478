namespace Vantor.Interface;

/// <summary>The values are also the indices of a vector's x and y.</summary>
public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>Where children stand in the spare room; the start is left or top.</summary>
public enum Align
{
    Start,
    Center,
    End,

    /// <summary>Children without their own size take all of it.</summary>
    Stretch,
}

/// <summary>Distances from the four sides, inwards.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public Insets(float sides, float topAndBottom) : this(sides, topAndBottom, sides, topAndBottom) { }

    public static implicit operator Insets(float all) => new(all, all);

    public float Before(Axis axis) => axis == Axis.Horizontal ? Left : Top;

    public float Both(Axis axis) => axis == Axis.Horizontal ? Left + Right : Top + Bottom;
}

/// <summary>A graphic or layout that knows how much room it wants. Widths are settled before heights are measured.</summary>
public interface ILayoutContent
{
    float Measure(Axis axis);
}
