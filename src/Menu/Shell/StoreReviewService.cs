namespace Zeph.Shell;

/// <summary>Rate-the-app prompt.</summary>
[NotBuilt]
public sealed class StoreReviewService;
