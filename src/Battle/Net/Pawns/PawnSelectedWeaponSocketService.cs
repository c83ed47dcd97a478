namespace Zeph.Net.Pawns;

/// <summary>Selected weapon socket of each pawn.</summary>
[NotBuilt]
public sealed class PawnSelectedWeaponSocketService;
