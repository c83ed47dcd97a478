namespace Vantor.Interface;

/// <summary>
/// The tokens of the interface's style. Code reads them through <see cref="Palette"/>, <see cref="Metrics"/> and <see cref="Motion"/>.
/// </summary>
[ContentKind]
public sealed class StyleSheet
{
    public static StyleSheet Shipped => field ??= ContentFiles.Shipped.Read<StyleSheet>("Interface/Style");

    public required Dictionary<string, Color> Colors { get; init; }
    public required Dictionary<string, Color> Rarities { get; init; }

    /// <summary>By the name of the good's icon.</summary>
    public required Dictionary<string, Color> Goods { get; init; }

    public required float Rake { get; init; }
    public required float TextLineHeight { get; init; }
    public required float TitleLineHeight { get; init; }
    public required Dictionary<string, float> Corners { get; init; }
    public required Dictionary<string, float> Seconds { get; init; }

    /// <summary>The two inner points of a Bézier curve from (0, 0) to (1, 1).</summary>
    public required Dictionary<string, Vector4> Curves { get; init; }
}
