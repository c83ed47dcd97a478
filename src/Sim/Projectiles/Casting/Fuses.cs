using Quill.Protocol;

namespace Zeph.Projectiles.Casting;

/// <summary>What a projectile takes notice of.</summary>
static class Fuses
{
    /// <summary>Only a living enemy sets off a fuse by coming near.</summary>
    public static bool SetsOff(this World world, Entity projectile, Entity body) =>
        world.Has<HealthData>(body) && !world.Has<DeadTag>(body) && world.Has<TeamData>(body)
        && !world.IsOfSameTeam(projectile, body) && !world.IsOfSameSquadron(projectile, body);

    public static bool IsOfSameTeam(this World world, Entity projectile, Entity body) =>
        world.TryGet(body, out TeamData team) && team.TeamID == world.Get<TeamData>(projectile).TeamID;

    public static bool IsOfSameSquadron(this World world, Entity projectile, Entity body) =>
        world.TryGet(body, out GameEntityId id) && id.Id.GetSquadronId() == world.Get<GameEntityId>(projectile).Id.GetSquadronId();
}
