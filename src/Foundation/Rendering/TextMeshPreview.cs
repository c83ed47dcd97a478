namespace Zeph.Rendering;

/// <summary>The preview of a text.</summary>
[NotBuilt]
public sealed class TextMeshPreview;
