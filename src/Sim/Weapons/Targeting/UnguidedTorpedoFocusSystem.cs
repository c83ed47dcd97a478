/*
 * Picks a target for each local group of torpedo tubes from its pawn's PossibleTarget buffer, on
 * updates when the pawn is due. GetFocusTarget filters the candidates by prey rules, range and
 * window, measuring to the point from MeetingPoint, and keeps the one with the best sum of
 * nearness, angle and a bonus for the present target. When none passes, the target becomes null.
 */
namespace Zeph.Weapons.Targeting;

/// <summary>A group of torpedo tubes takes the enemy that its spread can meet, judged by where that will be when they arrive.</summary>
public sealed class UnguidedTorpedoFocusSystem : EntitySystem
{
    const float StickyFactor = 0.8f;

    static readonly SightWindow _Window = new(HalfWidth: 20, HalfHeight: 30);

    static readonly Query _Groups =
        Query.All<UnguidedTorpedoGroupTag, SocketGroupId, LocalTag, OwnerData>().And<WeaponRangeData, FocusingData, TargetData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            var pawn = World.OwnerOf(group);
            // Between due updates the group keeps its last target.
            if (!World.IsDue(pawn))
                continue;

            ref var aim = ref World.Get<TargetData>(group);
            if (World.IsLiving(pawn))
                aim.Target = GetFocusTarget(group, pawn, aim.Target);
            else
                aim = default;
        }
    }

    /// <summary>All angles are taken from the ship, where the torpedoes start; only the axes are those of the sight.</summary>
    Entity GetFocusTarget(Entity group, Entity pawn, Entity current)
    {
        var focusing = World.Get<FocusingData>(group);
        float range = World.Get<WeaponRangeData>(group).MaxRange;
        // The first weapon's speed stands for the whole group.
        float speed = World.ProjectileSpeedOf(World.FirstWeaponOf(group));
        var sight = World.Get<SightData>(pawn);
        var origin = World.PositionOf(pawn);
        var window = _Window.Scaled(SightWindow.ZoomShareOf(World, pawn));
        var best = new BestCandidate();
        foreach (var possible in World.Buffer<PossibleTarget>(pawn))
        {
            var candidate = possible.Entity;
            if (!World.IsPreyFor(candidate, pawn, focusing))
                continue;

            var way = MeetingPoint(candidate, origin, speed) - origin;
            float distance = way.Length();
            // AngleAlong ignores the sign of a direction, so a ship dead astern would also measure
            // 0 degrees; the dot product rules it out.
            if (distance > range || Vector3.Dot(sight.Forward, way) <= 0)
                continue;

            bool isCurrent = candidate == current;
            float sideways = SightWindow.AngleAlong(sight.Right, way);
            float sidewaysNow = SightWindow.AngleAlong(sight.Right, World.AimPointOf(candidate, sight) - origin);
            float upwards = SightWindow.AngleAlong(sight.Up, way);
            // Being inside the width either now or on meeting is enough, but the height counts
            // only on meeting. Unzoomed, a new target must be within 27 degrees of height, the
            // present one within 30.
            if (MathF.Min(sideways, sidewaysNow) > window.HalfWidth || upwards > window.HeightFor(isCurrent))
                continue;

            float bonus = isCurrent ? StickyFactor : 0;
            // A candidate let in by its present bearing can score below zero for its width: 30
            // degrees on meeting gives 1.75 * (1 - 30 / 20) = -0.875.
            best.Offer(candidate, SightWindow.DistanceScore(distance) + window.AngleScore(sideways, upwards) + bonus);
        }

        return best.Entity;
    }

    Vector3 MeetingPoint(Entity candidate, Vector3 origin, float speed)
    {
        var position = World.PositionOf(candidate);
        // Without a speed there is no flight time to divide by, so the present position serves.
        return speed > 0 ? position + World.VelocityOf(candidate) * (Vector3.Distance(origin, position) / speed) : position;
    }
}
