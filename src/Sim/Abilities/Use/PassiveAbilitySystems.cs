using Zeph.Abilities.Kinds;

namespace Zeph.Abilities.Use;

/// <summary>
/// Asks for the abilities of one kind that have no button, as a button would, when they are ready and their moment has come.
/// A pawn holds one request: of two in a frame, the earlier is made again in the next.
/// </summary>
/// <param name="kinds">The components of the kinds that the system watches.</param>
public abstract class PassiveAbilitySystem(params Type[] kinds) : EntitySystem
{
    readonly Query _Watched =
        Query.All<PassiveAbilityTag, AbilityStatusData, AbilityIndexData, OwnerData>().None<ApplyAbility>().Any(kinds);

    protected sealed override void OnUpdate()
    {
        foreach (var ability in World.Each(_Watched))
        {
            if (World.Get<AbilityStatusData>(ability).Status != AbilityStatus.Ready || !World.SuitsOwnerState(ability))
                continue;
            if (!IsTriggered(ability, ref World.Get<PassiveAbilityTag>(ability)))
                continue;

            int index = World.Get<AbilityIndexData>(ability).Index;
            World.Get<AbilityControlData>(World.OwnerOf(ability)) = new AbilityControlData { Activate = true, AbilityIndex = index };
        }
    }

    protected virtual bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger) => true;
}

/// <summary>As soon as its ship has sunk.</summary>
public sealed class TryUsePassiveBranderAbilitySystem() : PassiveAbilitySystem(typeof(BranderAbility));

/// <summary>Whenever it is ready.</summary>
public sealed class TryUsePassiveFireRaiserAbilitySystem() : PassiveAbilitySystem(typeof(FireRaiserAbility));

/// <summary>Whenever it is ready.</summary>
public sealed class TryUsePassiveGhostTriggerAbilitySystem() : PassiveAbilitySystem(typeof(GhostTriggerAbility));

/// <summary>Whenever it is ready.</summary>
public sealed class TryUsePassiveMineSpawnerAbilitySystem() : PassiveAbilitySystem(typeof(MineSpawnerAbility));

/// <summary>When so many missiles fly at its targets.</summary>
public sealed class TryUsePassiveFlareAbilitySystem() : PassiveAbilitySystem(typeof(FlareAbility))
{
    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        int missiles = 0;
        foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
        {
            if (World.Has<DeadTag>(target.ApplyTarget) || !World.TryGet(target.ApplyTarget, out ProjectileDangerAlertData danger))
                continue;

            missiles += danger.MissileDangers;
            if (missiles >= trigger.TriggerValue)
                return true;
        }
        return false;
    }
}

/// <summary>When the room has confirmed that one of its targets is down to such a share of its health.</summary>
public sealed class TryUsePassiveHealAbilitySystem() : PassiveAbilitySystem(typeof(InstantHealAbility), typeof(LongHealAbility))
{
    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
        {
            if (World.Has<DeadTag>(target.ApplyTarget) || !World.TryGet(target.ApplyTarget, out HealthData health))
                continue;
            if (health.MaxHealth > 0 && health.HealthApproved / health.MaxHealth <= trigger.TriggerValue)
                return true;
        }
        return false;
    }
}

/// <summary>When it finds a ship to mark; it looks for one every so many seconds.</summary>
public sealed class TryUsePassiveMarkTargetAbilitySystem() : PassiveAbilitySystem(typeof(MarkTargetAbility))
{
    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        if (trigger.CheckActivationTimer > 0)
        {
            trigger.CheckActivationTimer -= DeltaTime;
            return false;
        }

        trigger.CheckActivationTimer = trigger.CheckActivationDelay;
        return !World.NearestToMark(ability).IsNull;
    }
}
