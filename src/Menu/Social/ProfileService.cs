namespace Zeph.Social;

/// <summary>The profile screen.</summary>
[NotBuilt]
public sealed class ProfileService;
