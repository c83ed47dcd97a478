namespace Zeph.Net.Pawns;

/// <summary>Status effects from snapshots.</summary>
[NotBuilt]
public sealed class StatusEffectService;
