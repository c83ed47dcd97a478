using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using Quill.Services;
using TamberLib.Fleet.Equipment;

namespace Zeph.Net.Pawns;

/// <summary>Finds out what a game id belongs to. An unknown id belongs to nothing and has no kind.</summary>
public sealed class GameIdCheckerService : ILoadableService
{
    [Dependency] readonly WeaponConfigs _WeaponConfigs = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    readonly HashSet<uint> _Abilites = [];
    readonly Dictionary<uint, EquipmentSlotType> _WeaponTypes = [];
    readonly Dictionary<uint, PawnSubtype> _PawnSubtypes = [];
    readonly Dictionary<uint, uint> _PawnMotherShipMap = [];

    public void Load()
    {
        foreach (var weapon in _WeaponConfigs.Weapons)
            _WeaponTypes[weapon.GameId] = (EquipmentSlotType)weapon.EquipmentSlotType;
        _Abilites.UnionWith(_AbilityConfigs.Abilities.Select(ability => ability.GameId));
        foreach (var (pawn, owner) in _PawnService.AllPawns)
            _PawnMotherShipMap[pawn] = _PawnService.GetPlayerPawns(owner).FirstOrDefault(_PawnService.IsShip);
    }

    public bool IsPawn(uint gameId) => _PawnService.IsPawn(gameId);

    public bool IsWeapon(uint gameId) => _WeaponTypes.ContainsKey(gameId);

    public bool IsAbility(uint gameId) => _Abilites.Contains(gameId);

    public EquipmentSlotType GetWeaponSlotType(uint gameId) => _WeaponTypes.GetValueOrDefault(gameId);

    /// <summary>Known from the pawn's first spawn on.</summary>
    public PawnSubtype GetPawnSubType(uint gameId) => _PawnSubtypes.GetValueOrDefault(gameId);

    /// <summary>The first ship of the pawn's owner, or 0.</summary>
    public uint GetMotherShipGameId(uint gameId) => _PawnMotherShipMap.GetValueOrDefault(gameId);

    public void RegisterPawn(uint gameId, PawnSubtype subtype) => _PawnSubtypes[gameId] = subtype;
}
