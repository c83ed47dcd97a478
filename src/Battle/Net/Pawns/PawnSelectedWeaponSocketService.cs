using Vantor.Entities;

namespace Zeph.Net.Pawns;

/// <summary>Selected weapon socket of each pawn.</summary>
[NotBuilt]
public class PawnSelectedWeaponSocketService
{
    public virtual bool TryGetSelectedWeaponSocket(uint pawnGameId, out Entity socket)
    {
        socket = default;
        return false;
    }
}
