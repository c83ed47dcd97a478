using Quill.Referee.Damage;
using Quill.Referee.Shooting;
using Quill.Referee.Spawning;

namespace Quill.Referee.Pawns;

/// <summary>Launches squadrons and detects when the last member of one is gone.</summary>
public sealed class SquadronService : IService, ISnapshotDataProvider<List<SquadronSnapshot>>
{
    [Dependency] readonly SquadronConfig _SquadronConfig = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly HealthService _HealthService = null!;
    [Dependency] readonly AmmunitionService _AmmunitionService = null!;

    readonly HashSet<uint> _Spawned = [];

    public List<SquadronSnapshot> SnapshotData => _SquadronConfig.Squadrons.ConvertAll(
        squadron => new SquadronSnapshot { GameId = squadron.GameId, Spawned = _Spawned.Contains(squadron.GameId) });

    public void Initialize() => _SignalBus.Subscribe<GameEntityDeathSignal>(OnDeath, this);

    public bool IsSpawned(uint squadronGameId) => _Spawned.Contains(squadronGameId);

    /// <summary>Launches the members that are still on board, one for each unit of the squadron's ammunition.</summary>
    /// <param name="indexesToSpawn">The indices of the members that may be launched, or null for all.</param>
    /// <param name="forceSpendAmmunition">Members that are not launched also use up a unit, because they were lost on the way.</param>
    public void SpawnSquadron(byte authorId, uint squadronGameId, List<byte>? indexesToSpawn = null, bool forceSpendAmmunition = false)
    {
        if (!_SquadronInfoService.IsSquadron(squadronGameId))
        {
            _Logger.LogError($"dont have squadron to spawn {squadronGameId}");
            return;
        }

        if (authorId != _SquadronInfoService.GetSquadronOwner(squadronGameId))
        {
            _Logger.LogError($"Attempt to spawn squadron {squadronGameId}, that dont owned by {authorId}");
            return;
        }

        int launches = _AmmunitionService.GetAmmunitionCount(squadronGameId);
        if (launches < 1)
            return;

        foreach (var (place, member) in _SquadronInfoService.GetSquadronParticipants(squadronGameId).Index())
        {
            bool goes = indexesToSpawn?.Contains((byte)place) != false && launches > 0 && !IsOut(member);
            if (goes || forceSpendAmmunition)
                _AmmunitionService.SpendAmmunition(squadronGameId);
            if (!goes)
                continue;

            _PawnSpawnService.SpawnPawn(authorId, member);
            launches--;
        }

        _Spawned.Add(squadronGameId);
    }

    /// <summary>Returns the pawn's squadron to the ship with all its launches.</summary>
    public void RestoreSquadronState(uint pawnGameId)
    {
        uint squadron = _SquadronInfoService.GetSquadronGameId(pawnGameId);
        _Spawned.Remove(squadron);
        _AmmunitionService.RestoreWeaponAmmunition(squadron);
    }

    bool IsOut(uint member) => _PawnSpawnService.IsSpawned(member) && _HealthService.IsAlive(member);

    void OnDeath(GameEntityDeathSignal death)
    {
        if (!_SquadronInfoService.IsSquadronMember(death.GameId))
            return;

        uint squadron = _SquadronInfoService.GetSquadronGameId(death.GameId);
        if (_SquadronInfoService.GetSquadronParticipants(squadron).Any(IsOut))
            return;

        _Spawned.Remove(squadron);
        _SignalBus.FireSignal(new SquadronDeathSignal(squadron));
    }
}

sealed class SquadronServiceMessageHandler : BattleMessageHandler<SpawnSquadronMessage>
{
    [Dependency] readonly SquadronService _SquadronService = null!;

    protected override bool IsAllowed(SpawnSquadronMessage message) =>
        SenderActsFor(message.AuthorId) && SenderCommands(message.SquadronToSpawn);

    protected override void Handle(SpawnSquadronMessage message) =>
        _SquadronService.SpawnSquadron(message.AuthorId, message.SquadronToSpawn);
}
