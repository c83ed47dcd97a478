using Quill.Protocol;
using Quill.Protocol.Configs;
using Zeph.Profile.Inventory;

namespace Zeph.Net.Pawns;

/// <summary>Turns the sockets of a ship or vehicle in the battle's configuration into the lists of its spawn request.</summary>
public sealed class EquippedSocketService
{
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly WeaponConfigs _WeaponConfigs = null!;
    [Dependency] readonly AbilityConfigs _AbilityConfigs = null!;
    [Dependency] readonly VehicleConfigs _VehicleConfigs = null!;
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly LandingAmmunitionSourcesConfig _LandingAmmunitionSourcesConfig = null!;

    public (List<SocketSpawnData> Sockets, List<AbilitySpawnData> Abilities) GenerateSocketDatas(List<EquippedSocketInfo> equipped)
    {
        List<SocketSpawnData> sockets = [];
        List<AbilitySpawnData> abilities = [];
        foreach (var socket in equipped)
        {
            switch (socket.SocketType)
            {
                case EquippedSocketType.Weapon:
                    sockets.Add(Weapon(socket));
                    break;
                case EquippedSocketType.Ability:
                    var ability = _AbilityConfigs.Abilities.Find(entry => entry.GameId == socket.GameId) ?? throw NotConfigured(socket);
                    abilities.Add(new AbilitySpawnData(socket.GameId, socket.SocketId, socket.GroupId, ability.AbilityItemId));
                    break;
                case EquippedSocketType.Vehicle or EquippedSocketType.StraightLanding or EquippedSocketType.HelicopterLanding:
                    sockets.Add(Launcher(socket));
                    break;
            }
        }
        return (sockets, abilities);
    }

    SocketSpawnData Weapon(EquippedSocketInfo socket)
    {
        var weapon = _WeaponConfigs.Weapons.Find(entry => entry.GameId == socket.GameId) ?? throw NotConfigured(socket);
        var slot = string.IsNullOrEmpty(socket.SocketName)
            ? null
            : _ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.GetValueOrDefault(socket.SocketName);
        string? model = slot?.OverrideSpawnItem is { Length: > 0 } other ? other : null;
        return new SocketSpawnData(
            socket.GameId, socket.SocketId, socket.GroupId, weapon.WeaponItemId, weapon.MergeTier, model,
            weapon.WeaponItemId, socket.SocketType);
    }

    SocketSpawnData Launcher(EquippedSocketInfo socket)
    {
        var launched = FirstMemberOf(socket.GameId) ?? throw NotConfigured(socket);
        // The icon of a transport shows what it carries.
        var sources = _LandingAmmunitionSourcesConfig.Sources.Find(entry => entry.LandingLauncherGameId == socket.GameId);
        var shown = sources?.AmmunitionSources is [var carried, ..] ? FirstMemberOf(carried) : null;
        return new SocketSpawnData(
            socket.GameId, socket.SocketId, socket.GroupId, launched.VehicleItemId, launched.MergeTier, "",
            (shown ?? launched).VehicleItemId, socket.SocketType);
    }

    BaseVehicleInfo? FirstMemberOf(uint squadronId) =>
        _SquadronConfig.Squadrons.Find(squadron => squadron.GameId == squadronId)?.SquadronParticipants is [var first, ..]
            ? _VehicleConfigs.Vehicles.Find(vehicle => vehicle.GameId == first)
            : null;

    static PlainException NotConfigured(EquippedSocketInfo socket) =>
        new($"The battle configuration lacks the {socket.SocketType} {socket.GameId} of socket {socket.SocketId}.");
}
