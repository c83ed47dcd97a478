namespace Quill.Rendering;

/// <summary>Renders pictures of items.</summary>
[NotBuilt]
public sealed class PreviewRenderProcessor;
