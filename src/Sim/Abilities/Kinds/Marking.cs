using Quill.Protocol;

namespace Zeph.Abilities.Kinds;

/// <summary>Whom a marking ability would mark. Its trigger asks the same question, so that no charge is spent on nothing.</summary>
static class Marking
{
    static readonly Query _Ships = Query.All<TransformData, TeamData, GameEntityId, MarkedTargetByPlayer, Detected>()
        .None<SatelliteTag, KilledTag, DeadTag>();

    /// <summary>The nearest detected enemy in reach that the ability's player has not marked yet, or the null entity.</summary>
    public static Entity NearestToMark(this World world, Entity ability)
    {
        var owner = world.OwnerOf(ability);
        var origin = world.Get<TransformData>(owner).Position;
        byte team = world.TeamOf(owner);
        byte player = world.Get<GameEntityId>(ability).Id.GetShortPlayerId();
        float reach = world.Get<MarkTargetAbility>(ability).Radius;

        var nearest = Entity.Null;
        float shortest = float.MaxValue;
        foreach (var ship in world.Each(_Ships))
        {
            if (world.TeamOf(ship) == team || world.IsMarkedBy(ship, player) || !IsDetected(world, ship, player, team))
                continue;

            float distance = Vector3.Distance(origin, world.Get<TransformData>(ship).Position);
            if (distance <= reach && distance < shortest)
                (nearest, shortest) = (ship, distance);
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
            if (detection.DetectedByShortPlayerId == player || detection.DetectedByTeam == team)
                return true;
        }
        return false;
    }
}
