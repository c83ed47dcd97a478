namespace Zeph.Net.Pawns;

/// <summary>Entity, position and focus of the unit the local player controls.</summary>
[NotBuilt]
public sealed class LocalPlayerControlProvider;
