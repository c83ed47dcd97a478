namespace Zeph.Shell;

/// <summary>Currency widgets of the header.</summary>
[NotBuilt]
public sealed class CurrencyMenuService;
