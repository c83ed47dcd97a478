namespace Zeph.Net.Pawns;

/// <summary>Ship spawn intentions from spawn snapshots.</summary>
[NotBuilt]
public sealed class SpawnService;
