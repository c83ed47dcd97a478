namespace Zeph.Net.Pawns;

/// <summary>Socket and ability spawn data of a ship or vehicle.</summary>
[NotBuilt]
public sealed class EquippedSocketService;
