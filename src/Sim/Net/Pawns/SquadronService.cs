using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Net.Shooting;
using Zeph.Signals;

namespace Zeph.Net.Pawns;

/// <summary>Which squadrons the room reports as launched, and how many of their members are left.</summary>
public sealed class SquadronService : ISnapshotDataUpdateReceiver<List<SquadronSnapshot>>
{
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly AmmunitionService _AmmunitionService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly HashSet<uint> _Spawned = [];
    readonly List<uint> _JustSpawned = [];

    public bool GetSquadronSpawnedState(uint squadronGameId) => _Spawned.Contains(squadronGameId);

    /// <summary>Whether troops have landed. Troops whose last launch is spent have done so, even if none of them is left.</summary>
    public bool HasLanded(uint squadronGameId) =>
        GetSquadronSpawnedState(squadronGameId) || _AmmunitionService.GetAmmunitionCount(squadronGameId) == 0;

    /// <summary>An id that is not a squadron counts as one of one.</summary>
    public (int Alive, int Total) CalculateSquadronData(uint squadronGameId)
    {
        if (!_SquadronInfoService.IsSquadron(squadronGameId))
            return (1, 1);
        var members = _SquadronInfoService.GetSquadronParticipants(squadronGameId);
        int alive = 0;
        for (int i = 0; i < members.Count; i++)
        {
            if (IsInBattle(members[i]))
                alive++;
        }
        return (alive, members.Count);
    }

    /// <summary>Whether the launcher has a squadron on board, together with the troops that it carries.</summary>
    public bool HasSquadronOnBoard(uint launcherGameId)
    {
        var squadrons = _SquadronInfoService.GetSquadronsForLauncher(launcherGameId);
        var loads = _AmmunitionService.SourcesOf(launcherGameId);
        for (int i = 0; i < squadrons.Count; i++)
        {
            if (CalculateSquadronData(squadrons[i]).Alive == 0 && CalculateSquadronData(loads[i]).Alive == 0)
                return true;
        }

        return false;
    }

    /// <exception cref="ArgumentException">It is no squadron, or none of its members is in the battle.</exception>
    [UnusedByGame]
    public uint GetAliveSquadronParticipant(uint squadronGameId)
    {
        var members = _SquadronInfoService.IsSquadron(squadronGameId) ? _SquadronInfoService.GetSquadronParticipants(squadronGameId) : [];
        foreach (uint member in members)
        {
            if (IsInBattle(member))
                return member;
        }
        throw new ArgumentException($"{squadronGameId} is not a squadron with a living member.", nameof(squadronGameId));
    }

    public void ReceiveSnapshotDataUpdate(List<SquadronSnapshot> data, int timestamp)
    {
        _JustSpawned.Clear();
        foreach (var entry in data)
        {
            if (entry.GameId is not { } id)
                continue;
            if (entry.Spawned != true)
                _Spawned.Remove(id);
            else if (_Spawned.Add(id))
                _JustSpawned.Add(id);
        }
        foreach (uint id in _JustSpawned)
            _SignalBus.FireSignal(new SpawnSquadronStatisticSignal(id));
    }

    bool IsInBattle(uint gameId) => _PawnSpawnService.IsSpawned(gameId) && _HealthService.IsAlive(gameId);
}
