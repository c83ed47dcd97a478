namespace Zeph.UI;

/// <summary>Hands out the interface's icons.</summary>
[NotBuilt]
public sealed class UIIconsProviderService;
