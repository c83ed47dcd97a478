using Zeph.Net.Movement;

namespace Zeph.Net;

/// <summary>Hands out the objects that synchronise pawns and weapons between clients: always the same one for the same id.</summary>
public interface IPawnNetwork
{
    ShipNetworkController GetShipNetwork(uint gameId);
    SubmarineNetworkController GetSubmarineNetwork(uint gameId);
    HelicopterNetworkController GetHelicopterNetwork(uint gameId);
    AirplaneNetworkController GetAirplaneNetwork(uint gameId);
    LandingVehicleNetworkController GetLandingVehicleNetwork(uint gameId);
    WeaponNetworkController GetWeaponNetwork(uint weaponGameId, uint pawnGameId);
    HelicopterLandingLauncherNetworkController GetHelicopterLandingLauncherNetwork(uint launcherGameId, uint pawnGameId);
}
