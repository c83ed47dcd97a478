/*
 * Gives each ship a spawn group, which is its team, and a point number, and reports both in the
 * snapshot. A subclass fills the teams' free points, then the initial ships are spawned, and
 * players who connect later get a ship if they have none yet. Every spawn goes through SpawnShip,
 * which takes a point, records the ship and creates its pawn. Records are only ever added, so a
 * destroyed ship still counts as spawned.
 */
using Quill.Referee.Players;

namespace Quill.Referee.Spawning;

/// <summary>Spawns ships. A spawn point is only a number within a team: the clients know its position.</summary>
public abstract class SpawnShipService : IService, ISnapshotDataProvider<List<SpawnShipStatusSnapshot>>
{
    [Dependency] protected readonly PlayerConfigs PlayerConfigs = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ILogger _Logger = null!;

    readonly List<SpawnShipState> _SpawnShipsServiceStates = [];
    readonly Dictionary<byte, List<byte>> _FreeTeamSpawnPointMap = [];

    /// <summary>
    /// Rows keep their places between reads because the states are only appended to; each read
    /// builds a new list, as the snapshot history requires.
    /// </summary>
    public List<SpawnShipStatusSnapshot> SnapshotData => _SpawnShipsServiceStates.ConvertAll(
        state => new SpawnShipStatusSnapshot { GameId = state.GameId, SpawnGroup = state.SpawnGroup, SpawnPoint = state.SpawnPoint });

    public void Initialize()
    {
        // Must come before any spawning: a team without an entry in the map gets an error in the
        // log instead of a ship.
        InitializeTeamsSpawnPoints();
        _SignalBus.Subscribe<ConnectPlayerSignal>(OnPlayerConnected, this);
        SpawnInitialShips();
    }

    /// <summary>Whether the ship has ever been spawned.</summary>
    public bool IsSpawned(uint shipGameId) => _SpawnShipsServiceStates.Exists(state => state.GameId == shipGameId);

    public List<uint> GetSpawnedShipIds() => [.. _SpawnShipsServiceStates.Select(state => state.GameId).Distinct()];

    /// <summary>Spawns the player's first ship on a point of its team. Points are never freed.</summary>
    public void SpawnShip(string playerId)
    {
        if (PlayerConfigs.Players.Find(other => other.Id == playerId) is not { Ships: [var ship, ..] } player)
        {
            _Logger.LogError("Cannot spawn a ship for somebody who is not in the match or has none.");
            return;
        }

        if (!TryGetFreeSpawnPoint(player.Team, out byte point))
        {
            _Logger.LogError("Dont have free spawn point!");
            return;
        }

        // Recorded before the pawn is created, so code that runs during SpawnPawn already sees the
        // ship as spawned.
        _SpawnShipsServiceStates.Add(new SpawnShipState(playerId, ship, player.Team, point));
        _PawnSpawnService.SpawnPawn(_PlayerIdsService.GetShortPlayerId(playerId), ship);
    }

    protected abstract void InitializeTeamsSpawnPoints();

    /// <summary>
    /// An override may leave players out; OnPlayerConnected then spawns their ships when they
    /// connect.
    /// </summary>
    protected virtual void SpawnInitialShips() => PlayerConfigs.Players.ForEach(player => SpawnShip(player.Id));

    /// <summary>Returns the index of the free point that the next ship takes.</summary>
    protected virtual int ChoosePoint(int freeCount) => 0;

    protected void AddSpawnPoints(byte team, int count) =>
        _FreeTeamSpawnPointMap[team] = [.. Enumerable.Range(0, count).Select(point => (byte)point)];

    protected void AddSpawnPoints(TeamConfig teams)
    {
        for (byte team = 0; team < teams.TeamsCount; team++)
            AddSpawnPoints(team, teams.PLayersInTeam);
    }

    /// <summary>A team with more ships than points reuses point 0.</summary>
    bool TryGetFreeSpawnPoint(byte team, out byte point)
    {
        // Stays 0 once the list is empty. With two points and the default ChoosePoint, three ships
        // get 0, 1 and 0. Only an unknown team returns false.
        point = 0;
        if (!_FreeTeamSpawnPointMap.TryGetValue(team, out var free))
            return false;

        if (free.Count > 0)
        {
            // ChoosePoint is asked only while points are left, and must return an index from 0 to
            // freeCount - 1.
            point = free[ChoosePoint(free.Count)];
            free.Remove(point);
        }

        return true;
    }

    void OnPlayerConnected(ConnectPlayerSignal signal)
    {
        // Matched by player, so connecting again does not spawn a second ship.
        if (!_SpawnShipsServiceStates.Exists(state => state.PlayerId == signal.PlayerId))
            SpawnShip(signal.PlayerId);
    }

    sealed record SpawnShipState(string PlayerId, uint GameId, byte SpawnGroup, byte SpawnPoint);
}
