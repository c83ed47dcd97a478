namespace TamberLib.Collections;

/// <summary>A pair with value equality that can be formatted: {0} is the first item, {1} the second.</summary>
public record Tuple<T1, T2>(T1 Item1, T2 Item2) : IFormattable
{
    public override int GetHashCode()
    {
        var hash = Item1?.GetHashCode() ?? 0;
        return Item2 is null ? hash : hash << 3 ^ Item2.GetHashCode();
    }

    public override string ToString() => ToString(null, null);

    public string ToString(string? format, IFormatProvider? formatProvider) =>
        string.Format(formatProvider, format ?? "{0},{1}", Item1, Item2);
}
