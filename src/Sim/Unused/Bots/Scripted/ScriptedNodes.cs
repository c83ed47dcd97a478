/*
 * Provides steps for behaviour trees that control one unit through the blackboard.
 * ChooseMainPawnNode stores the player's ship under ControlledEntity; the nodes that look, steer,
 * select or shoot read it back through Unit, so an entity must be stored there before they run.
 * ScriptletAIController stores one itself before it builds its tree. Steps that wait for an effect
 * return Running and ask again on the next run.
 */
using Quill.BehaviourTrees;
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Bots.Tasks;
using Zeph.Signals;

namespace Zeph.Bots.Scripted;

/// <summary>A step of a scripted unit. It fails once the unit is gone.</summary>
[UnusedByGame(Instead = "Vantor.Behaviour.ActionTask")]
public abstract class ActionNode : Task
{
    [Dependency] protected readonly World World = null!;

    /// <summary>
    /// Looked up afresh on each use, so a newly chosen ship counts at once; a missing blackboard or
    /// entry gives Entity.Null.
    /// </summary>
    protected Entity Unit => Blackboard?.Get<EntityAIData>(BlackboardConstants.ControlledEntity)?.Entity ?? Entity.Null;

    protected static TaskStatus Done(bool success) => success ? TaskStatus.Success : TaskStatus.Failure;
}

/// <summary>Asks for control of the player's ship on every tick until it has it.</summary>
[UnusedByGame]
public sealed class ChooseMainPawnNode : ActionNode
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override TaskStatus Run()
    {
        if (Blackboard?.Get<IdAIData>(BlackboardConstants.IdAIData) is not { } player)
            return TaskStatus.Failure;
        var ship = World.MainPawnOf(player.ShortPlayerId);
        if (ship.IsNull)
            return TaskStatus.Failure;
        // The signal below only asks for control; this tag, seen on a later run, shows that it was
        // granted.
        if (World.Has<ControlTag>(ship))
        {
            Blackboard.Set(BlackboardConstants.ControlledEntity, new EntityAIData { Entity = ship });
            return TaskStatus.Success;
        }

        _SignalBus.FireSignal(new ChangeControlIntentionSignal(World.Get<GameEntityId>(ship).Id, Delay: 0, PawnChoice.RequestLifetime));
        return TaskStatus.Running;
    }
}

/// <summary>Looks at a player's first pawn.</summary>
[UnusedByGame]
public sealed class LookAt : ActionNode
{
    const float EyeHeight = 5;

    [Dependency] readonly IPawnService _PawnService = null!;

    public byte TargetShortPlayerId { get; init; }

    public override TaskStatus Run()
    {
        if (_PawnService.GetPlayerPawns(TargetShortPlayerId) is not [var first, ..]
            || !World.TryGet(World.Find<GameEntityId>(first), out TransformData target) || !World.TryGet(Unit, out TransformData own))
        {
            return TaskStatus.Failure;
        }

        // The direction is measured from the raised eye, so a target at the unit's own height is
        // looked at slightly downwards: at 50 m it lies 5 m below the eye, about 6 degrees.
        var eye = own.Position + Vectors.Up * EyeHeight;
        World.Look(Unit, eye, (target.Position - eye).Normalized());
        return TaskStatus.Success;
    }
}

/// <summary>Sets rudder (x) and throttle (y).</summary>
[UnusedByGame]
public sealed class MoveNode : ActionNode
{
    public Vector2 Input { get; init; }

    public override TaskStatus Run()
    {
        World.Drive(Unit, Input);
        // Success means only that the unit exists, not that it has moved.
        return Done(World.Exists(Unit));
    }
}

/// <summary>Asks for a weapon group on every tick until the unit has selected it.</summary>
[UnusedByGame]
public sealed class SelectWeaponGroup : ActionNode
{
    public byte GroupId { get; init; }

    public override TaskStatus Run()
    {
        if (!World.TryGet(Unit, out GameEntityId unit))
            return TaskStatus.Failure;
        // Checked before asking, so that no further request is created once the group is selected.
        if (World.TryGet(Unit, out SelectedWeaponGroupData selected) && selected.Id == GroupId)
            return TaskStatus.Success;
        World.CreateSelectedSocketGroupEntity(GroupId, unit.Id);
        return TaskStatus.Running;
    }
}

/// <summary>Pulls the trigger for good.</summary>
[UnusedByGame]
public sealed class Shoot : ActionNode
{
    public override TaskStatus Run() => Done(World.PullTrigger(Unit, fire: true));
}

/// <summary>Succeeds half of the time.</summary>
[UnusedByGame]
public sealed class PlayDice : ActionNode
{
    public override TaskStatus Run() => Done(SeededRandom.Shared.Chance(0.5f));
}
