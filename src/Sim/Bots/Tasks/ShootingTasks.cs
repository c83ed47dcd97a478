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

/// <summary>Whether a weapon group has something left that it could fire at the target.</summary>
public sealed class HasRoundToFire : UnitCondition
{
    public required Variable<int> SelectedWeaponGroupId { get; init; }
    public required Variable<EntityAIData> Target { get; init; }

    protected override bool OnCheck() =>
        World.IsLiving(Unit) && World.HasRoundFor(Unit, World.GroupOf(Unit, SelectedWeaponGroupId.Value), Target.Value.Entity);
}

/// <summary>Whether a weapon group is loaded, whatever it could reach.</summary>
public sealed class IsLoaded : UnitCondition
{
    public required Variable<int> SelectedWeaponGroupId { get; init; }

    protected override bool OnCheck() =>
        World.IsLiving(Unit) && World.IsLoaded(World.FirstWeaponOf(World.GroupOf(Unit, SelectedWeaponGroupId.Value)));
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
