namespace Zeph.Net.Pawns;

/// <summary>Debug teleport.</summary>
[NotBuilt]
public sealed class TeleportationService;
