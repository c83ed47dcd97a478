using Quill.Referee.Pawns;

namespace Quill.Referee.Landing;

/// <summary>Stores the destination of each landing squadron, and frees its point when it dies or can no longer get there.</summary>
public sealed class LandingSpawnService : IService, ISnapshotDataProvider<List<SpawnLandingSnapshot>>
{
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly VehicleConfigs _VehicleConfigs = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly SquadronService _SquadronService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Dictionary<uint, LandingSpawnState> _LandingSpawnStates = [];

    public List<SpawnLandingSnapshot> SnapshotData =>
    [
        .. _LandingSpawnStates.Select(entry => new SpawnLandingSnapshot
        {
            SquadronId = entry.Key,
            LandingZoneId = entry.Value.LandingZoneId,
            LandingPointId = entry.Value.LandingPointId,
            DirectLandingSpawn = entry.Value.DirectLandingSpawn,
            Launched = entry.Value.Launched,
        }),
    ];

    public void Initialize()
    {
        _SignalBus.Subscribe<SquadronDeathSignal>(OnSquadronDeath, this);
        _SignalBus.Subscribe<RespawnPlayerSignal>(
            respawn => _LandingSpawnStates.Keys.Where(id => id.GetShortPlayerId() == respawn.PlayerId).ToList().ForEach(Recall), this);
        foreach (var squadron in _SquadronConfig.Squadrons.Where(squadron => squadron.Landing))
            _LandingSpawnStates.Add(squadron.GameId, LandingSpawnState.OnBoard);
    }

    /// <summary>Whether it is a landing squadron that has no destination yet.</summary>
    public bool IsOnBoard(uint squadron) => _LandingSpawnStates.TryGetValue(squadron, out var state) && !state.Launched;

    public void LaunchLanding(uint squadronToSpawn, byte zoneId, byte pointId, bool directLandingSpawn)
    {
        if (_LandingSpawnStates.ContainsKey(squadronToSpawn))
            _LandingSpawnStates[squadronToSpawn] = new LandingSpawnState(zoneId, pointId, directLandingSpawn, Launched: true);
    }

    void OnSquadronDeath(SquadronDeathSignal death)
    {
        Recall(death.SquadronGameId);

        // Vehicles lost with their helicopters never entered the battle, so their own death is never reported.
        uint anyMember = _SquadronInfoService.GetSquadronParticipants(death.SquadronGameId)[0];
        foreach (var socket in _VehicleConfigs.Vehicles.Find(vehicle => vehicle.GameId == anyMember)?.Sockets ?? [])
        {
            if (socket.SocketType == EquippedSocketType.HelicopterLanding && !_SquadronService.IsSpawned(socket.GameId))
                Recall(socket.GameId);
        }
    }

    void Recall(uint squadron)
    {
        if (!_LandingSpawnStates.TryGetValue(squadron, out var state))
            return;

        _LandingSpawnStates[squadron] = LandingSpawnState.OnBoard;
        _SignalBus.FireSignal(new ClearLandingPointSignal(state.LandingZoneId, state.LandingPointId));
    }

    readonly record struct LandingSpawnState(byte LandingZoneId, byte LandingPointId, bool DirectLandingSpawn, bool Launched)
    {
        const byte Nowhere = 228;

        public static LandingSpawnState OnBoard => new(Nowhere, Nowhere, DirectLandingSpawn: false, Launched: false);
    }
}
