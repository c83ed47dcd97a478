namespace Zeph.UI;

/// <summary>The pictures that can stand inside a text.</summary>
[NotBuilt, ContentKind]
public sealed class TextIconRegister : DataAsset;
