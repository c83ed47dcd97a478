namespace Zeph.Net.Pawns;

/// <summary>Ship positions from snapshots.</summary>
[NotBuilt]
public sealed class PositionService;
