using Vantor.Bodies;
using Zeph.Projectiles.Ballistic;
using Zeph.Projectiles.Casting;
using Zeph.Weapons.Targeting;

namespace Zeph.Bots.Tasks;

/// <summary>What a bot knows of its weapons.</summary>
static class Gunnery
{
    /// <summary>The distance in metres for which a bot's error of aim is given.</summary>
    const float AimErrorDistance = 100;

    /// <summary>Metres that a dropped torpedo goes down before it runs level, and those ahead at which it is deepest.</summary>
    const float PlungeDepth = 3, PlungeLength = 6;

    /// <summary>Metres that a torpedo keeps from the middle line of a friend's hull.</summary>
    const float FriendlyMargin = 5;

    static readonly Query _Ships = Query.All<ShipTag, TeamData, GameEntityId, WorldMatrix>().None<DeadTag>();

    /// <summary>Whether some weapon of a group is loaded and could be fired at the target from where the unit lies.</summary>
    public static bool HasRoundFor(this World world, Entity unit, Entity group, Entity target)
    {
        if (!Reaches(world, unit, group, target) || !world.TryGetBuffer<SocketItemElementData>(group, out var weapons))
            return false;

        bool isDived = world.IsUnderWater(unit);
        foreach (var element in weapons)
        {
            var weapon = element.Entity;
            if (world.IsLoaded(weapon) && (!isDived || world.Has<UnderwaterFireTag>(weapon)) && CanPointAt(world, unit, weapon, target))
                return world.HasWaterToRun(unit, weapon, target);
        }

        return false;
    }

    /// <summary>Whether some weapon that is fired by hand is loaded and could be fired at the target from where the unit lies.</summary>
    public static bool HasRoundFor(this World world, Entity unit, Entity target)
    {
        if (!world.TryGetBuffer<SocketGroupElementData>(unit, out var groups))
            return false;
        foreach (var group in groups)
        {
            if (world.IsFiredByHand(group.Entity) && world.HasRoundFor(unit, group.Entity, target))
                return true;
        }

        return false;
    }

    /// <summary>Whether a group that is fired by hand could be fired at the target, however far that is, once it is loaded.</summary>
    public static bool IsMadeFor(this World world, Entity group, Entity target) => world.IsFiredByHand(group)
        && world.TryGet(group, out FocusingData focusing) && world.IsInLayers(target, focusing.FocusingTargetLayers);

    /// <summary>Whether the target lies in the open and within range of some weapon, loaded or not, that is fired by hand.</summary>
    public static bool HasInReach(this World world, Entity unit, Entity target)
    {
        if (!world.HasLineOfFire(unit, target) || !world.TryGetBuffer<SocketGroupElementData>(unit, out var groups))
            return false;
        foreach (var group in groups)
        {
            if (world.IsFiredByHand(group.Entity) && Reaches(world, unit, group.Entity, target))
                return true;
        }

        return false;
    }

    /// <summary>Whether a torpedo has a free way from where it falls to where it meets the target. Any other weapon needs none.</summary>
    public static bool HasWaterToRun(this World world, Entity unit, Entity weapon, Entity target)
    {
        if (!world.Has<TorpedoLauncherTag>(weapon) && !world.Has<UnguidedTorpedoLauncherTag>(weapon))
            return true;

        var tubes = world.PositionOf(unit);
        var meeting = GetPredictedPosition(
            world.PositionOf(target), world.VelocityOf(target).WithY(0), tubes, world.ProjectileSpeedOf(weapon));
        var deepest = tubes + (meeting - tubes).WithY(0).Normalized() * PlungeLength;

        // Torpedoes of a dived boat rise to the surface at once, unless they chase another one.
        var start = world.IsUnderWater(target) ? InWater(tubes) : tubes.WithY(0);
        return !world.Bodies.CastRay(tubes, deepest.WithY(-PlungeDepth), UnitReadings.Land, out _)
            && !world.Bodies.CastRay(start, InWater(meeting), UnitReadings.Land, out _)
            && !MeetsFriend(world, unit, tubes, meeting, world.ProjectileSpeedOf(weapon));
    }

    /// <summary>False for launchers of troops or of their transports, and for weapons.</summary>
    public static bool LaunchesFightingAircraft(this World world, Entity item) =>
        world.Has<PawnLauncher>(item) && !world.Has<LandingLauncher>(item) && !world.Has<LandingMotherShipPawnLauncher>(item);

    /// <summary>Metres over the sea that a weapon's projectile covers in a second; a mortar's takes as long for any distance.</summary>
    public static float ClosingSpeedOf(this World world, Entity weapon, float distance)
    {
        float speed = world.ProjectileSpeedOf(weapon);
        return world.Has<MortarTag>(weapon) && world.TryGet(world.Get<FiredProjectileData>(weapon).ProjectileEntity, out CannonGravityFactor pull)
            ? distance / Lob.SecondsTo(height: 0, climb: speed, BodySpace.EarthGravity * pull.Value)
            : speed;
    }

    /// <summary>Where a target in steady motion will be when a shot from a place arrives.</summary>
    public static Vector3 GetPredictedPosition(Vector3 target, Vector3 velocity, Vector3 from, float projectileSpeed)
    {
        if (projectileSpeed <= 0)
            return target;

        // The second round matters for torpedoes, which are hardly faster than what they chase.
        var meeting = target + velocity * FlightTime(from, target, projectileSpeed);
        return target + velocity * FlightTime(from, meeting, projectileSpeed);
    }

    /// <summary>By how much a bot misses at each metre of distance.</summary>
    /// <param name="aimError">Metres by which it may be off, for each 100 m.</param>
    public static Vector3 DrawAimError(ref SeededRandom dice, float aimError) =>
        dice.InsideUnitCircle().AtHeight(0) * aimError / AimErrorDistance;

    /// <summary>
    /// Whether another player's ship of the same team, which would stop a torpedo, crosses its way when it comes by. It passes over a dived
    /// boat.
    /// </summary>
    static bool MeetsFriend(World world, Entity unit, Vector3 start, Vector3 meeting, float speed)
    {
        var way = (meeting - start).WithY(0);
        float seconds = way.Length() / speed;
        foreach (var ship in world.Each(_Ships))
        {
            if (world.AreEnemies(unit, ship) || world.IsOfSamePlayer(unit, ship) || world.IsUnderWater(ship))
                continue;

            // As the friend sees it, the torpedo comes along this line.
            var run = way - world.VelocityOf(ship).WithY(0) * seconds;
            var line = new Ray(start.WithY(0), run.Normalized());
            var hull = world.AimPointOf(ship, new SightData { Position = line.Origin, Forward = line.Direction }).WithY(0);
            float distance = Vector3.Dot(hull - line.Origin, line.Direction);
            if (distance > 0 && distance < run.Length() && Vector3.Distance(hull, line.At(distance)) < FriendlyMargin)
                return true;
        }

        return false;
    }

    static float FlightTime(Vector3 from, Vector3 to, float speed) =>
        BallisticTrajectory.solve_ballistic_arc(from, speed, to, BodySpace.EarthGravity, out var launch, out _) > 0
            ? 2 * speed * MathF.Sin(Vectors.Angle(launch, to - from) * Maths.ToRadians) / BodySpace.EarthGravity
            : Vector3.Distance(from, to) / speed;

    static Vector3 InWater(Vector3 place) => place.WithY(MathF.Min(place.Y, 0));

    static bool Reaches(World world, Entity unit, Entity group, Entity target) =>
        world.TryGet(group, out WeaponRangeData range) && range.Covers(world.Distance(unit, target))
        && world.TryGet(group, out FocusingData focusing) && world.IsInLayers(target, focusing.FocusingTargetLayers);

    static bool CanPointAt(World world, Entity unit, Entity weapon, Entity target)
    {
        var hull = world.Get<WorldMatrix>(unit);
        var place = world.PositionOf(target);
        if (world.TryGet(weapon, out SectorRestrictionData restriction) && restriction.ActiveSectorId >= 0)
        {
            var meeting = GetPredictedPosition(place, world.VelocityOf(target), hull.Position, world.ProjectileSpeedOf(weapon));
            float bearing = Maths.DeltaAngle(hull.Forward.Heading(), (meeting - hull.Position).Heading());
            return world.Buffer<SectorData>(unit)[restriction.ActiveSectorId].Contains(bearing);
        }

        return world.CanTurnTo(weapon, place);
    }
}
