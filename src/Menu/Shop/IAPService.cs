namespace Quill.Shop;

/// <summary>Talks to the platform's store.</summary>
[NotBuilt]
public sealed class IAPService;
