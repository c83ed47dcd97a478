/*
 * Lets a passive ability mark the nearest detected enemy in reach. Initialization reads duration,
 * multiplier and radius from the stats; the trigger then searches at intervals and starts a use
 * once a ship is found. During the use the search is repeated, and its result gets a mark in its
 * buffer and a status effect sent to the room. Another system ages the marks and keeps the local
 * player's tag in step. The mark buffer ties these together: the search reads it to pass over
 * ships that the player has already marked.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;
using Zeph.Items.Stats;

namespace Zeph.Abilities.Kinds;

/// <summary>Marks an enemy, who then takes more damage.</summary>
public struct MarkTargetAbility : IComponent
{
    /// <summary>
    /// In seconds: it becomes a mark's Lifetime, which is lowered by DeltaTime, and is turned into
    /// ticks for the room.
    /// </summary>
    public float Duration;
    public float DamageMultiplier;
    public float Radius;
}

[AbilityKind(AbilityType.MarkTarget)]
public sealed class MarkTargetAbilityAuthoring : PassiveAbilityAuthoring<MarkTargetAbility>;

public sealed class MarkTargetAbilityInitializationSystem : KindInitializationSystem<MarkTargetAbility>
{
    protected override IAbilityData Read(StatsController stats, ref MarkTargetAbility ability)
    {
        ability.Duration = stats.GetStatValue<float>(AbilityStatId.EffectDuration);
        ability.DamageMultiplier = stats.GetStatValue<float>(AbilityStatId.DamageMult);
        ability.Radius = stats.GetStatValue<float>(AbilityStatId.Radius);
        // The three values stay in the component; none is copied into the returned data.
        return new MarkTargetAbilityData();
    }
}

/// <summary>A player's mark on this ship, with the seconds that it has left.</summary>
public struct MarkedTargetByPlayer : IBufferElement
{
    public byte ShortPlayerId;
    public float Lifetime;
    public float DamageMultiplier;
}

/// <summary>
/// Switched on and off in place, not added and removed, so a query must ask for its presence to
/// find ships where it is off.
/// </summary>
public struct MarkedTargetByLocalPlayerTag : IComponent, IEnableable;

/// <summary>Triggers the marking when there is a ship to mark. It looks for one at intervals.</summary>
public sealed class TryUsePassiveMarkTargetAbilitySystem : PassiveAbilitySystem<MarkTargetAbility>
{
    protected override bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger)
    {
        // The frame that brings the timer to zero still returns false. With a delay of 1 and
        // frames of 0.25, four frames count down and the fifth searches.
        if (trigger.CheckActivationTimer > 0)
        {
            trigger.CheckActivationTimer -= DeltaTime;
            return false;
        }

        // Restarted before the search, so that a failed search also waits out the delay instead of
        // running again in the next frame.
        trigger.CheckActivationTimer = trigger.CheckActivationDelay;
        return !World.NearestToMark(ability).IsNull;
    }
}

/// <summary>Marks one ship in each frame of a use. The mark strengthens this client's hits; the room only shows it.</summary>
public sealed class MarkTargetAbilitySystem : EntitySystem
{
    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, MarkTargetAbility, LocalTag>())
        {
            // The search runs anew here, as the ship found by the trigger is not handed on. A mark
            // added in one frame excludes its ship in the next, so a longer use moves on to other
            // ships.
            if (World.NearestToMark(ability) is { IsNull: false } ship)
                Mark(ship, World.Get<GameEntityId>(ability).Id, World.Get<MarkTargetAbility>(ability));
        }
    }

    void Mark(Entity ship, uint abilityId, in MarkTargetAbility mark)
    {
        World.Buffer<MarkedTargetByPlayer>(ship).Add(new MarkedTargetByPlayer
        {
            ShortPlayerId = abilityId.GetShortPlayerId(),
            Lifetime = mark.Duration,
            DamageMultiplier = mark.DamageMultiplier,
        });

        int now = World.Singleton<ServerTime>().ServerTimestamp;
        // EffectId is built from the ability alone, so effects of one ability on two ships differ
        // by TargetGameId, not by EffectId.
        var effect = new ApplyStatusEffectData
        {
            SourceGameId = abilityId,
            TargetGameId = World.Get<GameEntityId>(ship).Id,
            EffectId = $"{StatusEffectType.Mark}_{abilityId}",
            StartTimestamp = now,
            EndTimestamp = unchecked(now + mark.Duration.SecondsToTicks()),
        };
        _MessageSender.SendMessage(new ApplyStatusEffectMessage { Data = effect }, reliable: true);
    }
}

/// <summary>Lets marks run out, and keeps the tag on exactly those ships that bear one of the local player.</summary>
public sealed class TakingOffMarkSystem : EntitySystem
{
    static readonly Query _Markable = Query.All<MarkedTargetByPlayer>().Present<MarkedTargetByLocalPlayerTag>();

    protected override void OnUpdate()
    {
        byte localPlayer = World.Singleton<LocalPlayerData>().ShortPlayerId;
        foreach (var ship in World.Each(_Markable))
        {
            var marks = World.Buffer<MarkedTargetByPlayer>(ship);
            for (int i = marks.Count - 1; i >= 0; i--)
            {
                marks[i].Lifetime -= DeltaTime;
                if (marks[i].Lifetime <= 0)
                    marks.RemoveAt(i);
            }

            // Read after the expired marks are gone, so the tag goes off in the same frame as the
            // player's last mark. Comparing first limits Enable to real changes.
            bool isOwnMark = World.IsMarkedBy(ship, localPlayer);
            if (isOwnMark != World.IsEnabled<MarkedTargetByLocalPlayerTag>(ship))
                World.Enable<MarkedTargetByLocalPlayerTag>(ship, isOwnMark);
        }
    }
}

/// <summary>Finds the ship that a marking ability would mark. Its trigger asks the same question, so that no charge is wasted.</summary>
file static class Marking
{
    /// <summary>
    /// The mark buffer is required because Mark adds to it without a check, and GameEntityId
    /// because the message names the ship by it.
    /// </summary>
    static readonly Query _Ships = Query.All<TransformData, TeamData, GameEntityId, MarkedTargetByPlayer, Detected>()
        .None<SatelliteTag, KilledTag, DeadTag>();

    /// <summary>The nearest detected enemy in reach that the ability's player has not marked yet, or the null entity.</summary>
    public static Entity NearestToMark(this World world, Entity ability)
    {
        var owner = world.OwnerOf(ability);
        var origin = world.Get<TransformData>(owner).Position;
        byte team = world.TeamOf(owner);
        // Taken from the ability's id just as Mark does when it writes ShortPlayerId. The two must
        // agree, or a ship already marked would be chosen again.
        byte player = world.Get<GameEntityId>(ability).Id.GetShortPlayerId();
        float reach = world.Get<MarkTargetAbility>(ability).Radius;

        var nearest = Entity.Null;
        float shortest = float.MaxValue;
        foreach (var ship in world.Each(_Ships))
        {
            if (world.TeamOf(ship) == team || world.IsMarkedBy(ship, player) || !IsDetected(world, ship, player, team))
                continue;

            float distance = Vector3.Distance(origin, world.Get<TransformData>(ship).Position);
            // A ship exactly at the radius counts, and of two equally near the first one stays.
            // With a reach of 300 and ships at 320, 250 and 180, the first is refused, the second
            // taken and the third replaces it.
            if (distance <= reach && distance < shortest)
            {
                nearest = ship;
                shortest = distance;
            }
        }
        return nearest;
    }

    public static bool IsMarkedBy(this World world, Entity ship, byte player)
    {
        foreach (var mark in world.Buffer<MarkedTargetByPlayer>(ship))
        {
            if (mark.ShortPlayerId == player)
                return true;
        }
        return false;
    }

    static bool IsDetected(World world, Entity ship, byte player, byte team)
    {
        foreach (var detection in world.Buffer<Detected>(ship))
        {
            // Detection by a teammate is enough; the player need not have found the ship in
            // person.
            if (detection.DetectedByShortPlayerId == player || detection.DetectedByTeam == team)
                return true;
        }
        return false;
    }
}
