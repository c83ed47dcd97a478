namespace Zeph.UI;

/// <summary>The back key.</summary>
[NotBuilt]
public sealed class EscapeUIService;
