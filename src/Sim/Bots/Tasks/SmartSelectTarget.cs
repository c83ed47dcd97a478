using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>The choice of a bot in a battle: the nearest enemy that the <see cref="AIOverMindService"/> does not spare.</summary>
public sealed class SmartSelectTarget : SelectTargetTask
{
    [Dependency] readonly AIOverMindService _AIOverMindService = null!;

    /// <summary>The share of its health below which an enemy ship is spared while its team may not lose another.</summary>
    public Variable<float> HelpEnemyHealthTreshold { get; init; } = new(0);

    /// <summary>Metres that are added to the distance of an enemy behind land, or ashore where no torpedo gets.</summary>
    public float CoverPenalty { get; init; }

    /// <summary>
    /// Metres that are added for a dived enemy whom no weapon could fire at now, or the guns would be silent until a torpedo is ready.
    /// </summary>
    public float DivedPenalty { get; init; }

    /// <summary>Metres that are added for each friend that has chosen the enemy already, or a whole team would fall upon one ship.</summary>
    public float CrowdPenalty { get; init; }

    uint UnitId => World.Get<GameEntityId>(Unit).Id;

    protected override Entity SelectTarget(List<Entity> candidates)
    {
        var playersTarget = _AIOverMindService.LocalPlayerFocusTarget;
        if (candidates.Contains(playersTarget) && ShouldHelpAgainst(playersTarget))
            return Choose(playersTarget);

        for (int i = candidates.Count - 1; i >= 0; i--)
        {
            bool isLeftToPlayer = candidates[i] == playersTarget && !_AIOverMindService.CanFocusPlayerTarget;
            if (isLeftToPlayer || IsSpared(candidates[i]))
                candidates.RemoveAt(i);
        }

        return Choose(NearestOf(candidates));
    }

    protected override float DistanceTo(Entity candidate) => base.DistanceTo(candidate)
        + (CoverPenalty > 0 && IsInCover(candidate) ? CoverPenalty : 0)
        + (DivedPenalty > 0 && World.IsUnderWater(candidate) && !World.HasRoundFor(Unit, candidate) ? DivedPenalty : 0)
        + CrowdPenalty * _AIOverMindService.CountRivalsFor(candidate, UnitId);

    /// <summary>Reports the choice, since the bots count how many of them go after one enemy.</summary>
    Entity Choose(Entity target)
    {
        if (World.TryGet(target, out GameEntityId id))
            _AIOverMindService.FocusTarget(UnitId, id.Id, target);
        else
            _AIOverMindService.ResetTarget(UnitId);
        return target;
    }

    /// <summary>Most weapons of a submarine are torpedoes, and a reef that is too low for shells stops them.</summary>
    bool IsInCover(Entity candidate) => !World.HasLineOfFire(Unit, candidate)
        || (World.Has<ShipDiveData>(Unit) && World.Bodies.CastRay(AtSeaLevel(Unit), AtSeaLevel(candidate), UnitReadings.Land, out _));

    Vector3 AtSeaLevel(Entity unit) => World.PositionOf(unit).WithY(0);

    bool ShouldHelpAgainst(Entity target) =>
        _AIOverMindService.LocalPlayerHelpAvailable
        && World.Get<TeamData>(Unit).TeamID == _AIOverMindService.LocalTeam
        && !_AIOverMindService.LocalPlayerHasEnoughHelp(UnitId)
        && _AIOverMindService.CanFinishEnemy(target, World.PredictedHealthShare(target));

    bool IsSpared(Entity candidate)
    {
        bool isPlayers = _AIOverMindService.IsLocalPlayers(candidate);
        float health = isPlayers ? World.PredictedHealthShare(candidate) : World.HealthShare(candidate);
        if (isPlayers && _AIOverMindService.NeedCheckLocalPlayerHealth
            && (!_AIOverMindService.CanFocusLocalPlayer(UnitId) || health < _AIOverMindService.GetPlayerHealthThreshold()))
        {
            return true;
        }

        return health < HelpEnemyHealthTreshold.Value && !_AIOverMindService.CanKillMoreOfTheTeam(World.Get<TeamData>(candidate).TeamID);
    }
}
