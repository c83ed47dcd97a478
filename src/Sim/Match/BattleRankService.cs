using Quill.Protocol;
using Quill.Protocol.Configs;
using TamberLib.Fleet.Inventory;
using Zeph.Net;
using Zeph.Profile.Inventory;

namespace Zeph.Match;

/// <summary>The ranks of the ships in the running battle.</summary>
public sealed class BattleRankService
{
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PlayerConfigs _PlayerConfigs = null!;
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;
    [Dependency] readonly WeaponConfigs _WeaponConfigs = null!;
    [Dependency] readonly VehicleConfigs _VehicleConfigs = null!;
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly RankService _RankService = null!;

    /// <summary>The local player's rank is the one that the port shows; another's counts the hull, its weapons and its aircraft.</summary>
    public float GetPlayerShipRank(string playerId)
    {
        byte shortId = _PlayerIdsService.GetShortId(playerId);
        string ship = GetPlayerShipInventoryDef(shortId).Id;
        return _PlayerIdsService.IsLocal(shortId)
            ? _RankService.GetRank(ship, tryFromItem: true)
            : _RankService.GetTemplatesRank([.. GetPlayerEquipments(shortId), ship]);
    }

    public ZephInventoryItemDef GetPlayerShipInventoryDef(byte shortPlayerId) =>
        _InventoryService.ZephInventoryDefsDict[ShipOf(shortPlayerId).ShipItemId];

    /// <summary>One template for each fitted item but abilities and paint; empty for landing parties and escorts.</summary>
    public List<string?> GetPlayerEquipments(byte shortPlayerId) =>
    [
        .. ShipOf(shortPlayerId).ShipSockets
            .DistinctBy(socket => socket.GroupId)
            .Where(socket => socket.SocketType is not (EquippedSocketType.Ability or EquippedSocketType.Camouflage))
            .Select(TemplateIn),
    ];

    BaseShipInfo ShipOf(byte shortPlayerId)
    {
        string playerId = _PlayerIdsService.GetId(shortPlayerId);
        uint shipId = _PlayerConfigs.Players.First(player => player.Id == playerId).Ships.FirstOrDefault();
        return _ShipConfigs.Ships.Find(ship => ship.GameId == shipId) ?? throw new ArgumentException($"Player {playerId} has no ship.");
    }

    string? TemplateIn(EquippedSocketInfo socket) => socket.SocketType switch
    {
        EquippedSocketType.Weapon => _WeaponConfigs.Weapons.Find(weapon => weapon.GameId == socket.GameId)?.WeaponItemId,
        EquippedSocketType.Vehicle => AircraftOf(socket.GameId),
        _ => "",
    };

    string? AircraftOf(uint squadronId)
    {
        uint? leaderId = _SquadronConfig.Squadrons.Find(squadron => squadron.GameId == squadronId)?.SquadronParticipants.FirstOrDefault();
        return _VehicleConfigs.Vehicles.Find(vehicle => vehicle.GameId == leaderId)?.VehicleItemId;
    }
}
