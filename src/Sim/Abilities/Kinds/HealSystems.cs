using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using VantorDI;
using Zeph.Abilities.Use;

namespace Zeph.Abilities.Kinds;

/// <summary>What both repairs share. Each shows at once on every client, and counts when the room has heard of it from its user.</summary>
public abstract class HealingSystem : EntitySystem
{
    static readonly Query _Repairable = Query.All<InputDamage, HealthData, TransformData, GameEntityId>();

    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected bool CanBeRepaired(Entity target) => World.Matches(target, _Repairable);

    /// <summary>Asks the room to put out the fires and stop the leaks of the ability's targets.</summary>
    protected void ClearNegativeEffects(Entity ability)
    {
        if (!World.IsRunHere(ability))
            return;

        foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
        {
            if (World.TryGet(target.ApplyTarget, out GameEntityId id))
                _MessageSender.SendMessage(new ClearNegativeStatusMessage { GameId = id.Id }, reliable: true);
        }
    }

    /// <param name="share">Of the target's full health.</param>
    protected void Repair(Entity ability, Entity target, float share, int timestamp)
    {
        float amount = share * World.Get<HealthData>(target).MaxHealth;
        World.Hurt(target, World.Get<GameEntityId>(ability).Id, -amount, timestamp);
        if (!World.IsRunHere(ability))
            return;

        uint targetId = World.Get<GameEntityId>(target).Id;
        var message = new HealDataMessage { HealTargetId = targetId, HealAmount = amount, HealTimestamp = timestamp };
        _MessageSender.SendMessage(message, reliable: true);
    }
}

/// <summary>An instant repair begins with the end of all fires and leaks.</summary>
public sealed class PreInstantHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, InstantHealAbility, AbilityApplyTargetData>())
            ClearNegativeEffects(ability);
    }
}

/// <summary>So does a long repair, which also counts its ticks anew.</summary>
public sealed class PreLongHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, LongHealAbility, AbilityApplyTargetData>())
        {
            ClearNegativeEffects(ability);
            World.Get<LongHealAbility>(ability).AppliedHealCount = 0;
        }
    }
}

/// <summary>Repairs all targets in the last frame of the use.</summary>
public sealed class InstantHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, InstantHealAbility, AbilityApplyTargetData>())
        {
            if (World.Get<ApplyAbility>(ability).Progress < 1)
                continue;

            float share = World.Get<InstantHealAbility>(ability).HealAmount;
            foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
            {
                if (CanBeRepaired(target.ApplyTarget))
                    Repair(ability, target.ApplyTarget, share, World.Get<ActivationAbilityTimestamp>(ability).Value);
            }
        }
    }
}

/// <summary>Repairs the first living target in equal ticks, from the first frame of the use to its last.</summary>
public sealed class LongHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var ability in World.Each<ApplyAbility, LongHealAbility, AbilityApplyTargetData>())
        {
            ref var heal = ref World.Get<LongHealAbility>(ability);
            int reached = (int)(World.Get<ApplyAbility>(ability).Progress * (heal.HealCount - 1)) + 1;
            int due = Math.Min(reached, heal.HealCount) - heal.AppliedHealCount;
            if (due <= 0)
                continue;

            foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
            {
                if (!CanBeRepaired(target.ApplyTarget))
                    continue;

                heal.AppliedHealCount += due;
                Repair(ability, target.ApplyTarget, heal.HealAmount * due / heal.HealCount, now);
                break;
            }
        }
    }
}
