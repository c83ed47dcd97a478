namespace Quill.Rendering;

/// <summary>The named colours of the game.</summary>
[NotBuilt, ContentKind]
public sealed class PaletteColorConfig : DataAsset;
