using Quill.Online.Rooms;
using Quill.Protocol.Messages;

namespace Zeph.Abilities.Use;

/// <summary>Shared by both repairs. A repair shows at once on every client, and counts once its user has reported it to the room.</summary>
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

        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
        {
            if (World.TryGet(target.ApplyTarget, out GameEntityId id))
                _MessageSender.SendMessage(new ClearNegativeStatusMessage { GameId = id.Id, RepairTimestamp = now }, reliable: true);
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

/// <summary>Triggers a repair when the room has confirmed that a target's share of health is low enough.</summary>
public sealed class TryUsePassiveHealAbilitySystem : PassiveAbilitySystem<HealAbilityTag>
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
