namespace Zeph.Rendering;

/// <summary>Builds the preview of a text.</summary>
[NotBuilt]
public sealed class TextMeshPreviewConstructor;
