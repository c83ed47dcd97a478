namespace Zeph.Net.Pawns;

/// <summary>Unit spawn intentions from snapshots.</summary>
[NotBuilt]
public sealed class PawnSpawnService;
