namespace Quill.Rendering;

/// <summary>How pictures of items are rendered.</summary>
[NotBuilt, ContentKind]
public sealed class PreviewConfig : DataAsset;
