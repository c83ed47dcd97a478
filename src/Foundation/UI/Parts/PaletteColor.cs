namespace Quill.UI.Parts;

/// <summary>A colour, given by its name in the palette. It is looked up on first use, and kept until it is marked dirty.</summary>
public sealed class PaletteColor(string? key = null)
{
    Color? _Color;

    public string? Key { get; set; } = key;

    public Color Color =>
        _Color ??= ContainerHolder.Container.Resolve<PaletteColorConfig>()?.GetRawColor(Key) ?? PaletteColorConfig.Missing;

    public static implicit operator Color(PaletteColor? color) => color?.Color ?? PaletteColorConfig.Missing;

    [UnusedByGame]
    public void MarkDirty() => _Color = null;
}
