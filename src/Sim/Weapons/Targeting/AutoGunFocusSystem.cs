namespace Zeph.Weapons.Targeting;

/// <summary>
/// Automatic guns take the nearest enemy in range that they can hit, and stay on it; of rockets, only one that they can still reach.
/// </summary>
public sealed class AutoGunFocusSystem : EntitySystem
{
    /// <summary>A rocket must have this many times the shells' time of flight still ahead of it.</summary>
    const float InterceptionMargin = 1.2f;

    static readonly Query _Groups =
        Query.All<AutoAimWeaponTag, SocketGroupId, LocalTag, OwnerData>().And<WeaponRangeData, FocusingData, TargetData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            var pawn = World.OwnerOf(group);
            ref var aim = ref World.Get<TargetData>(group);
            aim.Target = World.IsLiving(pawn) ? GetFocusTarget(group, pawn, aim.Target) : Entity.Null;
            aim.TargetPosition = aim.Target.IsNull ? Vector3.Zero : World.PositionOf(aim.Target);
        }
    }

    Entity GetFocusTarget(Entity group, Entity pawn, Entity current)
    {
        var focusing = World.Get<FocusingData>(group);
        float range = World.Get<WeaponRangeData>(group).MaxRange;
        var origin = World.PositionOf(pawn);
        var seen = World.Buffer<PossibleTarget>(pawn);
        if (seen.Includes(current) && World.IsPreyFor(current, pawn, focusing) && CanHit(current))
            return current;

        var best = new BestCandidate();
        foreach (var possible in seen)
        {
            var candidate = possible.Entity;
            if (World.IsPreyFor(candidate, pawn, focusing) && CanHit(candidate)
                && (!World.Has<RocketProjectileTag>(candidate) || CanIntercept(group, origin, candidate)))
                best.Offer(candidate, Maths.Clamp01(1 - DistanceTo(candidate) / range));
        }

        return best.Entity;

        float DistanceTo(Entity candidate) => Vector3.Distance(origin, World.PositionOf(candidate));

        bool CanHit(Entity candidate) => DistanceTo(candidate) <= range && CanTurnTo(group, candidate) && !IsBehindLand(pawn, candidate);
    }

    bool CanTurnTo(Entity group, Entity candidate)
    {
        foreach (var gun in World.Buffer<SocketItemElementData>(group))
        {
            if (World.CanTurnTo(gun.Entity, World.PositionOf(candidate)))
                return true;
        }

        return false;
    }

    /// <summary>Comrades see aircraft that hills hide from the guns. Rockets are many, and come to the ship by themselves.</summary>
    bool IsBehindLand(Entity pawn, Entity candidate) =>
        !World.Has<RocketProjectileTag>(candidate) && !World.HasLineOfFire(pawn, candidate);

    bool CanIntercept(Entity group, Vector3 origin, Entity rocket)
    {
        if (!World.TryGet(rocket, out ProjectileTrajectoryTargetData goal) || !World.TryGet(rocket, out SpeedData flight))
            return false;

        float shellSeconds = Vector3.Distance(origin, goal.Position) / World.ProjectileSpeedOf(World.FirstWeaponOf(group));
        float rocketSeconds = Vector3.Distance(World.PositionOf(rocket), goal.Position) / flight.Speed;
        return InterceptionMargin * shellSeconds < rocketSeconds;
    }
}
