using Quill.Referee.Spawning;

namespace Quill.Referee.Pawns;

/// <summary>Launches a ship's satellites when it first spawns, and never again.</summary>
public sealed class PawnSatellitesService : IService
{
    [Dependency] readonly TeamDeathMatchSpawnShipService _SpawnShipService = null!;
    [Dependency] readonly SatelliteConfig? _SatelliteConfig;
    [Dependency] readonly SquadronService _SquadronService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly HashSet<uint> _SpawnedSatelliteSquadrons = [];

    public void Initialize()
    {
        _SignalBus.Subscribe<SpawnPawnSignal>(signal => LaunchSatellites(signal.PawnGameId), this);
        _SpawnShipService.GetSpawnedShipIds().ForEach(LaunchSatellites);
    }

    void LaunchSatellites(uint ship)
    {
        if (!_SpawnShipService.IsSpawned(ship))
            return;

        foreach (var satellite in _SatelliteConfig?.Satellites ?? [])
        {
            if (satellite.OwnerGameId == ship && _SpawnedSatelliteSquadrons.Add(satellite.SquadronGameId))
                _SquadronService.SpawnSquadron(ship.GetShortPlayerId(), satellite.SquadronGameId);
        }
    }
}
