namespace Zeph.Net.Pawns;

/// <summary>Pawn queries shared with the room logic.</summary>
[NotBuilt]
public sealed class ClientPawnService;
