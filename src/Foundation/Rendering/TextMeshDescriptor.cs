namespace Zeph.Rendering;

/// <summary>Describes the preview of a text.</summary>
[NotBuilt]
public sealed class TextMeshDescriptor;
