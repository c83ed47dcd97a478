using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;

namespace Zeph.Net.Pawns;

/// <summary>Landing craft from snapshots. So far it only keeps where each squadron is bound, and spawns nothing.</summary>
[NotBuilt]
public sealed class LandingSpawnService : ISnapshotDataUpdateReceiver<List<SpawnLandingSnapshot>>
{
    readonly Dictionary<uint, LandingSpawnState> _States = [];

    public LandingSpawnState? GetLandingSpawnState(uint squadronGameId) => _States.GetValueOrDefault(squadronGameId);

    public void ReceiveSnapshotDataUpdate(List<SpawnLandingSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
            if (entry is { SquadronId: { } id, LandingZoneId: { } zone, LandingPointId: { } point })
                _States[id] = new LandingSpawnState(id, zone, point, entry.DirectLandingSpawn == true, entry.Launched == true);
    }
}

/// <summary>Where a landing squadron is bound, and whether it is set down there or drives from its ship.</summary>
public sealed record LandingSpawnState(uint SquadronId, byte LandingZoneId, byte LandingPointId, bool DirectLandingSpawn, bool Launched);
