/*
 * Rebuilds each ability's status from its components, so nothing carries over from the last frame.
 * The first case that applies wins: blocked, active, reloading, then ready or out of ammunition.
 * PassiveAbilitySystem and UseAbilityRecommendationSystem act only on Ready.
 */
namespace Zeph.Abilities.Use;

/// <summary>Sums up each ability's state for its button, for bots and for abilities that trigger themselves.</summary>
public sealed class UpdateAbilityStatusSystem : EntitySystem
{
    static readonly Query _Abilities =
        Query.All<AbilityTag, AbilityStatusData, RechargingData, AmmunitionData, AbilityTimeSettingsData, ActivationAbilityTimestamp>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Abilities))
            World.Get<AbilityStatusData>(ability) = StatusOf(ability);
    }

    /// <summary>
    /// The normalized value is the share still left: 3 of 12 seconds gives 0.25. A total of zero
    /// gives 0 instead of a division by zero.
    /// </summary>
    static AbilityStatusData Countdown(AbilityStatus status, float secondsLeft, float seconds) =>
        new() { Status = status, CurrentValue = secondsLeft, CurrentValueNormalized = seconds > 0 ? secondsLeft / seconds : 0 };

    AbilityStatusData StatusOf(Entity ability)
    {
        // StartAbilityUseSystem can't grant an ability without this component, so it counts as
        // blocked whatever its cooldown or charges.
        if (!World.Has<AbilityUseStatusData>(ability))
            return new AbilityStatusData { Status = AbilityStatus.Blocked };

        // Tested before cooldown and ammunition, so a use that has spent the last charge still
        // shows as active.
        if (World.Has<ActiveAbility>(ability))
        {
            var times = World.Get<AbilityTimeSettingsData>(ability);
            float elapsed = Math.Max(World.TicksSinceUse(ability), 0).TicksToSeconds();
            return Countdown(AbilityStatus.Active, times.DurationOfApply - elapsed, times.ActivationDelay + times.DurationOfApply);
        }

        var cooldown = World.Get<RechargingData>(ability);
        if (cooldown.IsRecharging)
            return Countdown(AbilityStatus.Reloading, cooldown.RechargeTime, cooldown.RechargeCooldownTime);

        // Ready does not cover SuitsOwnerState, which the granting and passive systems check for
        // themselves.
        return World.Get<AmmunitionData>(ability).HasAmmunition
            ? new AbilityStatusData { Status = AbilityStatus.Ready, CurrentValueNormalized = 1 }
            : new AbilityStatusData { Status = AbilityStatus.NoAmmo };
    }
}
