using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;
using Zeph.Items.Stats;

namespace Zeph.Abilities.Kinds;

/// <summary>Marks where unseen enemies are, for some seconds.</summary>
public struct GhostTriggerAbility : IComponent
{
    public float Duration;
}

/// <summary>The sweep that finds unseen enemies.</summary>
[AbilityKind(AbilityType.GhostTrigger)]
public sealed class GhostTriggerAbilityAuthoring : PassiveAbilityAuthoring<GhostTriggerAbility>;

public sealed class GhostTriggerAbilityInitializationSystem : KindInitializationSystem<GhostTriggerAbility>
{
    protected override IAbilityData Read(StatsController stats, ref GhostTriggerAbility ability)
    {
        ability.Duration = stats.GetStatValue<float>(AbilityStatId.EffectDuration);

        // The protocol has an empty record for this kind. New kinds need none and return null.
        return new GhostTriggerAbilityData();
    }
}

/// <summary>Triggers the sweep whenever it is ready.</summary>
public sealed class TryUsePassiveGhostTriggerAbilitySystem : PassiveAbilitySystem<GhostTriggerAbility>;

/// <summary>Leaves a ghost on every enemy ship, however far away or well hidden, in place of an older one.</summary>
public sealed class GhostTriggerAbilitySystem : EntitySystem
{
    static readonly Query _Ships = Query.All<ShipTag, TransformData, TeamData>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, GhostTriggerAbility, LocalTag>())
        {
            if (World.TicksSinceUse(ability) == 0)
                Log.Info("trigger ghost");

            // Ghosts show what the local player knows. A bot's sweep leaves none, since it is chance which player's client runs the bot.
            byte user = World.Get<GameEntityId>(ability).Id.GetShortPlayerId();
            if (!World.TryGetSingleton(out LocalPlayerData player) || player.ShortPlayerId != user)
                continue;

            foreach (var ship in World.Each(_Ships))
            {
                if (World.TeamOf(ship) != player.Team)
                    World.LeaveGhost(ship, World.Get<GhostTriggerAbility>(ability).Duration);
            }
        }
    }
}
