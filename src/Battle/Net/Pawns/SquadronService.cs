namespace Zeph.Net.Pawns;

/// <summary>Squadron states from snapshots.</summary>
[NotBuilt]
public sealed class SquadronService;
