using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Zeph.Air.Landing;
using Zeph.Weapons.Reloading;

namespace Zeph.Net.Pawns;

/// <summary>Adds launched units to the world and removes them as the room says. Own launches do not wait for the room.</summary>
public class PawnSpawnService : ISnapshotDataUpdateReceiver<List<SpawnPawnSnapshot>>
{
    /// <summary>The number of snapshots that may still lack a launch before it counts as refused.</summary>
    const int SpawnPredictionSnapshotSkipCount = 4;

    /// <summary>
    /// For this long after a return, the room still receives what happened here meanwhile: a client repeats its reports every second.
    /// </summary>
    const int LateReportsMs = 3000;

    static readonly Query _Removable = Query.All<GameEntityId, PawnTypeData>().None<SuccessRemoteKamikazeTag, DeadTag>();
    static readonly Query _LivingPawns = Query.All<GameEntityId, PawnTypeData>().None<DeadTag>();
    static readonly Query _Ramps = Query.All<GameEntityId, LandingLauncher>().None<DeadTag>();

    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly LandingSpawnService _LandingSpawnService = null!;
    [Dependency] readonly PositionService _PositionService = null!;
    [Dependency] readonly SpawnService _SpawnService = null!;
    [Dependency] readonly VehicleConfigs _VehicleConfigs = null!;
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly SatelliteConfig _SatelliteConfig = null!;
    [Dependency] readonly SatelliteZoneConfig _SatelliteZoneConfig = null!;
    [Dependency] readonly IAmmunitionService? _AmmunitionService;
    [Dependency] readonly World _World = null!;

    readonly HashSet<uint> _SpawnedPawns = [];

    readonly Dictionary<uint, int> _SpawnPredictionSkipMap = [];

    /// <summary>The units that were already out when this client joined or came back; null until the room has reported them.</summary>
    HashSet<uint>? _OutBefore;
    ReturnWatch _Watch;

    /// <summary>What was lost here while the line was down, and when the room has heard of it.</summary>
    (List<uint> Units, int KnownAt)? _Lost;

    /// <summary>The pawns that were launched here a moment ago, each with the number of snapshots that may still lack it.</summary>
    public IReadOnlyDictionary<uint, int> PredictionSpawnMap => _SpawnPredictionSkipMap;

    public virtual bool IsSpawned(uint gameId) => _SpawnedPawns.Contains(gameId);

    public void ReceiveSnapshotDataUpdate(List<SpawnPawnSnapshot> data, int timestamp)
    {
        var isOut = data.Where(entry => entry.Spawned == true).Select(entry => entry.GameId ?? 0);
        if (_Watch.DetectReturn(timestamp))
        {
            _OutBefore = null;
            _Lost = ([.. _SpawnedPawns.Where(IsLost)], unchecked(timestamp + LateReportsMs));
        }

        _OutBefore ??= [.. isOut.Where(id => !IsSpawned(id))];
        if (_Lost is var (units, knownAt) && Maths.TicksBetween(knownAt, timestamp) >= 0)
        {
            _Lost = null;
            RestoreLost(units.Intersect(isOut));
        }

        foreach (var entry in data)
        {
            if (entry is not { GameId: { } id, Spawned: { } spawned } || spawned == IsSpawned(id))
                continue;
            if (spawned)
                TrySpawnPawn(id, prediction: false);
            else if (!_SpawnPredictionSkipMap.ContainsKey(id))
                Despawn(id);
        }
        foreach (uint id in _SpawnPredictionSkipMap.Keys.ToList())
        {
            _SpawnPredictionSkipMap[id]--;
            if (_SpawnPredictionSkipMap[id] == 0)
                _SpawnPredictionSkipMap.Remove(id);
        }
    }

    /// <summary>Does nothing while there is no place to launch it from; the next snapshot tries again.</summary>
    public void TrySpawnPawn(uint gameId, bool prediction)
    {
        if (!_SpawnService.IsShipSpawned(gameId) && !SpawnVehicle(gameId))
            return;
        _SpawnedPawns.Add(gameId);
        if (prediction)
            _SpawnPredictionSkipMap[gameId] = SpawnPredictionSnapshotSkipCount;
    }

    bool IsLost(uint gameId) =>
        !_World.IsDisposed && !_SpawnService.IsShipSpawned(gameId) && _World.FindAmong(_LivingPawns, gameId).IsNull;

    /// <summary>
    /// Has units added again that the room still has out. If a drone struck while the line was down, the room did not believe it, since
    /// another client had flown the drone on. It would block its launcher for good.
    /// </summary>
    void RestoreLost(IEnumerable<uint> units)
    {
        foreach (uint id in units.Where(id => IsLost(id) && !_SpawnPredictionSkipMap.ContainsKey(id)))
        {
            _SpawnedPawns.Remove(id);
            _OutBefore?.Add(id);
        }
    }

    void Despawn(uint gameId)
    {
        _SpawnedPawns.Remove(gameId);
        if (!_World.IsDisposed && _World.FindAmong(_Removable, gameId) is { IsNull: false } pawn)
            _World.Add<KilledTag>(pawn);
    }

    bool SpawnVehicle(uint gameId)
    {
        var vehicle = _VehicleConfigs.Vehicles.Find(other => other.GameId == gameId);
        if (_World.IsDisposed || vehicle is null)
            return false;

        // A unit that was out before appears when its ship is there, even if the ship has been sunk. Its next launch begins on board again.
        var pose = GetLaunchPose(gameId);
        if (_OutBefore?.Contains(gameId) == true && (pose is not null || IsShipSunk(gameId)))
            pose = _PositionService.GetPose(gameId) ?? pose;
        if (pose is not { } place)
            return false;

        bool isUnderWay = _OutBefore?.Remove(gameId) == true;
        _SpawnService.Request(gameId, vehicle.VehicleItemId, vehicle.MergeTier, vehicle.Sockets, place);
        var launcher = _World.LauncherOf(_SquadronInfoService.GetSquadronLauncherGameId(gameId));

        // A unit that was already under way does not start again.
        if (isUnderWay && _World.Has<PawnLauncher>(launcher))
            _World.Disable<LaunchedPawnTag>(launcher);
        else if (_World.Has<RemoteTag>(launcher))
            FollowLaunch(launcher);
        else if (_World.Has<StraightLandingTag>(launcher) && _World.IsLoaded(launcher))
            CountLaunch(launcher);
        return true;
    }

    /// <summary>
    /// The room reports only the launched units. The launcher is set as it is on its own client: reloading, and selected unless it has
    /// landed craft, after which a player goes back to the guns.
    /// </summary>
    void FollowLaunch(Entity launcher)
    {
        _World.Enable<LaunchedPawnTag>(launcher);
        CountLaunch(launcher);
        if (!_World.Has<StraightLandingTag>(launcher))
            _World.SelectGroupOf(launcher);
    }

    /// <summary>
    /// Counts a launch that the launcher does not know of: another client's, or a landing here that the room granted so late that it seemed
    /// refused.
    /// </summary>
    void CountLaunch(Entity launcher)
    {
        _AmmunitionService?.UpdateWeapon(launcher);
        _World.StartReload(launcher);
    }

    bool IsShipSunk(uint gameId) =>
        _World.CarrierOf(_World.LauncherOf(_SquadronInfoService.GetSquadronLauncherGameId(gameId))) is { IsNull: false } ship
        && !_World.IsLiving(ship);

    TransformData? GetLaunchPose(uint gameId)
    {
        uint squadronId = _SquadronInfoService.GetSquadronGameId(gameId);
        var squadron = _SquadronConfig.Squadrons.First(other => other.GameId == squadronId);
        if (squadron.Landing)
            return GetLandingPose(squadron, gameId);
        if (_SatelliteConfig.Satellites.Find(other => other.PawnGameId == gameId) is { } satellite)
            return GetStation(satellite);
        var launcher = _World.LauncherOf(squadron.LauncherGameId);
        return _World.IsLiving(_World.CarrierOf(launcher)) ? _World.ComputeMatrix(launcher).Pose : null;
    }

    TransformData? GetLandingPose(BaseSquadronInfo squadron, uint gameId)
    {
        if (_LandingSpawnService.GetLandingSpawnState(squadron.GameId) is not { } goal)
            return null;
        if (!goal.DirectLandingSpawn)
            return _World.FindAmong(_Ramps, squadron.LauncherGameId) is { IsNull: false } ramp ? _World.ComputeMatrix(ramp).Pose : null;

        var point = _World.PointOf(goal.LandingZoneId, goal.LandingPointId);
        int member = squadron.SquadronParticipants.IndexOf(gameId);
        if (!_World.TryGetBuffer<LandingPointTrack>(point, out var tracks) || member >= tracks.Count)
            return null;
        var setDown = _World.Get<HelicopterLandingPointData>(tracks[member].Track);
        return new TransformData(setDown.Position, setDown.Rotation);
    }

    TransformData? GetStation(BaseSatelliteInfo satellite)
    {
        if (!_World.TryGet(_World.FindAmong(_LivingPawns, satellite.OwnerGameId), out TransformData ship))
            return null;
        var zone = _SatelliteZoneConfig.ZoneOf(satellite.SatelliteIndex);
        return new TransformData(SatelliteUtils.GetZoneCenterPoint(ship.Position, ship.Rotation.Forward(), zone), ship.Rotation);
    }
}
