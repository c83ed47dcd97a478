namespace Zeph.Abilities.Use;

/// <summary>The moments and phases of one use, on the room's clock.</summary>
public static class AbilityTimeline
{
    /// <summary>Spends a charge and begins a use, either this client's own or one that the room has reported.</summary>
    public static void BeginUse(this World world, Entity ability, int timestamp)
    {
        ref var charges = ref world.Get<AmmunitionData>(ability);
        charges.AmmunitionCount = charges.Infinity ? charges.AmmunitionCount : Math.Max(charges.AmmunitionCount - 1, 0);

        // The cooldown of another client's ability may lag a little here, but that client cannot have begun a use before it ended.
        world.Get<RechargingData>(ability).RechargeTime = 0;
        world.Get<ActivationAbilityTimestamp>(ability).Value = timestamp;
        world.Add<ActiveAbility>(ability);
        world.Add<ActivationAbility>(ability);
        world.Add<PreparationAbility>(ability);
    }

    /// <summary>Ends a use in any phase. The cooldown begins now, unless the last charge is spent.</summary>
    internal static void StopUse(this World world, Entity ability)
    {
        world.Remove<ActiveAbility>(ability);
        world.Remove<ActivationAbility>(ability);
        world.Remove<PreparationAbility>(ability);
        world.Remove<ApplyAbility>(ability);
        world.Add<AbilityStopTag>(ability);

        ref var cooldown = ref world.Get<RechargingData>(ability);
        if (!cooldown.IsRecharging && world.Get<AmmunitionData>(ability).HasAmmunition)
            cooldown.RechargeTime = cooldown.RechargeCooldownTime;
    }

    /// <summary>Seconds until the ability can be used again. During a use these are the rest of the use plus the whole cooldown.</summary>
    public static float SecondsToReady(this World world, Entity ability)
    {
        var cooldown = world.Get<RechargingData>(ability);
        return world.Has<ActiveAbility>(ability)
            ? cooldown.RechargeCooldownTime - world.TicksSinceEnd(ability).TicksToSeconds()
            : cooldown.RechargeTime;
    }

    internal static int TicksSinceUse(this World world, Entity ability) =>
        Maths.TicksBetween(world.Get<ActivationAbilityTimestamp>(ability).Value, world.Singleton<ServerTime>().ServerTimestamp);

    /// <summary>Negative while the activation delay runs.</summary>
    internal static int TicksSinceDelay(this World world, Entity ability) =>
        world.TicksSinceUse(ability) - world.Get<AbilityTimeSettingsData>(ability).ActivationDelay.SecondsToTicks();

    /// <summary>Negative while the use has time left.</summary>
    internal static int TicksSinceEnd(this World world, Entity ability) =>
        world.TicksSinceDelay(ability) - world.Get<AbilityTimeSettingsData>(ability).DurationOfApply.SecondsToTicks();

    /// <summary>Whether the pawn is in the state that the ability needs, alive or dead.</summary>
    internal static bool SuitsOwnerState(this World world, Entity ability) =>
        world.Has<AfterDeathAbilityTag>(ability) == world.Has<DeadTag>(world.OwnerOf(ability));

    /// <summary>Every client plays every use, but only the one that runs the ability may tell the room what it did.</summary>
    internal static bool IsRunHere(this World world, Entity ability) =>
        world.Has<LocalTag>(ability) || world.Has<AfterDeathLocalTag>(ability);
}
