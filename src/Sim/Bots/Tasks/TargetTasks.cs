using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Chooses a target among what the unit sees, or the null entity when nothing fits; it succeeds either way.</summary>
public abstract class SelectTargetTask : InstantAction
{
    readonly List<Entity> _PossibleTargets = [];

    /// <summary>Enemies that were in sight a moment ago count too.</summary>
    public bool IncludeGhosts { get; init; } = true;
    public bool IncludeEnemies { get; init; } = true;
    public bool IncludeAllies { get; init; }
    public bool IncludeAircraft { get; init; } = true;

    /// <summary>Ships, escorts and landed units.</summary>
    public bool IncludeSurface { get; init; } = true;
    public bool IncludeLanded { get; init; } = true;

    public required Variable<EntityAIData> TargetAIData { get; init; }

    /// <param name="candidates">Those that some weapon of the unit can be aimed at.</param>
    protected abstract Entity SelectTarget(List<Entity> candidates);

    /// <summary>Of several that are equally near, the first.</summary>
    protected Entity NearestOf(List<Entity> candidates)
    {
        var nearest = Entity.Null;
        float least = float.MaxValue;
        foreach (var candidate in candidates)
        {
            float distance = DistanceTo(candidate);
            if (distance < least)
            {
                nearest = candidate;
                least = distance;
            }
        }

        return nearest;
    }

    protected virtual float DistanceTo(Entity candidate) => World.Distance(Unit, candidate);

    /// <summary>The target of another unit if it is a candidate, or else the last candidate.</summary>
    protected Entity SharedTarget(Entity leader, List<Entity> candidates) =>
        World.TryGet(leader, out TargetData aim) && candidates.Contains(aim.Target) ? aim.Target : candidates.LastOrDefault();

    protected sealed override bool Do()
    {
        if (!World.TryGetBuffer<PossibleTarget>(Unit, out var seen))
            return true;

        _PossibleTargets.Clear();
        foreach (var other in seen)
            Consider(other.Entity);
        if (IncludeGhosts && World.TryGetBuffer<GhostTarget>(Unit, out var ghosts))
        {
            foreach (var ghost in ghosts)
                Consider(ghost.Entity);
        }

        TargetAIData.Publish(SelectTarget(_PossibleTargets));
        return true;
    }

    void Consider(Entity other)
    {
        bool isUnit = World.IsLiving(other) && World.Has<TeamData>(other) && !World.Has<ProjectileTag>(other);
        bool isWanted = World.AreEnemies(Unit, other) ? IncludeEnemies : IncludeAllies;
        bool isOfKind = World.IsAircraft(other) ? IncludeAircraft : IncludeSurface;
        bool isLeftAshore = !IncludeLanded && World.Has<LandingVehicleTag>(other);
        if (isUnit && isWanted && isOfKind && !isLeftAshore && World.CanAimAt(Unit, other))
            _PossibleTargets.Add(other);
    }
}

public sealed class SelectNearestTarget : SelectTargetTask
{
    /// <summary>Metres that are added to the distance of what no weapon fired by hand can hit from here.</summary>
    public float OutOfReachPenalty { get; init; }

    protected override Entity SelectTarget(List<Entity> candidates) => NearestOf(candidates);

    protected override float DistanceTo(Entity candidate) =>
        base.DistanceTo(candidate) + (OutOfReachPenalty > 0 && !World.HasInReach(Unit, candidate) ? OutOfReachPenalty : 0);
}

/// <summary>Chooses a target near the point that a squadron defends, preferably the one that its ship aims at.</summary>
public sealed class SelectTargetInRadiusForAssistMotherShip : SelectTargetTask
{
    public required Variable<EntityAIData> Squadron { get; init; }
    public required Variable<Vector3> DefencePoint { get; init; }
    public Variable<int> AggroRadius { get; init; } = new(0);

    protected override Entity SelectTarget(List<Entity> candidates)
    {
        for (int i = candidates.Count - 1; i >= 0; i--)
        {
            if (!World.TryGetPosition(candidates[i], out var place) || Vector3.Distance(place, DefencePoint.Value) > AggroRadius.Value)
                candidates.RemoveAt(i);
        }

        return SharedTarget(World.OwnerOf(Squadron.Value.Entity), candidates);
    }
}

/// <summary>An escort chooses what its ship aims at.</summary>
public sealed class SelectTargetSatellite : SelectTargetTask
{
    protected override Entity SelectTarget(List<Entity> candidates)
    {
        bool hasMother = World.TryGet(Unit, out SatelliteSourceData source) && source.DataSourceEntity != Unit;
        return SharedTarget(hasMother ? source.DataSourceEntity : Entity.Null, candidates);
    }
}
