namespace Quill.Rendering;

/// <summary>Hands out pictures of items and keeps them on disk.</summary>
[NotBuilt]
public sealed class PreviewService;
