namespace Vantor;

/// <summary>A hash of text that, unlike <see cref="string.GetHashCode()"/>, is the same in every process.</summary>
public static class TextHash
{
    /// <summary>FNV-1a over the UTF-16 units.</summary>
    public static int Of(ReadOnlySpan<char> text)
    {
        uint hash = 2166136261;
        foreach (char unit in text)
            hash = (hash ^ unit) * 16777619;
        return unchecked((int)hash);
    }
}
