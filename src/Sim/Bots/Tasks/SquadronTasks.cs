using Quill.Referee.Pawns;
using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Finds the squadron of a pawn, and fails for one that is gone or has none.</summary>
public sealed class SquadronInitializeTask : ActionTask
{
    static readonly Query _Squadrons = Query.All<GameEntityId, SquadronTag>();

    [Dependency] readonly World _World = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;

    public required Variable<EntityAIData> Squadron { get; init; }
    public required Variable<EntityAIData> Entity { get; init; }

    protected override void OnStart()
    {
        if (!_World.TryGet(Entity.Value.Entity, out GameEntityId pawn) || !_SquadronInfoService.IsSquadronMember(pawn.Id))
        {
            End(false);
            return;
        }

        var squadron = _World.FindAmong(_Squadrons, _SquadronInfoService.GetSquadronGameId(pawn.Id));
        Squadron.Publish(squadron);
        End(!squadron.IsNull);
    }
}

/// <summary>Whether a pawn leads its squadron. The other members need no decisions of their own: they copy the leader.</summary>
public sealed class SquadronLeader : ConditionTask
{
    [Dependency] readonly World _World = null!;

    public required Variable<EntityAIData> Entity { get; init; }

    protected override bool OnCheck() => _World.Has<SquadronLeaderTag>(Entity.Value.Entity);
}

/// <summary>Tracks where a squadron's ship is, and keeps the last position when the ship has gone.</summary>
public sealed class UpdateDefencePoint : ActionTask
{
    [Dependency] readonly World _World = null!;

    public required Variable<EntityAIData> Squadron { get; init; }
    public required Variable<Vector3> DefencePoint { get; init; }

    protected override void OnStart()
    {
        if (_World.TryGetPosition(_World.OwnerOf(Squadron.Value.Entity), out var ship))
            DefencePoint.Value = ship;
        End(true);
    }
}

/// <summary>Finds where a squadron joins a circle above some unit: along a tangent from outside, straight from within.</summary>
public abstract class SquadronCalculateRadiusMovement : ActionTask
{
    /// <summary>Metres from the unit up to the circle.</summary>
    const float CircleHeight = 12;

    [Dependency] protected readonly World World = null!;

    public required Variable<EntityAIData> Squadron { get; init; }
    public required Variable<Vector3> TargetPosition { get; init; }

    /// <summary>Stays as it is when the unit has gone.</summary>
    public required Variable<Vector3> RadiusCenter { get; init; }

    public float Radius { get; init; } = 10;

    protected abstract Entity Circled { get; }

    protected sealed override void OnUpdate()
    {
        if (!World.TryGet(Squadron.Value.Entity, out WorldMatrix squadron))
            return;
        if (World.TryGetPosition(Circled, out var unit))
            RadiusCenter.Value = unit + Vectors.Up * CircleHeight;

        var centre = RadiusCenter.Value;
        var way = (centre - squadron.Position).WithY(0);
        var inwards = way.NormalizedOr(-squadron.Forward);
        float distance = way.Length();
        var outwards = -inwards;
        if (Radius < distance)
        {
            var tangent = Rotations.Euler(0, MathF.Asin(Radius / distance) * Maths.ToDegrees, 0).Rotate(inwards);
            outwards = new Vector3(tangent.Z, 0, -tangent.X);
        }

        TargetPosition.Value = centre + outwards * Radius;
        End(true);
    }
}

/// <summary>Finds where a squadron joins a circle above its own ship.</summary>
public sealed class SquadronCalculateParentRadius : SquadronCalculateRadiusMovement
{
    protected override Entity Circled => World.OwnerOf(Squadron.Value.Entity);
}

/// <summary>Finds where a squadron joins a circle above its target.</summary>
public sealed class SquadronCalculateTargetRadius : SquadronCalculateRadiusMovement
{
    public required Variable<EntityAIData> Target { get; init; }

    protected override Entity Circled => Target.Value.Entity;
}
