namespace Zeph.Online.Backend;

/// <summary>Where the routing document is, and what holds without it.</summary>
[NotBuilt]
public sealed class StaticRoutingSettings;
