namespace Zeph.Hangar;

/// <summary>Item merge screen.</summary>
[NotBuilt]
public sealed class MergeService;
