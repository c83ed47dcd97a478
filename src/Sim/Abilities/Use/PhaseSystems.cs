namespace Zeph.Abilities.Use;

/// <summary>Stops the uses of dead pawns, except for abilities that work only after death.</summary>
public sealed class CheckAbilityOwnerDeadSystem : EntitySystem
{
    static readonly Query _Active = Query.All<ActiveAbility, AmmunitionData, RechargingData, OwnerData>().None<AfterDeathAbilityTag>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Active))
        {
            if (World.Has<DeadTag>(World.OwnerOf(ability)))
                World.StopUse(ability);
        }
    }
}

/// <summary>Sees to it that each use is prepared only once.</summary>
public sealed class FinishPreActivateAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, AbilityTag>())
            World.Remove<PreparationAbility>(ability);
    }
}

/// <summary>
/// Lets a use take effect at once; its delay shows only in its progress, which waits at 0. Another player's use always arrives late, and
/// starts at the progress that it has by now, unless it is over.
/// </summary>
public sealed class AbilityDelaySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ActivationAbility, AbilityTimeSettingsData, ActivationAbilityTimestamp>())
        {
            if (World.TicksSinceEnd(ability) > 0)
                continue;

            World.Remove<ActivationAbility>(ability);
            World.Add<ApplyAbility>(ability);
        }
    }
}

/// <summary>Updates the progress of each effect. It is 1 in exactly one frame of a use: the last.</summary>
public sealed class CalculateApplyAbilityProgressSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, AbilityTimeSettingsData, ActivationAbilityTimestamp>())
        {
            int elapsed = World.TicksSinceDelay(ability);
            if (elapsed < 0)
                continue;

            // Counted in whole ticks, as the stop is: in seconds a use could end just short of 1, and do nothing.
            int duration = World.Get<AbilityTimeSettingsData>(ability).DurationOfApply.SecondsToTicks();
            float progress = elapsed < duration ? (float)elapsed / duration : 1;
            ref var apply = ref World.Get<ApplyAbility>(ability);
            apply.Delta = Maths.AtLeast(progress - apply.Progress, 0);
            apply.Progress = progress;
        }
    }
}

/// <summary>Stops the uses whose time is up.</summary>
public sealed class StopActiveAbilitySystem : EntitySystem
{
    static readonly Query _Active =
        Query.All<ActiveAbility, AbilityTimeSettingsData, ActivationAbilityTimestamp, AmmunitionData, RechargingData>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Active))
        {
            if (World.TicksSinceEnd(ability) >= 0)
                World.StopUse(ability);
        }
    }
}

/// <summary>Forgets all requests, granted or not: none is kept for later.</summary>
public sealed class StopAbilityUseSystem : EntitySystem
{
    const int NoAbility = -1;

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<AbilityControlData>())
            World.Get<AbilityControlData>(pawn) = new AbilityControlData { AbilityIndex = NoAbility };
        foreach (var ability in World.Each<AbilityUseStatusData>())
            World.Get<AbilityUseStatusData>(ability).Use = false;
    }
}

/// <summary>Sees to it that each use is wound up only once.</summary>
public sealed class FinishStopAbilitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<AbilityStopTag, AbilityTag>())
            World.Remove<AbilityStopTag>(ability);
    }
}
