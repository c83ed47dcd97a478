namespace Quill.Protocol;

/// <summary>
/// Composes and takes apart the 32-bit id of everything in a battle. From high to low its bits hold the player (4), the group (5),
/// the number in the group (3), the gun (5), the muzzle (4) and the projectile counter (11).
/// </summary>
public static class GameEntityIdExtension
{
    public const int ShortPlayerIdShift = 28;
    public const int GroupNumberShift = 23;
    public const int NumberInGroupShift = 20;
    public const int NumberOfGunShift = 15;
    public const int NumberOfMuzzleShift = 11;
    public const int ProjectileBitSize = 11;

    /// <summary>Projectile counters run from 1 to one below this; counter 0 is the muzzle itself.</summary>
    public const uint MaxProjectileId = 1 << ProjectileBitSize;

    /// <summary>The number of players that the player field can hold.</summary>
    public const int MaxPlayers = 16;

    /// <summary>The id that means no entity.</summary>
    public const uint NULL_GAME_ID = 228;

    /// <summary>Fields are not masked: the caller must keep each within its width.</summary>
    public static uint GenerateGameEntityId(
        byte shortPlayerId, byte groupNumber, byte numberInGroup, byte numberOfGun, byte numberOfMuzzle) =>
        ((uint)shortPlayerId << ShortPlayerIdShift)
        + ((uint)groupNumber << GroupNumberShift)
        + ((uint)numberInGroup << NumberInGroupShift)
        + ((uint)numberOfGun << NumberOfGunShift)
        + ((uint)numberOfMuzzle << NumberOfMuzzleShift);

    public static uint GenerateMuzzleGameId(uint weaponGameId, byte numberOfMuzzle) =>
        weaponGameId + ((uint)numberOfMuzzle << NumberOfMuzzleShift);

    public static byte GetShortPlayerId(this uint id) => (byte)(id >> ShortPlayerIdShift);
    public static byte GetGroupNumber(this uint id) => (byte)((id >> GroupNumberShift) & 31);
    public static byte GetNumberInGroup(this uint id) => (byte)((id >> NumberInGroupShift) & 7);

    [UnusedByGame]
    public static byte GetNumberOfGun(this uint id) => (byte)((id >> NumberOfGunShift) & 31);

    public static byte GetNumberOfMuzzle(this uint id) => (byte)((id >> NumberOfMuzzleShift) & 15);

    public static uint GetSquadronId(this uint id) => id & 0xFF800000;
    public static uint GetPawnId(this uint id) => id & 0xFFF00000;
    public static uint GetWeaponId(this uint id) => id & 0xFFFF8000;
    public static uint GetMuzzleId(this uint id) => id & 0xFFFFF800;
}
