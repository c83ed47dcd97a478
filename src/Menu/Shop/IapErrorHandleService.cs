namespace Zeph.Shop;

/// <summary>Explains failed purchases.</summary>
[NotBuilt]
public sealed class IapErrorHandleService;
