namespace Zeph.Net;

/// <summary>Hands out the objects that keep pawns and weapons alike on all clients: always the same one for the same id.</summary>
public interface IPawnNetwork
{
    ShipNetworkController GetShipNetwork(uint gameId, string playerId, bool isLocal);
    ShipNetworkController GetSubmarineNetwork(uint gameId, string playerId, bool isLocal);
    ShipNetworkController GetHelicopterNetwork(uint gameId, string playerId, bool isLocal);
    ShipNetworkController GetAirplaneNetwork(uint gameId, string playerId, bool isLocal);
    ShipNetworkController GetLandingVehicleNetwork(uint gameId, string playerId, bool isLocal);
    WeaponNetworkController GetWeaponNetwork(uint weaponGameId, uint pawnGameId);
    WeaponNetworkController GetHelicopterLandingLauncherNetwork(uint launcherGameId, uint pawnGameId);
}

/// <summary>Sends or receives the movement of one pawn.</summary>
[NotBuilt]
public class ShipNetworkController : IComponent;

/// <summary>Sends or receives the angles of one weapon.</summary>
[NotBuilt]
public class WeaponNetworkController : IComponent;
