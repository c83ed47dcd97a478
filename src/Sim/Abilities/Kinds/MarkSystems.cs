/*
 * Puts marks on ships and takes them off when their time is over. The first system picks a ship
 * through NearestToMark, adds a mark to its buffer and reports a status effect of the same
 * duration to the room. The second counts those marks down and sets the local player's tag from
 * what is left. They meet only in the ship's buffer, so a mark runs on without its ability.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using VantorDI;

namespace Zeph.Abilities.Kinds;

/// <summary>Marks one ship in each frame of a use. The mark strengthens this client's hits; the room only shows it.</summary>
public sealed class MarkTargetAbilitySystem : EntitySystem
{
    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, MarkTargetAbility, LocalTag>())
        {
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
        // The end wraps round instead of throwing when the sum passes the largest int, even in a
        // checked build.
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
    /// <summary>
    /// Present also admits ships whose tag is switched off; without them the tag could not be
    /// switched on here.
    /// </summary>
    static readonly Query _Markable = Query.All<MarkedTargetByPlayer>().Present<MarkedTargetByLocalPlayerTag>();

    protected override void OnUpdate()
    {
        byte localPlayer = World.Singleton<LocalPlayerData>().ShortPlayerId;
        foreach (var ship in World.Each(_Markable))
        {
            var marks = World.Buffer<MarkedTargetByPlayer>(ship);
            // Runs backwards because RemoveAt moves later marks down: removing index 1 of three
            // brings index 2 there, which has already been counted down.
            for (int i = marks.Count - 1; i >= 0; i--)
            {
                marks[i].Lifetime -= DeltaTime;
                if (marks[i].Lifetime <= 0)
                    marks.RemoveAt(i);
            }

            bool isOwnMark = World.IsMarkedBy(ship, localPlayer);
            if (isOwnMark != World.IsEnabled<MarkedTargetByLocalPlayerTag>(ship))
                World.Enable<MarkedTargetByLocalPlayerTag>(ship, isOwnMark);
        }
    }
}
