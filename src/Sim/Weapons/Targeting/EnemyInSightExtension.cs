namespace Zeph.Weapons.Targeting;

/// <summary>Picks the enemy that a pawn's sight points at.</summary>
public static class EnemyInSightExtension
{
    /// <summary>The score by which another target must beat the present one.</summary>
    const float StickyFactor = 0.15f;

    /// <summary>The share of the zoom's narrowing that the window does not follow.</summary>
    const float ZoomRelief = 0.75f;

    static readonly SightWindow _Window = new(HalfWidth: 20, HalfHeight: 10);

    /// <summary>The null entity when the sight points at no enemy in these layers.</summary>
    public static Entity EnemyInSight(this World world, Entity pawn, FocusLayerType layers, Entity current = default)
    {
        if (!world.TryGet(pawn, out SightData sight) || !world.TryGetBuffer<PossibleTarget>(pawn, out var possibleTargets))
            return Entity.Null;

        var window = _Window.Scaled(float.Lerp(SightWindow.ZoomShareOf(world, pawn), 1, ZoomRelief));
        var best = new BestCandidate();
        foreach (var possible in possibleTargets)
        {
            var candidate = possible.Entity;
            if (!CanBeFocused(world, candidate, layers) || !world.AreEnemies(pawn, candidate))
                continue;

            var way = world.AimPointOf(candidate, sight) - sight.Position;
            float distance = way.Length();
            if (distance > SightWindow.DetectionDistance || Vector3.Dot(sight.Forward, way) <= 0)
                continue;

            bool isCurrent = candidate == current;
            float sideways = SightWindow.AngleAlong(sight.Right, way);
            float upwards = SightWindow.AngleAlong(sight.Up, way);
            if (sideways > window.HalfWidth || upwards > window.HeightFor(isCurrent)
                || !SightWindow.IsInPicture(world, pawn, sideways, upwards, distance))
                continue;

            float bonus = isCurrent ? StickyFactor : 0;
            best.Offer(candidate, SightWindow.DistanceScore(distance) + window.AngleScore(sideways, upwards) + bonus);
        }

        return best.Entity;
    }

    /// <remarks>Missiles are most of what a pawn sees in a fight, so they are ruled out first.</remarks>
    static bool CanBeFocused(World world, Entity candidate, FocusLayerType layers) =>
        !world.Has<ProjectileTimings>(candidate)
        && world.IsInLayers(candidate, layers)
        && world.Has<WorldMatrix>(candidate)
        && !world.Has<FocusDisableTag>(candidate);
}
