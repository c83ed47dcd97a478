namespace Zeph.Shell;

/// <summary>Account deletion flow.</summary>
[NotBuilt]
public sealed class ClearPlayerStateService;
