namespace Zeph.Weapons.Targeting;

/// <summary>What every choice of a target asks about an entity that a pawn can see.</summary>
static class Candidates
{
    /// <summary>Whether it is a living enemy of a kind and in a layer that the weapons are made for.</summary>
    public static bool IsPreyFor(this World world, Entity candidate, Entity pawn, in FocusingData weapons) =>
        world.TryGet(candidate, out FocusData focus)
        && (focus.FocusLayer & weapons.FocusingTargetLayers) != 0
        && (focus.FocusTargetType & weapons.FocusingTargetType) != 0
        && world.Has<WorldMatrix>(candidate)
        && !world.Has<DeadTag>(candidate)
        && world.AreEnemies(pawn, candidate);

    /// <summary>The point along its hull that is nearest to the line of sight.</summary>
    public static Vector3 AimPointOf(this World world, Entity candidate, in SightData sight)
    {
        ref readonly var place = ref world.Get<WorldMatrix>(candidate);
        return world.TryGet(candidate, out AimRailData rail)
            ? rail.Raycast(world, place.Forward, sight.Position, sight.Forward)
            : place.Position;
    }
}
