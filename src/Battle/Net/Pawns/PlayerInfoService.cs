namespace Zeph.Net.Pawns;

/// <summary>One player-info entity per player of the battle configuration.</summary>
[NotBuilt]
public sealed class PlayerInfoService;
