using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;

namespace Zeph.Net.Pawns;

/// <summary>Knows where each landing squadron is bound, and tells this client's launchers whether their landings are granted.</summary>
public sealed class LandingSpawnService : ISnapshotDataUpdateReceiver<List<SpawnLandingSnapshot>>
{
    /// <summary>A launch that is missing from this many snapshots has been refused.</summary>
    const int PredictionSnapshotSkipCount = 4;

    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly World _World = null!;

    readonly Dictionary<uint, LandingSpawnState> _LandingSpawnStates = [];
    readonly List<LandingSpawnPredictionData> _Waiting = [];
    int _Snapshots;

    /// <summary>Null before the first snapshot.</summary>
    public LandingSpawnState? GetLandingSpawnState(uint squadronGameId) => _LandingSpawnStates.GetValueOrDefault(squadronGameId);

    [UnusedByGame]
    public bool IsLanding(uint squadronGameId) =>
        _SquadronConfig.Squadrons.Exists(squadron => squadron.GameId == squadronGameId && squadron.Landing);

    public bool IsWaitingForSpawn(uint squadronGameId)
    {
        foreach (var launch in _Waiting)
        {
            if (launch.SquadronId == squadronGameId)
                return true;
        }
        return false;
    }

    /// <exception cref="ArgumentException">The squadron is waiting already.</exception>
    public void WaitForLaunch(uint squadronGameId, Entity sourceWeaponEntity)
    {
        if (IsWaitingForSpawn(squadronGameId))
            throw new ArgumentException($"Squadron {squadronGameId} is waiting for its launch already.", nameof(squadronGameId));
        _Waiting.Add(new LandingSpawnPredictionData(squadronGameId, sourceWeaponEntity, _Snapshots + PredictionSnapshotSkipCount));
    }

    public void ReceiveSnapshotDataUpdate(List<SpawnLandingSnapshot> data, int timestamp)
    {
        _Snapshots++;
        foreach (var entry in data)
        {
            if (entry is { SquadronId: { } id, LandingZoneId: { } zone, LandingPointId: { } point })
                _LandingSpawnStates[id] = new LandingSpawnState(id, zone, point, entry.DirectLandingSpawn == true, entry.Launched == true);
        }

        if (_World.IsDisposed)
            return;

        foreach (var launch in _Waiting)
        {
            if (IsDecided(launch) && _World.Has<TransformData>(launch.SourceWeaponEntity))
                _World.Add(launch.SourceWeaponEntity, IsGranted(launch) ? typeof(ApplyLandingLaunch) : typeof(AbortLandingLaunch));
        }

        _Waiting.RemoveAll(IsDecided);
    }

    bool IsGranted(LandingSpawnPredictionData launch) => GetLandingSpawnState(launch.SquadronId)?.Launched == true;

    bool IsDecided(LandingSpawnPredictionData launch) => IsGranted(launch) || _Snapshots >= launch.LastSnapshot;

    /// <param name="LastSnapshot">The number of the one that refuses the launch if it still knows nothing of it.</param>
    readonly record struct LandingSpawnPredictionData(uint SquadronId, Entity SourceWeaponEntity, int LastSnapshot);
}

/// <summary>Where a landing squadron is bound, and whether it is set down there or drives from its ship.</summary>
public sealed record LandingSpawnState(uint SquadronId, byte LandingZoneId, byte LandingPointId, bool DirectLandingSpawn, bool Launched);
