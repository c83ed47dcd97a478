using Vantor.Behaviour;
using Zeph.Online.Matchmaking;

namespace Zeph.Bots.Tasks;

/// <summary>Asks for a weapon group, and ends when the unit has selected it.</summary>
public sealed class SelectWeaponGroup : UnitAction
{
    public required Variable<int> SelectedWeaponGroupId { get; init; }

    protected override void OnUpdate()
    {
        if (!World.TryGet(Unit, out GameEntityId unit))
            End(false);
        else if (World.TryGet(Unit, out SelectedWeaponGroupData selected) && selected.Id == SelectedWeaponGroupId.Value)
            End(true);
        else if (!IsRequestPending(unit.Id))
            World.CreateSelectedSocketGroupEntity(SelectedWeaponGroupId.Value, unit.Id);
    }

    bool IsRequestPending(uint gameId)
    {
        foreach (var request in World.Each<SelectedWeaponGroupData, TargetGameEntityId>())
        {
            if (World.Get<TargetGameEntityId>(request).Id == gameId)
                return true;
        }

        return false;
    }
}

/// <summary>Lets the trigger go.</summary>
public sealed class FinishShoot : InstantAction
{
    protected override bool Do() => World.PullTrigger(Unit, fire: false);
}

/// <summary>Holds the trigger for as long as it runs, so that no interruption can leave it pulled. It never ends on its own.</summary>
public sealed class HoldTrigger : UnitAction
{
    protected override void OnUpdate() => World.PullTrigger(Unit, fire: true);

    protected override void OnStop() => World.PullTrigger(Unit, fire: false);
}

/// <summary>
/// A question about a weapon group of the unit or of its wingmen. They come within range after their leader, who must hold the trigger for
/// them when it has fired its last round.
/// </summary>
public abstract class AmmunitionCondition : UnitCondition
{
    public required Variable<int> SelectedWeaponGroupId { get; init; }

    protected abstract bool HasRound(Entity pawn, Entity group);

    protected sealed override bool OnCheck()
    {
        if (!World.IsLiving(Unit))
            return false;
        if (HasRound(Unit, World.GroupOf(Unit, SelectedWeaponGroupId.Value)))
            return true;
        if (!World.TryGetBuffer<SquadronParticipantElement>(World.OwnerOf(Unit), out var members))
            return false;
        foreach (var member in members)
        {
            if (World.IsLiving(member.Entity) && HasRound(member.Entity, World.GroupOf(member.Entity, SelectedWeaponGroupId.Value)))
                return true;
        }

        return false;
    }
}

/// <summary>Whether a weapon group has something left that it could fire at the target.</summary>
public sealed class HasRoundToFire : AmmunitionCondition
{
    public required Variable<EntityAIData> Target { get; init; }

    protected override bool HasRound(Entity pawn, Entity group) => World.HasRoundFor(pawn, group, Target.Value.Entity);
}

/// <summary>Whether a weapon group is loaded, whatever it could reach. Drones are sent by their leader alone.</summary>
public sealed class IsLoaded : AmmunitionCondition
{
    protected override bool HasRound(Entity pawn, Entity group)
    {
        var weapon = World.FirstWeaponOf(group);
        return World.IsLoaded(weapon) && (pawn == Unit || !World.Has<KamikazeLauncherTag>(weapon));
    }
}

/// <summary>Whether the unit has runways, and aircraft in the air or on board: it then leaves the fighting to those.</summary>
public sealed class IsCarrierWithAircraft : UnitCondition
{
    protected override bool OnCheck()
    {
        if (!World.Has<RunwayElement>(Unit))
            return false;
        foreach (var group in World.Buffer<SocketGroupElementData>(Unit))
        {
            var state = World.Get<WeaponGroupData>(group.Entity);
            if (World.LaunchesFightingAircraft(World.FirstWeaponOf(group.Entity)) && (state.IsActivated || !state.IsEmpty))
                return true;
        }

        return false;
    }
}

/// <summary>Succeeds in matches that are hard enough for bots to launch what they carry.</summary>
public sealed class CheckCanPawnLaunch : ActionTask
{
    [Dependency] readonly GameDifficultyService? _GameDifficultyService;

    protected override void OnStart() => End(_GameDifficultyService is { AICanLaunchPawn: true });
}
