/*
 * Each update gives every local landing group a free point of its active zone, or the null entity.
 * GetFocusTarget first asks NearestInCone for the point closest to the sight's axis and gives up
 * without one; a point that scores best inside the window then takes precedence over it. The
 * group's previous target feeds into that score, so the result depends on what TargetData already
 * holds.
 */
namespace Zeph.Weapons.Targeting;

/// <summary>A landing group takes the free point of its zone that the pawn's sight points at.</summary>
public sealed class LandingFocusSystem : EntitySystem
{
    /// <summary>
    /// Added to the present point's score. Unzoomed, a rival at the same height must lie about 3.4
    /// degrees nearer sideways to win, as 1.75 * 3.4 / 20 is about 0.3.
    /// </summary>
    const float StickyFactor = 0.3f;

    /// <summary>The cosine of the cone, about 32 degrees, in which the nearest point is taken when none lies in the window.</summary>
    const float ConeCosine = 0.85f;

    static readonly SightWindow _Window = new(HalfWidth: 20, HalfHeight: 10);

    static readonly Query _Groups = Query.All<ActiveLandingZoneData, SocketGroupId, LocalTag, OwnerData, TargetData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            ref var aim = ref World.Get<TargetData>(group);
            aim.Target = GetFocusTarget(group, aim.Target);
        }
    }

    Entity GetFocusTarget(Entity group, Entity current)
    {
        var zone = World.Get<ActiveLandingZoneData>(group);
        var pawn = World.OwnerOf(group);
        if (zone.ActiveZoneId == ActiveLandingZoneData.NoZone
            || World.Has<OnLandingTask>(pawn)
            || !World.TryGet(pawn, out SightData sight)
            || !World.TryGetBuffer<LandingPointElement>(zone.ActiveZoneEntity, out var points))
            return Entity.Null;

        var fallback = NearestInCone(points, sight);
        if (fallback.IsNull)
            return Entity.Null;

        // Zooming narrows the window: a zoom range of 20 to 40 gives a share of 30 / 60, so 10 by
        // 5 degrees.
        var window = _Window.Scaled(SightWindow.ZoomShareOf(World, pawn));
        var best = new BestCandidate();
        foreach (var point in points)
        {
            var way = World.PositionOf(point.Entity) - sight.Position;
            float sideways = SightWindow.AngleAlong(sight.Right, way);
            float upwards = SightWindow.AngleAlong(sight.Up, way);
            if (IsFree(point.Entity) && sideways <= window.HalfWidth && upwards <= window.HalfHeight)
                best.Offer(point.Entity, window.AngleScore(sideways, upwards) + (point.Entity == current ? StickyFactor : 0));
        }

        return best.Entity.IsNull ? fallback : best.Entity;
    }

    Entity NearestInCone(Buffer<LandingPointElement> points, in SightData sight)
    {
        var nearest = Entity.Null;
        // Starting at the limit lets one comparison serve as both cone test and search; on a tie
        // the later point wins.
        float bestCosine = ConeCosine;
        foreach (var point in points)
        {
            float cosine = Vector3.Dot(sight.Forward, (World.PositionOf(point.Entity) - sight.Position).Normalized());
            if (IsFree(point.Entity) && cosine >= bestCosine)
            {
                nearest = point.Entity;
                bestCosine = cosine;
            }
        }

        return nearest;
    }

    /// <summary>
    /// This holds for the current target too, so a group drops its point once that carries a
    /// squadron's id.
    /// </summary>
    bool IsFree(Entity point) => World.Get<LandingPointData>(point).SquadronId == 0;
}
