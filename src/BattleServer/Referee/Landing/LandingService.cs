using Quill.Referee.Pawns;
using Quill.Referee.Players;

namespace Quill.Referee.Landing;

/// <summary>Stores which squadron holds each landing point: the first one to ask for it, until it dies.</summary>
public sealed class LandingService : IService, ISnapshotDataProvider<List<LandingPointSnapshot>>
{
    /// <summary>The team of a point that nobody holds.</summary>
    public const byte NEUTRAL_ZONE = 228;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly LandingZoneConfigs? _LandingZoneConfigs;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly SquadronService _SquadronService = null!;
    [Dependency] readonly LandingSpawnService _LandingSpawnService = null!;
    [Dependency] readonly ILogger _Logger = null!;

    readonly Dictionary<(byte Zone, byte Point), LandingPointState> _LandingPoints = [];

    public List<LandingPointSnapshot> SnapshotData =>
    [
        .. _LandingPoints.Select(entry => new LandingPointSnapshot
        {
            LandingZoneId = entry.Key.Zone,
            LandingPointId = entry.Key.Point,
            SquadronId = entry.Value.SquadronId,
            TeamId = entry.Value.TeamId,
        }),
    ];

    public void Initialize()
    {
        _SignalBus.Subscribe<ClearLandingPointSignal>(OnClearPoint, this);
        foreach (var zone in _LandingZoneConfigs?.LandingZones ?? [])
            zone.LandingPoints.ForEach(point => _LandingPoints.Add((zone.LandingZoneId, point), LandingPointState.Free));
    }

    /// <summary>False when the point is held or unknown, or when the squadron cannot land or already has a point.</summary>
    public bool TakePoint(byte landingZoneId, byte landingPointId, uint squadron, bool directLandingSpawn)
    {
        if (!_LandingSpawnService.IsOnBoard(squadron) || Holder(landingZoneId, landingPointId) != LandingPointState.Free.SquadronId)
            return false;

        byte team = _TeamService.GetPlayerTeam(squadron.GetShortPlayerId());
        _LandingPoints[(landingZoneId, landingPointId)] = new LandingPointState(squadron, team);
        _LandingSpawnService.LaunchLanding(squadron, landingZoneId, landingPointId, directLandingSpawn);
        return true;
    }

    public void SpawnStraightLanding(SpawnStraightLandingMessage message)
    {
        if (TakePoint(message.LandingZoneId, message.LandingPointId, message.SquadronToSpawn, message.DirectPointSpawn))
            _SquadronService.SpawnSquadron(message.AuthorId, message.SquadronToSpawn);
    }

    /// <summary>Sets down the vehicles of the surviving helicopters, on the point that was reserved at their launch.</summary>
    public void SpawnHelicopterLanding(SpawnHelicopterLandingMessage message)
    {
        // After a lost line, the helicopters may come to the point a second time.
        if (Holder(message.LandingZoneId, message.LandingPointId) == message.SquadronToSpawn && message.AliveCopterIndexes.Count > 0
            && !_SquadronService.IsSpawned(message.SquadronToSpawn))
            _SquadronService.SpawnSquadron(
                message.AuthorId, message.SquadronToSpawn, message.AliveCopterIndexes, forceSpendAmmunition: true);
    }

    uint? Holder(byte zone, byte point) => _LandingPoints.TryGetValue((zone, point), out var state) ? state.SquadronId : null;

    void OnClearPoint(ClearLandingPointSignal signal)
    {
        if (Holder(signal.LandingZone, signal.LandingPoint) is null)
            return;

        _Logger.Log("On clean point");
        _LandingPoints[(signal.LandingZone, signal.LandingPoint)] = LandingPointState.Free;
    }

    readonly record struct LandingPointState(uint SquadronId, byte TeamId)
    {
        public static LandingPointState Free => new(0, NEUTRAL_ZONE);
    }
}
