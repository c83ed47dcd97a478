namespace Quill.Referee.Landing;

/// <summary>Keeps where each landing squadron is bound, and gives its point up when it dies.</summary>
public sealed class LandingSpawnService : IService, ISnapshotDataProvider<List<SpawnLandingSnapshot>>
{
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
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
        foreach (var squadron in _SquadronConfig.Squadrons.Where(squadron => squadron.Landing))
            _LandingSpawnStates.Add(squadron.GameId, LandingSpawnState.OnBoard);
    }

    public void LaunchLanding(uint squadronToSpawn, byte zoneId, byte pointId, bool directLandingSpawn)
    {
        if (_LandingSpawnStates.ContainsKey(squadronToSpawn))
            _LandingSpawnStates[squadronToSpawn] = new LandingSpawnState(zoneId, pointId, directLandingSpawn, Launched: true);
    }

    void OnSquadronDeath(SquadronDeathSignal death)
    {
        if (!_LandingSpawnStates.TryGetValue(death.SquadronGameId, out var state))
            return;

        _LandingSpawnStates[death.SquadronGameId] = LandingSpawnState.OnBoard;
        _SignalBus.FireSignal(new ClearLandingPointSignal(state.LandingZoneId, state.LandingPointId));
    }

    readonly record struct LandingSpawnState(byte LandingZoneId, byte LandingPointId, bool DirectLandingSpawn, bool Launched)
    {
        const byte Nowhere = 228;

        public static LandingSpawnState OnBoard => new(Nowhere, Nowhere, DirectLandingSpawn: false, Launched: false);
    }
}
