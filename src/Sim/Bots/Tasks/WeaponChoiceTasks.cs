using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Names the first weapon group of the unit that passes a test; it fails, naming none, when no group does.</summary>
public abstract class ChooseWeaponGroup : InstantAction
{
    public const int NoGroup = -1;

    readonly List<Entity> _Order = [];

    public required Variable<int> SelectedWeaponGroupId { get; init; }

    public bool RandomOrder { get; init; }

    protected abstract bool FilterGroup(Entity group);

    protected sealed override bool Do()
    {
        SelectedWeaponGroupId.Value = NoGroup;
        if (!World.TryGetBuffer<SocketGroupElementData>(Unit, out var groups))
            return false;

        _Order.Clear();
        foreach (var group in groups)
            _Order.Insert(RandomOrder ? Tree.Random.Range(0, _Order.Count + 1) : _Order.Count, group.Entity);
        foreach (var group in _Order)
        {
            if (!World.TryGet(group, out SocketGroupId id) || !FilterGroup(group))
                continue;
            SelectedWeaponGroupId.Value = id.Id;
            return true;
        }

        return false;
    }
}

/// <summary>Chooses a loaded group that reaches the target, and outputs how to aim it.</summary>
public class ChooseWeaponForAttack : ChooseWeaponGroup
{
    public required Variable<EntityAIData> Target { get; init; }
    public required Variable<bool> UseTargetPrediction { get; init; }
    public required Variable<float> ProjectileSpeed { get; init; }

    protected override bool FilterGroup(Entity group)
    {
        var target = Target.Value.Entity;
        var weapon = World.FirstWeaponOf(group);
        bool fits = World.IsFiredByHand(group)
            && World.TryGet(group, out FocusingData focusing) && World.IsInLayers(target, focusing.FocusingTargetLayers)
            && World.TryGet(group, out WeaponRangeData range) && World.Distance(group, target) <= range.MaxRange
            && World.TryGet(group, out WeaponGroupData state) && state is { IsEmpty: false, IsRecharging: false }
            && World.Has<FiredProjectileData>(weapon);
        if (!fits)
            return false;

        UseTargetPrediction.Value = World.Has<TurretTag>(weapon);
        ProjectileSpeed.Value = World.ClosingSpeedOf(weapon, World.Distance(group, target));
        return true;
    }
}

/// <summary>Chooses a loaded group that reaches the target, but only of the kind that a lesson prefers, if it prefers one.</summary>
public class ChoosePrefferedWeaponForAttack : ChooseWeaponForAttack
{
    [Dependency] readonly AIService _AIService = null!;

    protected override bool FilterGroup(Entity group) => base.FilterGroup(group) && _AIService.TargetBotWeaponType switch
    {
        Bots.PreferredBotWeaponType.Cannon => World.Has<TurretTag>(World.FirstWeaponOf(group)),
        Bots.PreferredBotWeaponType.Rocket => World.Has<RocketLauncherTag>(World.FirstWeaponOf(group)),
        Bots.PreferredBotWeaponType.Torpedo => World.Has<UnguidedTorpedoLauncherTag>(World.FirstWeaponOf(group)),
        _ => true,
    };
}

/// <summary>Chooses a loaded group that could hit the target from where the unit lies now. Unguided weapons lead the target.</summary>
public sealed class ChooseWeaponThatBears : ChoosePrefferedWeaponForAttack
{
    /// <summary>The share of their range within which straight torpedoes are worth firing: from further off they are outrun.</summary>
    public Variable<float> TorpedoReach { get; init; } = new(1);

    protected override bool FilterGroup(Entity group)
    {
        var target = Target.Value.Entity;
        if (!base.FilterGroup(group) || !World.HasRoundFor(Unit, group, target))
            return false;

        var weapon = World.FirstWeaponOf(group);
        bool runsStraight = World.Has<UnguidedTorpedoLauncherTag>(weapon);
        UseTargetPrediction.Value |= runsStraight || World.Has<HeavyRocketData>(weapon);
        return !runsStraight || World.Distance(group, target) <= TorpedoReach.Value * World.Get<WeaponRangeData>(group).MaxRange;
    }
}

/// <summary>Chooses a loaded group that is made for the target, however far that is.</summary>
public sealed class ChooseLoadedWeapon : ChooseWeaponGroup
{
    public required Variable<EntityAIData> Target { get; init; }

    protected override bool FilterGroup(Entity group) =>
        World.IsMadeFor(group, Target.Value.Entity) && World.IsLoaded(World.FirstWeaponOf(group));
}

/// <summary>Chooses a launcher of fighting aircraft whose squadron is on board and ready.</summary>
public sealed class ChooseReadyLauncher : ChooseWeaponGroup
{
    protected override bool FilterGroup(Entity group)
    {
        var launcher = World.FirstWeaponOf(group);
        return World.LaunchesFightingAircraft(launcher) && World.IsLoaded(launcher) && !World.Get<ShootingStatusData>(launcher).IsActivated;
    }
}

/// <summary>Works out from how far a unit likes to fight: a share of the range of its first weapon against ships.</summary>
public sealed class FindFightingRange : InstantAction
{
    public Variable<float> Share { get; init; } = new(1);

    /// <summary>Metres. The task fails for a unit with a longer range.</summary>
    public Variable<float> Longest { get; init; } = new(float.PositiveInfinity);

    /// <summary>If one is given, only weapons that can be aimed at it count.</summary>
    public Variable<EntityAIData>? Target { get; init; }

    public required Variable<float> Output { get; init; }

    protected override bool Do()
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(Unit, out var groups))
            return false;
        foreach (var element in groups)
        {
            var group = element.Entity;
            bool hitsShips = World.TryGet(group, out FocusingData focusing) && (focusing.FocusingTargetType & FocusTargetType.Ship) != 0;

            // A flame boat's flamethrower fires automatically, but the boat has to bring it within reach.
            bool counts = World.IsFiredByHand(group) || World.Has<FlamethrowerTag>(World.FirstWeaponOf(group));
            bool suitsTarget = Target is null || World.IsInLayers(Target.Value.Entity, focusing.FocusingTargetLayers);
            if (!hitsShips || !counts || !suitsTarget || !World.TryGet(group, out WeaponRangeData range))
                continue;
            if (range.MaxRange > Longest.Value)
                return false;
            Output.Value = range.MaxRange * Share.Value;
            return true;
        }

        return false;
    }
}
