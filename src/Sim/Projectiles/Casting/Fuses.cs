/*
 * Sorts bodies into enemies, allies and a player's own for ProjectileCastHitSystem, which uses
 * SetsOff for fuses and the narrower tests for its rays and enemy grids.
 */
using Quill.Protocol;

namespace Zeph.Projectiles.Casting;

/// <summary>Decides what a projectile reacts to.</summary>
static class Fuses
{
    /// <summary>Only a living enemy sets off a fuse by coming near.</summary>
    public static bool SetsOff(this World world, Entity projectile, Entity body) =>
        world.IsLivingEnemy(body, world.Get<TeamData>(projectile).TeamID) && !world.IsOfSamePlayer(projectile, body);

    /// <summary>
    /// A body without a team or health is no enemy, and neither is a dead one.
    /// </summary>
    public static bool IsLivingEnemy(this World world, Entity body, byte team) =>
        world.TryGet(body, out TeamData other) && other.TeamID != team && world.Has<HealthData>(body) && !world.Has<DeadTag>(body);

    public static bool IsOfSameTeam(this World world, Entity projectile, Entity body) =>
        world.TryGet(body, out TeamData team) && team.TeamID == world.Get<TeamData>(projectile).TeamID;

    /// <summary>
    /// A body without an id belongs to no player, but the projectile itself must have one.
    /// </summary>
    public static bool IsOfSamePlayer(this World world, Entity projectile, Entity body) =>
        world.TryGet(body, out GameEntityId id) && id.Id.GetShortPlayerId() == world.Get<GameEntityId>(projectile).Id.GetShortPlayerId();
}
