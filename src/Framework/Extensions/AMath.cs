namespace Quill.Extensions;

/// <summary>Maths on anything that can be compared.</summary>
public static class AMath
{
    /// <summary>Tests the lower bound first and never compares the bounds with each other.</summary>
    public static T Clamp<T>(T value, T min, T max) where T : IComparable<T>
    {
        if (value.CompareTo(min) < 0)
            return min;
        return value.CompareTo(max) > 0 ? max : value;
    }
}
