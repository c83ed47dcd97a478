using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;

namespace Zeph.Net.Pawns;

/// <summary>Who holds each landing point. A point that is claimed here counts as ours until the room has had time to respond.</summary>
public sealed class LandingZoneService : ISnapshotDataUpdateReceiver<List<LandingPointSnapshot>>
{
    /// <summary>The number of snapshots that may still lack a claim.</summary>
    const int PredictionSnapshotSkipCount = 4;

    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronService = null!;

    readonly Dictionary<(byte Zone, byte Point), LandingPointInfo> _LandingPoints = [];

    /// <summary>For each point that was claimed here, the number of the last snapshot that is ignored for it.</summary>
    readonly Dictionary<(byte Zone, byte Point), int> _LandingPointsPredictionMap = [];

    int _Snapshots;

    /// <summary>Null for a point that has never been reported.</summary>
    public LandingPointInfo? GetPointInfo(byte landingZoneId, byte landingPointId) =>
        _LandingPoints.TryGetValue((landingZoneId, landingPointId), out var info) ? info : null;

    public void EnablePrediction(byte landingZoneId, byte landingPointId, uint squadronId)
    {
        byte team = _TeamService.GetPlayerTeam(_SquadronService.GetSquadronOwner(squadronId));
        _LandingPoints[(landingZoneId, landingPointId)] = new LandingPointInfo(team, squadronId);
        _LandingPointsPredictionMap[(landingZoneId, landingPointId)] = _Snapshots + PredictionSnapshotSkipCount;
    }

    public void ReceiveSnapshotDataUpdate(List<LandingPointSnapshot> data, int timestamp)
    {
        _Snapshots++;
        foreach (var entry in data)
        {
            if (entry is { LandingZoneId: { } zone, LandingPointId: { } point, TeamId: { } team, SquadronId: { } squadron }
                && _LandingPointsPredictionMap.GetValueOrDefault((zone, point)) < _Snapshots)
                _LandingPoints[(zone, point)] = new LandingPointInfo(team, squadron);
        }
    }
}

/// <summary>The holder of a landing point; a free one has squadron 0 and no team.</summary>
public readonly record struct LandingPointInfo(byte TeamId, uint SquadronId);
